/*
 * Keeps what a screen feature needs from being added to being removed: the owner's atlas, the
 * delegate to report to, and its event subscriptions, which are dropped together in onRemove().
 */
#include "foundation/UIComponentBase.h"

#include "battle/characters/AtlasComponent.h"
#include "foundation/FindComponent.h"

using namespace engine;

void UIComponentBase::onAdd() { atlas_ = FindComponent::find<AtlasComponent>(getOwner(), "AtlasComponent"); }

void UIComponentBase::onRemove() { clearListener(); }

void UIComponentBase::complete()
{
    if (auto* delegate = delegate_.get()) delegate->complete();
}

void UIComponentBase::addListener(std::string_view event, Callback<void(const Payload&)> listener)
{
    listeners_.push_back(Events::listen(event, std::move(listener), 1));
}

void UIComponentBase::addListener(std::string_view event, Callback<void()> listener)
{
    // The wrapper drops the payload, so both kinds of listeners share one list.
    addListener(event, [listener = std::move(listener)](const Payload&) { listener(); });
}

void UIComponentBase::clearListener() { listeners_.clear(); }
