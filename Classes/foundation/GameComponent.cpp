#include "foundation/GameComponent.h"

using namespace engine;

void GameComponent::onRemove() { listeners_.clear(); }

void GameComponent::addComponentEventListener(std::string_view event, Callback<void(const Payload&)> listener)
{
    listeners_.push_back(Events::listen(event, std::move(listener), -1));
}

void GameComponent::addComponentEventListener(std::string_view event, Callback<void()> listener)
{
    addComponentEventListener(event, [listener = std::move(listener)](const Payload&) { listener(); });
}
