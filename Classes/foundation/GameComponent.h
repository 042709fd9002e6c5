#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Events.h"

#include <string_view>
#include <vector>

/// Base of components with game logic. Their listeners hear events before those of the interface.
class GameComponent : public engine::Component {
public:
    void onRemove() override;

protected:
    void addComponentEventListener(std::string_view event, engine::Callback<void(const engine::Payload&)> listener);
    void addComponentEventListener(std::string_view event, engine::Callback<void()> listener);

private:
    std::vector<engine::Subscription> listeners_;
};
