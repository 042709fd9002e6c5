#pragma once

#include "engine/core/Object.h"

#include <string>
#include <string_view>

namespace engine {

class Node;

/// Behaviour attached to a node under its class name.
class Component : public Object {
public:
    virtual bool init() { return true; }

    virtual void onAdd() {}     ///< the owner is set, and the component can be found
    virtual void onRemove() {}  ///< once; the owner and its other components are still there
    virtual void update(float seconds) { (void)seconds; }
    void startUpdates();
    void stopUpdates();

    Node* getOwner() const { return owner_; }
    const std::string& getName() const { return name_; }
    void setName(std::string_view name) { name_ = name; }

protected:
    Component() = default;
    ~Component() override;

private:
    friend class Node;

    Node* owner_ = nullptr;
    std::string name_;
    bool updating_ = false;
    bool removing_ = false;
};

}  // namespace engine
