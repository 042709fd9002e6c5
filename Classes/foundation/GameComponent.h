#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Events.h"

#include <string_view>
#include <vector>

/// The base of components with game logic. They receive events before the interface does.
class GameComponent : public engine::Component {
public:
    void onRemove() override;

protected:
    void addComponentEventListener(std::string_view event, engine::Callback<void(const engine::Payload&)> listener);
    void addComponentEventListener(std::string_view event, engine::Callback<void()> listener);

private:
    std::vector<engine::Subscription> listeners_;
};
