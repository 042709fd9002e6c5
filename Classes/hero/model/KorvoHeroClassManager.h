#pragma once

#include "foundation/Singleton.h"
#include "hero/model/KorvoHeroClass.h"

#include <memory>
#include <string>
#include <unordered_map>

/// The order of a list of heroes.
enum class SortType : int { None = 0, ID = 1, Level = 2, Grade = 3, SortNum = 4, PositionID = 5, PositionIDLevelSortNum = 6 };

enum class ModeType : int;

/// Every hero of the game, owned or not, and the way to their growth and equipment.
/// For an unknown id it returns null, 0, false or an empty list, and calls back with the same.
class KorvoHeroClassManager : public Singleton<KorvoHeroClassManager> {
public:
    using Record = DB::Struct::Hero::UserData;
    using Records = std::vector<Record*>;
    using Done = engine::Callback<void(Record*)>;
    using Item = KorvoHeroClass::Item;
    using Items = KorvoHeroClass::Items;

    KorvoHeroClass* getHeroClass(int heroId) const;
    Record* getHeroData(int heroId) const;
    const std::vector<KorvoHeroClass*>& getHeroesClass() const { return heroes_; }
    Record* getTopLevelHeroData() const;

    // Counts.
    int getMaximumOwned() const { return int(heroes_.size()); }
    int getUserOwned() const;
    int getHeroClassTypeCount(int heroClass) const;
    int getHeroClassTypeOwnedCount(int heroClass) const;
    int getHeroStoneQuantity(int heroId) const;
    int getHeroesStoneQuantity() const;

    // Lists.
    Records getHeroesData(SortType order = {}) const;
    Records getSpawnHeroesData(ModeType mode, SortType order = {}) const;
    Records getHeroELTypeData(int element, SortType order = {}) const;
    Records getOwnedHeroStoneData(int excludedHeroId = 0, int lowestBasicGrade = 0, SortType order = {}) const;
    static Records sort(SortType order, Records heroes);

    // Stats for screens.
    KorvoHeroClass::Stats getHeroUIStat(int heroId) const { return getHeroUIStat(getHeroClass(heroId)); }
    static KorvoHeroClass::Stats getHeroUIStat(const KorvoHeroClass* hero);
    static KorvoHeroClass::Stats getHeroUIBasicStat(int heroId);  ///< at level 1, without the grade
    std::string getStrCharBasicStatAll(int heroId) const;
    void updateHeroStat(int heroId, bool full);

    // Growth; HeroDB does the work.
    void heroLevelUp(int heroId, int levels, const Done& done = {});
    void heroUpgrade(int heroId, const Done& done = {});
    void heroExtract(int heroId, int stones, const Done& done = {});
    void heroRefundLevel(int heroId, const Done& done = {});
    void heroesExtract(const engine::Callback<void(int code)>& done = {});  ///< the stones of all common heroes
    bool checkLevelUpResource(int heroId, int levels) const;
    bool checkUpgradeResource(int heroId) const;
    int getHeroEnabledLvUpCnt(int heroId) const;  ///< the largest step that the player can afford: 100, 10, 1 or 0
    std::vector<const DB::Struct::Hero::UpgradeData*> getUpgradeDataList(const Record* hero) const;
    const DB::Struct::Hero::LevelData* getHeroLevelData(int level) const;
    int getHeroPrevMaximum(int grade) const;
    int getEpicStoneByExtract(int heroId, int stones) const;

    // Equipment; KorvoHeroClass does the work.
    Items getEquipItems(int heroId) const;
    KorvoHeroClass::EquipMap getEquipItemsMap(int heroId) const;
    bool isAutoEquip(int heroId, int type) const;
    bool isAllRelease(int heroId) const;
    void itemEquip(int heroId, Item* item, const engine::Callback<void(Item*)>& done = {});
    void itemRelease(int heroId, Item* item, const engine::Callback<void()>& done = {});
    void itemAutoEquip(int heroId, const engine::Callback<void(const Items&)>& done = {});
    void itemAllRelease(int heroId, const engine::Callback<void()>& done = {});
    void itemSyncEquip(int heroId, Item* item, bool release);  ///< also called before the record of a worn piece is freed
    void addUIEquipDelegate(int heroId, UIEquipDelegate* display);
    void removeUIEquipDelegate(int heroId, UIEquipDelegate* display);

    // For the hero table.
    KorvoHeroClass* addHeroClass(Record* record);
    void removeAllHeroesClass();
    void loadHeroesOwnedStat();
    void dailyReset() { removeAllHeroesClass(); }

private:
    std::vector<KorvoHeroClass*> heroes_;  ///< in the table's order
    std::unordered_map<int, std::unique_ptr<KorvoHeroClass>> byId_;
};
