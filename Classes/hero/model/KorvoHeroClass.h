#pragma once

#include "engine/core/Callback.h"
#include "hero/model/HeroData.h"
#include "hero/model/UIEquipDelegate.h"
#include "stats/StatDelegates.h"

class CharObject;
class StatContainer;

/// One hero with its total stats: from its level and grade, its equipment, artifacts, party passives and owned effects.
/// Delegates added with addSetStatDelegate() are notified of every changed stat. It is destroyed with the hero table's records.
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

    // These add the existing stat containers. Call them again to add new ones.
    void loadBasicContainerStat();
    void loadArtifactStat() { drawOn(STAT::Category::Artifact); }
    void loadPartyPassiveStat() { drawOn(STAT::Category::PartyPassive); }
    void loadOwnedStat() { drawOn(STAT::Category::OwnedTotal); }

    void updateHeroBasicStat(bool full);  ///< after a change of level; `full` if it has gone down
    static void reloadHeroBattleStat(STAT::Category category, const CharObject* character);  ///< its attributes, or any supporters

    void reloadStat(STAT::Container* container) override;
    void releaseStat(STAT::Container* container) override;
    void changeStat(STAT::Group, int, FloatsInteger, bool) override {}

    // Equipment (HeroEquipment.cpp). A change takes effect when the server has accepted it; the callbacks always run.
    const EquipMap& getEquipItemsMap() const { return worn_; }
    Items getEquipItems() const;       ///< by equipment type
    bool isAutoEquip(int type) const;  ///< whether something better is available; type 0 means any
    bool isAllRelease() const { return !worn_.empty(); }
    void itemEquip(Item* item, const engine::Callback<void(Item*)>& done = {});  ///< null after a refusal
    void itemRelease(Item* item, const engine::Callback<void()>& done = {});
    void itemAutoEquip(const engine::Callback<void(const Items&)>& done = {});
    void itemAllRelease(const engine::Callback<void()>& done = {});
    void itemSyncEquip(Item* item, bool release);  ///< only on the device, without notifying the displays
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
