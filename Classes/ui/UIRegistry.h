#pragma once

#include <string_view>
#include <vector>

namespace engine {
class Node;
}

/// What was put on a layer of the interface, in order of arrival, and the holds on play that come with it.
/// A node drops out and gives its hold back by itself, whoever removes it.
class UIRegistry {
public:
    UIRegistry() = default;
    UIRegistry(const UIRegistry&) = delete;
    UIRegistry& operator=(const UIRegistry&) = delete;

    void add(engine::Node* layer, engine::Node* node, int order, bool holdsPlay);
    void remove(engine::Node* node);  ///< nothing for a node that is not in here
    void removeAll();                 ///< the newest first
    void forget(engine::Node* node);  ///< it stays on its layer

    bool contains(const engine::Node* node) const;
    engine::Node* find(std::string_view name) const;  ///< the oldest of that name
    std::vector<engine::Node*> getNodes() const;      ///< a list of its own, good until the frame ends
    bool isEmpty() const { return entries_.empty(); }
    bool isHoldingPlay() const;

private:
    class Registration;
    struct Entry {
        engine::Node* node;
        bool holdsPlay;
    };

    void drop(const engine::Node* node);

    std::vector<Entry> entries_;
};
