#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "hero/model/HeroData.h"

#include <map>

namespace DB {

namespace Struct {
struct ItemSkinData;
}

/// The heroes, the cost of their growth, and the player's record of each. README.md explains how they grow.
class HeroDB : public UnitData {
public:
    static constexpr Type kType = Hero;
    using Record = Struct::Hero::UserData;
    using Done = engine::Callback<void(Record*)>;
    using Costs = std::vector<const Struct::Hero::UpgradeData*>;

    HeroDB();
    void clear() override;  ///< also destroys the hero objects, which point at the records

    // Null if the table lacks it.
    Record* find(int heroId) const { return records_.find(heroId); }
    Struct::Hero::BasicData* getBasicData(int heroId) const { return heroes_.find(heroId); }
    std::vector<Struct::Hero::BasicData*> getBasicList() { return heroes_.all(); }
    Struct::Hero::LevelData* getLevelData(int level) const { return levels_.find(level); }
    Struct::Hero::ExtractData* getExtractData(int grade) const { return extracts_.find(grade); }
    Struct::ItemSkinData* getHeroSkinData(int heroId) const;  ///< the one worn
    Record* getTopLevelHero();
    int getHeroLevelMaximum() const { return heroLevelMaximum_; }

    // Prices and yields.
    const Costs& getUpgradeDataList(int grade) const;  ///< of the next grade
    int getPrevBuildMaximum(int grade) const;
    int getEpicStoneByExtract(int stones, int grade) const;
    int getStonesOfCopies(int heroId, int copies) const;  ///< the stones for superfluous copies
    bool isLevelUpResource(int heroId, int levels) const;
    bool isUpgradeResource(int heroId) const;

    Record* syncQuantity(const engine::json::Value& hero);  ///< updates whether the player owns it

    // Growth (HeroGrowth.cpp). The callback gets null if the hero is missing or not owned, and always from the first two.
    void heroAdd(int heroId, int copies, const Done& done = {});
    void addHeroStone(int heroId, int stones, const Done& done = {});
    void heroLevelUp(int heroId, int levels, const Done& done = {});  ///< at once; reported to the server a moment later
    void reportLevels();                                              ///< without that delay
    void heroUpgrade(int heroId, const Done& done = {});
    void heroExtract(int heroId, int stones, const Done& done = {});
    void heroRefundLevel(int heroId, const Done& done = {});
    void changeHeroSkin(int heroId, int skinId, const Done& done = {});  ///< at once; calls back again if a refusal has undone it

private:
    void load(const TSqliteConnection& connection) override;
    void addRecord(const Struct::Hero::BasicData& row);
    void initHeroes();

    int syncHeroList(const engine::json::Value& list);
    void syncHeroData(const engine::json::Value& hero);
    void syncHeroUpgrade(const engine::json::Value& hero);
    void syncStones(const engine::json::Value& hero);
    void setHeroExtractAll();

    Record* readHero(const engine::json::Value& hero);
    void readGrowth(Record& record, const engine::json::Value& hero);
    void noteLevel(const Record& hero);
    static void enableStats(const Record& hero);
    static void reloadHeroLevel(Record& hero, int level);
    void updateHeroNotice(int heroId);
    void updateHeroNotices();
    void levelUpBy(const engine::ValueMap& parameters, const Done& done);
    void reportLevels(int heroId);
    void settleLevels(int heroId, int levels, int code);

    /// Counts since the login. Levels are reported to the server a moment after they are bought.
    struct LevelUps {
        int bought = 0, reported = 0, answered = 0;
    };

    Rows<Struct::Hero::BasicData> heroes_;
    Rows<Record, &Record::HeroId> records_;
    Rows<Struct::Hero::LevelData, &Struct::Hero::LevelData::Lv> levels_;
    Rows<Struct::Hero::UpgradeData> upgrades_;
    Rows<Struct::Hero::ExtractData, &Struct::Hero::ExtractData::BasicGrade> extracts_;
    Rows<Struct::Hero::AttributeData> attributes_;
    Rows<Struct::Hero::SupportStatData> supports_;
    std::map<int, Costs> gradeCosts_;  ///< by the grade that they lead to

    int heroLevelMaximum_ = 0;
    std::map<int, LevelUps> levelUps_;  ///< by hero
};

}  // namespace DB
