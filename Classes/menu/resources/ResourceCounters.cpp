#include "menu/resources/ResourceCounters.h"

#include "items/data/UserResourceManager.h"
#include "menu/resources/UIResourceSlot.h"

ResourceCounters::ResourceCounters() { UserResourceManager::getInstance()->addResDelegate(this); }

ResourceCounters::~ResourceCounters() { UserResourceManager::getInstance()->removeResDelegate(this); }

void ResourceCounters::add(UIResourceSlot* slot) { slots_.emplace_back(slot); }

void ResourceCounters::clear()
{
    for (auto* slot : getSlots()) slot->remove();
    slots_.clear();
}

std::vector<UIResourceSlot*> ResourceCounters::getSlots() const
{
    std::vector<UIResourceSlot*> slots;
    for (const auto& slot : slots_) {
        if (slot) slots.push_back(slot.get());
    }
    return slots;
}

void ResourceCounters::update(int itemId, int subId, int value, int change, bool isGain)
{
    update(itemId, subId, FloatsInteger(value), FloatsInteger(change), isGain);
}

void ResourceCounters::update(int itemId, int subId, FloatsInteger, FloatsInteger change, bool isGain)
{
    for (auto* slot : getSlots()) {
        const bool isOtherHero = itemId == ItemId::HeroStone && subId != slot->getSubId();
        if (slot->getItemId() == itemId && !isOtherHero) slot->updateUserResource(change, isGain);
    }
}
