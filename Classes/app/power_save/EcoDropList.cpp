#include "app/power_save/EcoDropList.h"

#include "items/screens/SlotUserInventory.h"

using namespace engine;

namespace {

constexpr float kSlotScale = 0.4f;
constexpr float kGap = 10;

}  // namespace

EcoDropList* EcoDropList::create(Size size)
{
    auto* list = make<EcoDropList>();
    list->setDirection(Direction::Horizontal);
    list->setClipping(true);
    list->setContentSize(size);
    return list;
}

SlotUserInventory* EcoDropList::addSlot()
{
    auto* slot = SlotUserInventory::create();
    slot->setScale(kSlotScale);
    slot->setAnchorPoint({0, 0.5f});
    slot->setTouchEnabled(false);
    addChild(slot);
    return slot;
}

void EcoDropList::show(const std::vector<DB::Struct::Item::UserData*>& items)
{
    while (slots_.size() < items.size()) slots_.push_back(addSlot());

    // All slots are filled again, because an item that has been used up since moves the ones after it.
    const float height = getContentSize().height;
    float x = kGap;
    for (std::size_t i = 0; i < slots_.size(); ++i) {
        auto* slot = slots_[i];
        auto* item = i < items.size() ? items[i] : nullptr;
        slot->setUserData(item);
        slot->setVisible(item != nullptr);
        if (!item) continue;
        slot->setData({{"ItemCategory", item->BasicData->ItemCategory}, {"ItemId", item->Id}});
        slot->setPosition(x, height / 2);
        x += slot->getContentSize().width * kSlotScale + kGap;
    }
    setInnerSize({x, height});
}
