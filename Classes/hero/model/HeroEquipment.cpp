// A hero's equipment. Callbacks keep ids, because the hero and the pieces may be gone when the answer arrives.

#include "app/Texts.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "items/data/KorvoItemController.h"
#include "stats/StatManager.h"
#include "ui/SimpleNotification.h"

using engine::Callback;
using Item = KorvoHeroClass::Item;
using Items = KorvoHeroClass::Items;

namespace {

using Changes = std::map<int, int>;  // the wearer by record; 0 takes the piece off

int typeOf(const Item* item) { return item->BasicData->EquipmentType; }
// May be null, so equipData() and releaseData() check it before they touch any stats.
StatContainer* statsOf(const Item* item) { return StatManager::getInstance()->findStatContainer(STAT::Category::Equipment, item->Id); }

/// Applies changes that the server has accepted.
void apply(int heroId, const Changes& changes, bool release)
{
    KorvoHeroClass* hero = KorvoHeroClassManager::getInstance()->getHeroClass(heroId);
    if (!hero) return;
    Items items;
    for (const auto& [recordId, wearer] : changes) {
        // When equipping, entries with wearer 0 are dropped, since itemSyncEquip() takes the old
        // piece off as it fills the slot. Of {7: 0, 9: hero} only piece 9 is passed on. When
        // releasing, all entries count.
        if (release || wearer != 0) items.push_back(KorvoItemController::getInstance()->getUserData(ItemType::Equipment, recordId));
    }
    hero->reloadEquipItems(items, release);
}

}  // namespace

Items KorvoHeroClass::getEquipItems() const
{
    Items items;
    for (const auto& [type, item] : worn_) items.push_back(item);
    return items;
}

Items KorvoHeroClass::getBetterItems() const
{
    Items items = KorvoItemController::getInstance()->findAutoEquipItems(data_, worn_);
    // Leaves only real changes: slots without a suggestion and pieces already worn are dropped. An
    // empty result therefore means that there is nothing to improve.
    std::erase_if(items, [this](const Item* item) { return !item || wears(item); });
    return items;
}

bool KorvoHeroClass::wears(const Item* item) const
{
    return std::ranges::any_of(worn_, [item](const auto& slot) { return slot.second == item; });
}

bool KorvoHeroClass::isAutoEquip(int type) const
{
    // Type 0 asks about all slots at once.
    return std::ranges::any_of(getBetterItems(), [type](const Item* item) { return type == 0 || typeOf(item) == type; });
}

// ---- Requests

void KorvoHeroClass::itemEquip(Item* item, const Callback<void(Item*)>& done)
{
    if (wears(item)) return done(item);
    KorvoItemController::getInstance()->itemEquip(true, item->Id, data_->HeroId, [heroId = data_->HeroId, done](Item* equipped) {
        // Without a piece in the answer nothing changes on the device, but done is still called,
        // with null.
        if (equipped) apply(heroId, {{equipped->Id, heroId}}, false);
        done(equipped);
    });
}

void KorvoHeroClass::itemRelease(Item* item, const Callback<void()>& done)
{
    if (!wears(item)) return done();
    KorvoItemController::getInstance()->itemEquip(false, item->Id, 0, [heroId = data_->HeroId, done](Item* released) {
        if (released) apply(heroId, {{released->Id, 0}}, true);
        done();
    });
}

void KorvoHeroClass::itemAutoEquip(const Callback<void(const Items&)>& done)
{
    Changes changes;
    for (const Item* item : getBetterItems()) {
        // The piece being replaced is listed with wearer 0, so one request covers both halves of
        // the swap. Replacing 7 with 9 gives {7: 0, 9: hero}.
        if (const auto old = worn_.find(typeOf(item)); old != worn_.end()) changes.emplace(old->second->Id, 0);
        changes.emplace(item->Id, data_->HeroId);
    }
    if (changes.empty()) {
        // The message depends on whether all slots are filled or some are still empty.
        SimpleNotification::showNoti(worn_.size() == kEquipmentTypes ? text("ui_0014_43_01") : text("ui_0014_14_01"));
        return done(getEquipItems());
    }
    KorvoItemController::getInstance()->itemEquipAll(changes, [heroId = data_->HeroId, changes, done](int code) {
        if (code == 0) apply(heroId, changes, false);
        // Called after a refusal too; the list is then what the hero still wears.
        done(KorvoHeroClassManager::getInstance()->getEquipItems(heroId));
    });
}

void KorvoHeroClass::itemAllRelease(const Callback<void()>& done)
{
    Changes changes;
    for (const auto& [type, item] : worn_) changes.emplace(item->Id, 0);
    if (changes.empty()) return done();
    KorvoItemController::getInstance()->itemEquipAll(changes, [heroId = data_->HeroId, changes, done](int code) {
        if (code == 0) apply(heroId, changes, true);
        done();
    });
}

// ---- On the device

void KorvoHeroClass::reloadEquipItems(const Items& items, bool release)
{
    for (Item* item : items) itemSyncEquip(item, release);
    // Told once, after the last piece, with a copy of the worn pieces taken at that moment.
    equipDisplays_.tell([worn = worn_](UIEquipDelegate& display) { display.updateEquipUI(worn); });
}

void KorvoHeroClass::itemSyncEquip(Item* item, bool release)
{
    // Skips what is already so: equipping a piece that the hero wears, or releasing one that it
    // doesn't. This makes repeated calls harmless to the stats, which would otherwise be added or
    // removed twice.
    if (!item || wears(item) != release) return;
    if (release) return releaseData(item);

    // A piece has only one wearer, and a slot only one piece.
    if (item->LinkHeroId != data_->HeroId) KorvoHeroClassManager::getInstance()->itemSyncEquip(item->LinkHeroId, item, true);
    // The erasure in releaseData() invalidates the iterator, so it isn't used after this call.
    if (const auto old = worn_.find(typeOf(item)); old != worn_.end()) releaseData(old->second);
    // Comes last, because releasing the piece from its former wearer resets LinkHeroId and
    // IsEquipped, which would wipe out the new link.
    equipData(item);
}

void KorvoHeroClass::equipData(Item* item)
{
    item->LinkHeroId = data_->HeroId;
    item->IsEquipped = true;  // only until the next list of pieces arrives; isWorn() is always right
    worn_[typeOf(item)] = item;
    StatContainer* stats = statsOf(item);
    if (!stats) return;
    // releaseData() undoes these three steps one by one, so a change here needs its counterpart
    // there. The worn piece and its link are recorded even if it has no stats.
    stats->addReloadDelegate(this);
    reloadStat(stats);
    stats->addCombatDelegate(getBasicContainer());
}

void KorvoHeroClass::releaseData(Item* item)
{
    // Removes by piece rather than by type, so a different piece in the same slot stays.
    std::erase_if(worn_, [item](const auto& slot) { return slot.second == item; });
    item->LinkHeroId = 0;
    item->IsEquipped = false;
    StatContainer* stats = statsOf(item);
    if (!stats) return;
    stats->removeReloadDelegate(this);
    releaseStat(stats);
    stats->removeCombatDelegate(getBasicContainer());
}
