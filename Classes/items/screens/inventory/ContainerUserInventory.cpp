/*
 * Fills a grid with what the player owns of one inventory group and pads it with free places.
 * reloadSlots takes a fresh list into things_, works out the padding and lets the grid ask
 * createSlot for tiles by index. An index below the size of things_ is a thing and a higher one is
 * a free place, so the list and the grid have to change together. updateSlot relies on that match
 * to find the tile of an id.
 */
#include "items/screens/inventory/ContainerUserInventory.h"

#include "data/Rows.h"
#include "hero/model/Heroes.h"
#include "items/data/KorvoItemController.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/SlotUserInventory.h"
#include "menu/UIMenuNoticeController.h"

using namespace engine;

namespace {

constexpr int kLeastPlaces = 20;

int sortingOf(int heroId)
{
    const auto* hero = heroes::find(heroId);
    // A hero without a record counts as 0, so the sort still has a value to compare.
    return hero ? hero->BasicData->Sorting : 0;
}

}  // namespace

ContainerUserInventory* ContainerUserInventory::create(int group, Size size, UpdateUIDelegate* owner)
{
    auto* container = make<ContainerUserInventory>();
    container->group_ = group;
    container->owner_ = owner;
    container->setContentSize(size);
    container->grid_ = ui::add(container, ItemGrid::create(size, SlotUserInventory::kSize));
    return container;
}

std::vector<ContainerUserInventory::Thing> ContainerUserInventory::ownedThings() const
{
    const auto* resources = UserResourceManager::getInstance();
    std::vector<Thing> things;
    if (group_ == InventoryGroup::Resources) {
        for (const auto& [category, records] : resources->getAllUserResDataMap()) {
            for (const auto* record : records) {
                if (record->Quantity != 0) things.push_back({category, record->Id});
            }
        }
        // Resources are listed by ascending id and skip the step below that moves marked things to
        // the front.
        std::ranges::sort(things, {}, &Thing::id);
        return things;
    }

    if (group_ == InventoryGroup::HeroStones) {
        for (const auto& [heroId, stones] : resources->getAllHeroStones()) things.push_back({ItemCategory::Hero, heroId});
        std::ranges::stable_sort(things, std::greater(), [](const Thing& thing) { return sortingOf(thing.id); });
    } else {
        // Compared in descending order: the higher grade first, then the lower ReqClass because of
        // its minus sign, then the higher BuildUp.
        const auto order = [](const auto* piece) { return std::tuple(piece->Grade, -piece->BasicData->ReqClass, piece->BuildUp); };
        for (const auto* piece :
             DB::sortedBy(KorvoItemController::getInstance()->getItemList(ItemType::Equipment, group_), order, std::greater()))
            things.push_back({ItemCategory::Equipment, piece->Id});
    }
    // Being stable, the partition keeps the order from above within both the marked and the
    // unmarked things.
    std::ranges::stable_partition(
        things, [](const Thing& thing) { return UIMenuNoticeController::getInstance()->isNotice(InventoryMark::of(thing.id)); });
    return things;
}

// The four types of equipment share the free places of one bag. Other groups only fill up their last row.
int ContainerUserInventory::countEmptySlots() const
{
    if (InventoryGroup::isEquipment(group_)) return std::max(kEquipmentLimit - KorvoItemController::getInstance()->getItemTotalQnty(), 0);
    // Rounds up to whole rows, with kLeastPlaces as the minimum. If a row had 5 columns, 23 things
    // would get 2 free places (25 - 23) and 3 things would get 17 (20 - 3).
    const int count = int(things_.size()), columns = ItemGrid::kColumns;
    return std::max((count + columns - 1) / columns * columns, kLeastPlaces) - count;
}

void ContainerUserInventory::reloadSlots()
{
    things_ = ownedThings();
    if (things_.empty()) return grid_->showEmpty(text("ui_0121_07"));
    grid_->show(int(things_.size()) + countEmptySlots(), [this](int index) { return createSlot(index); });
}

Node* ContainerUserInventory::createSlot(int index)
{
    if (index >= std::ssize(things_)) {
        auto* place = Sprite::create();
        place->setPicture("res/dev/ui/menu/inventory/img/img_slot_free.png");
        return place;
    }
    auto* slot = SlotUserInventory::create();
    slot->setUpdateUIDelegate(owner_.get());
    slot->setData(things_[index].category, things_[index].id);
    return slot;
}

void ContainerUserInventory::updateSlot(int id, bool remains)
{
    const auto thing = std::ranges::find(things_, id, &Thing::id);
    if (thing == things_.end()) return;
    // A thing that is gone shifts the indices behind it, so the list is rebuilt. Otherwise
    // redrawing its own tile is enough.
    if (!remains) return reloadSlots();
    if (auto* slot = dynamic_cast<SlotUserInventory*>(grid_->findTile(int(thing - things_.begin())))) slot->reloadUI();
}

void ContainerUserInventory::onExit()
{
    UserResourceManager::getInstance()->confirmInventoryNotice(group_);
    Layout::onExit();
}
