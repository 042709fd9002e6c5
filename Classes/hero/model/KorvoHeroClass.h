#pragma once

#include "engine/core/Callback.h"
#include "hero/model/HeroData.h"
#include "hero/model/UIEquipDelegate.h"
#include "stats/StatDelegates.h"

class CharObject;
class StatContainer;

/// One hero as all that adds to it makes it: its level and grade, what it wears, artifacts, party passives and owned effects.
/// Whoever joins it with addSetStatDelegate() hears of every stat that changes. It goes with the hero table's records.
class KorvoHeroClass final : public STAT::ReloadDelegate, public STAT::SetStatDelegate {
public:
    using Stats = std::map<int, FloatsInteger>;  ///< by STAT::Type
    using Item = DB::Struct::Item::UserData;
    using Items = std::vector<Item*>;
    using EquipMap = UIEquipDelegate::EquipMap;

    explicit KorvoHeroClass(DB::Struct::Hero::UserData* record) : data_(record) {}

    DB::Struct::Hero::UserData* getData() const { return data_; }
    FloatsInteger getStat(int type) const;
    const Stats& getStats() const { return stats_; }
    static FloatsInteger getStatByType(int type, FloatsInteger basic, FloatsInteger bonus);

    // What it draws on: the containers that exist now. Asking again adds those that are new.
    void loadBasicContainerStat();
    void loadArtifactStat() { drawOn(STAT::Category::Artifact); }
    void loadPartyPassiveStat() { drawOn(STAT::Category::PartyPassive); }
    void loadOwnedStat() { drawOn(STAT::Category::OwnedTotal); }

    void updateHeroBasicStat(bool full);  ///< after a change of level; `full` when it has fallen
    static void reloadHeroBattleStat(STAT::Category category, const CharObject* character);  ///< its attributes, or else the supporters

    void reloadStat(STAT::Container* container) override;
    void releaseStat(STAT::Container* container) override;
    void changeStat(STAT::Group, int, FloatsInteger, bool) override {}

    // Equipment (HeroEquipment.cpp). A change counts once the server has agreed; the callbacks come either way.
    const EquipMap& getEquipItemsMap() const { return worn_; }
    Items getEquipItems() const;       ///< by equipment type
    bool isAutoEquip(int type) const;  ///< something better is to be had; type 0 means any
    bool isAllRelease() const { return !worn_.empty(); }
    void itemEquip(Item* item, const engine::Callback<void(Item*)>& done = {});  ///< null when it was refused
    void itemRelease(Item* item, const engine::Callback<void()>& done = {});
    void itemAutoEquip(const engine::Callback<void(const Items&)>& done = {});
    void itemAllRelease(const engine::Callback<void()>& done = {});
    void itemSyncEquip(Item* item, bool release);  ///< on the device only, and without a word to the displays
    void reloadEquipItem(Item* item, bool release) { reloadEquipItems({item}, release); }
    void reloadEquipItems(const Items& items, bool release);
    void addUIEquipDelegate(UIEquipDelegate* display) { equipDisplays_.add(display); }
    void removeUIEquipDelegate(UIEquipDelegate* display) { equipDisplays_.remove(display); }

private:
    using SourceKey = std::pair<STAT::Category, int>;

    void drawOn(STAT::Category category);
    void replaceValues(Stats& values, Stats fresh);
    void updateStat(int type);
    StatContainer* getBasicContainer() const;
    void equipData(Item* item);
    void releaseData(Item* item);
    Items getBetterItems() const;
    bool wears(const Item* item) const;

    DB::Struct::Hero::UserData* data_;
    Stats basicStats_;
    std::map<SourceKey, Stats> bonuses_;
    Stats stats_;
    EquipMap worn_;
    DelegateList<UIEquipDelegate> equipDisplays_;
};
