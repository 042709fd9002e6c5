#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "hero/model/HeroData.h"

#include <map>

namespace DB {

namespace Struct {
struct ItemSkinData;
}

/// The heroes, what their growth costs, and the player's record of each. README.md tells how they grow.
class HeroDB : public UnitData {
public:
    static constexpr Type kType = Hero;
    using Record = Struct::Hero::UserData;
    using Done = engine::Callback<void(Record*)>;
    using Costs = std::vector<const Struct::Hero::UpgradeData*>;

    HeroDB();
    void clear() override;  ///< the hero objects go with their records

    // Null for what the table lacks.
    Record* find(int heroId) const { return records_.find(heroId); }
    Struct::Hero::BasicData* getBasicData(int heroId) const { return heroes_.find(heroId); }
    std::vector<Struct::Hero::BasicData*> getBasicList() { return heroes_.all(); }
    Struct::Hero::LevelData* getLevelData(int level) const { return levels_.find(level); }
    Struct::Hero::ExtractData* getExtractData(int grade) const { return extracts_.find(grade); }
    Struct::ItemSkinData* getHeroSkinData(int heroId) const;  ///< the one worn
    Record* getTopLevelHero();
    int getHeroLevelMaximum() const { return heroLevelMaximum_; }

    // Prices and yields.
    const Costs& getUpgradeDataList(int grade) const;  ///< of the grade after it
    int getPrevBuildMaximum(int grade) const;
    int getEpicStoneByExtract(int stones, int grade) const;
    int getStonesOfCopies(int heroId, int copies) const;  ///< what copies turn into that the player has no use for
    bool isLevelUpResource(int heroId, int levels) const;
    bool isUpgradeResource(int heroId) const;

    Record* syncQuantity(const engine::json::Value& hero);  ///< takes the server's word for whether the player has it

    // Growth (HeroGrowth.cpp). The callback gets null for a hero that is not there for it, and always from the first two.
    void heroAdd(int heroId, int copies, const Done& done = {});
    void addHeroStone(int heroId, int stones, const Done& done = {});
    void heroLevelUp(int heroId, int levels, const Done& done = {});  ///< at once; the server hears of it a moment later
    void reportLevels();                                              ///< without that moment's wait
    void heroUpgrade(int heroId, const Done& done = {});
    void heroExtract(int heroId, int stones, const Done& done = {});
    void heroRefundLevel(int heroId, const Done& done = {});
    void changeHeroSkin(int heroId, int skinId, const Done& done = {});  ///< at once; calls back again when a refusal has undone it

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

    /// Since the login. The server hears of levels a moment after they are bought.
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
