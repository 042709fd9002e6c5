/*
 * Loads the hero tables, builds a record of the player's progress for each hero row, and answers
 * lookups of heroes, prices and yields. The constructor registers the operations under names, so
 * that callers can reach the methods with named parameters. load() reads the tables first, then
 * groups the prices by grade, adds the records, and finally has initHeroes() pass pointers to
 * those records to the stat, hero and formation managers. Records point into the hero, attribute
 * and support rows, so clear() has to take things down in the opposite direction.
 */
#include "hero/model/HeroDB.h"

#include "data/DataHelper.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "hero/model/SkinDB.h"
#include "party/FormationController.h"
#include "stats/StatManager.h"

#include <limits>

namespace DB {

using namespace Struct::Hero;

namespace {

constexpr int kGradeUpCost = 2;  // the only UpgradeType that heroes use

constexpr Column<BasicData> kHeroColumns[] = {
    {"Id", &BasicData::Id},
    {"Sorting", &BasicData::Sorting},
    {"Hero", &BasicData::Hero},
    {"BasicGrade", &BasicData::BasicGrade},
    {"HeroClass", &BasicData::HeroClass},
    {"ELType", &BasicData::ELType},
    {"AttackType", &BasicData::AttackType},
    {"AttackRange", &BasicData::AttackRange},
    {"StatGroupGrouping", &BasicData::StatGroupGrouping},
    {"HeroName", &BasicData::HeroName},
    {"Icon", &BasicData::Icon},
    {"StoneName", &BasicData::StoneName},
    {"StoneIcon", &BasicData::StoneIcon},
    {"HeroImage", &BasicData::HeroImage},
    {"Motion", &BasicData::Motion},
    {"SoundRes", &BasicData::SoundRes},
    {"DetailsText", &BasicData::DetailsText},
    {"OwnedStatId", &BasicData::OwnedStatId},
    {"DefaultSkinItemId", &BasicData::DefaultSkinItemId},
    {"CombatRate", &BasicData::CombatRate},
    {"CardShowOffset", &BasicData::CardShowOffset},
    {"CardShowResize", &BasicData::CardShowResize},
    {"TextShow", &BasicData::TextShow},
    {"TextTalk", &BasicData::TextTalk},
    {"HeroIllustRes", &BasicData::HeroIllustRes},
    {"StoneQuantity", &BasicData::StoneQuantity},
};

constexpr Column<LevelData> kLevelColumns[] = {
    {"Id", &LevelData::Id},         {"Lv", &LevelData::Lv},           {"Cost", &LevelData::Cost},
    {"Cost10", &LevelData::Cost10}, {"Cost100", &LevelData::Cost100}, {"RefundGold", &LevelData::RefundGold},
};

constexpr Column<UpgradeData> kUpgradeColumns[] = {
    {"Id", &UpgradeData::Id},
    {"UpgradeType", &UpgradeData::UpgradeType},
    {"Grade", &UpgradeData::Grade},
    {"ReqBuildUp", &UpgradeData::ReqBuildUp},
    {"CostItemId", &UpgradeData::CostItemId},
    {"ItemCategory", &UpgradeData::ItemCategory},
    {"Quantity", &UpgradeData::Quantity},
};

constexpr Column<ExtractData> kExtractColumns[] = {
    {"Id", &ExtractData::Id},         {"BasicGrade", &ExtractData::BasicGrade}, {"ItemCategory", &ExtractData::ItemCategory},
    {"ItemId", &ExtractData::ItemId}, {"Quantity", &ExtractData::Quantity},
};

constexpr Column<AttributeData> kAttributeColumns[] = {
    {"Id", &AttributeData::Id},
    {"HeroId", &AttributeData::HeroId},
    {"AttributeSlotNum", &AttributeData::AttributeSlotNum},
    {"ReqLevel", &AttributeData::ReqLevel},
    {"Target", &AttributeData::Target},
    {"StatGroupGrouping", &AttributeData::StatGroupGrouping},
    {"AttributeName", &AttributeData::AttributeName},
    {"DetailsText", &AttributeData::DetailsText},
};

constexpr Column<SupportStatData> kSupportColumns[] = {
    {"Id", &SupportStatData::Id},
    {"HeroId", &SupportStatData::HeroId},
    {"StatGroupGrouping", &SupportStatData::StatGroupGrouping},
};

}  // namespace

HeroDB::HeroDB()
{
    // The strings after a method name its parameters in the order of its arguments:
    // GetEpicStoneByExtract passes "Quantity" as stones and "Grade" as grade. Swapping two of them
    // would still compile, since both are ints.
    add<Op::GetList>("HeroBasicList", &HeroDB::getBasicList);
    add<Op::GetList>("GetUpgradeDataList", &HeroDB::getUpgradeDataList, "Grade");
    add<Op::GetData>("GetHeroLevelData", &HeroDB::getLevelData, "Level");
    add<Op::GetData>("GetHeroSkinData", &HeroDB::getHeroSkinData, "HeroId");
    add<Op::GetData>("GetHeroTopLevelData", &HeroDB::getTopLevelHero);
    add<Op::GetData>("GetBasicData", &HeroDB::getBasicData, "HeroId");
    add<Op::GetCnt>("DB::Query::Hero::GetHeroLevelMaximum", &HeroDB::getHeroLevelMaximum);
    add<Op::GetCnt>("GetPrevBuildMaximum", &HeroDB::getPrevBuildMaximum, "Grade");
    add<Op::GetCnt>("GetEpicStoneByExtract", &HeroDB::getEpicStoneByExtract, "Quantity", "Grade");
    add<Op::IsData>("isLevelUpResource", &HeroDB::isLevelUpResource, "Id", "Count");
    add<Op::IsData>("isUpgradeResource", &HeroDB::isUpgradeResource, "Id");

    add<Op::CallbackData>("HeroAdd", &HeroDB::heroAdd, "Id", "Quantity");
    add<Op::CallbackData>("AddHeroStone", &HeroDB::addHeroStone, "Id", "Quantity");
    // Has no parameter names, because levelUpBy() takes the whole map and falls back to one level
    // if "Level" is absent.
    add<Op::CallbackData>("HeroLevelUp", &HeroDB::levelUpBy);
    add<Op::CallbackData>("HeroUpgrade", &HeroDB::heroUpgrade, "Id");
    add<Op::CallbackData>("HeroExtract", &HeroDB::heroExtract, "Id", "Quantity");
    add<Op::CallbackData>("RefundLevel", &HeroDB::heroRefundLevel, "Id");
    add<Op::CallbackData>("ChangeHeroSkin", &HeroDB::changeHeroSkin, "HeroId", "ItemSkinId");
    add<Op::CallbackData>("HeroDB.updateHeroNotice2", &HeroDB::updateHeroNotice, "Id");
    add<Op::CallbackData>("NoticeEnabledGradeup", &HeroDB::updateHeroNotices);
    add<Op::SetData>("DB::Query::Hero::SetHeroExtractAll", &HeroDB::setHeroExtractAll);

    add<Op::Sync>("SyncHeroList", &HeroDB::syncHeroList);
    add<Op::Sync>("SyncHeroData", &HeroDB::syncHeroData);
    add<Op::Sync>("SyncHeroUpgrade", &HeroDB::syncHeroUpgrade);
    addSyncEach("SyncHeroesExtracts", &HeroDB::syncStones);
}

// ---- Loading

void HeroDB::load(const TSqliteConnection& connection)
{
    levels_.load(connection, "SELECT * FROM tb_hero_level", kLevelColumns);
    extracts_.load(connection, "SELECT * FROM tb_hero_extract", kExtractColumns);
    upgrades_.load(connection, "SELECT * FROM tb_hero_upgrade", kUpgradeColumns);
    attributes_.load(connection, "SELECT * FROM tb_hero_attribute", kAttributeColumns);
    supports_.load(connection, "SELECT * FROM tb_hero_stat_support", kSupportColumns);
    // Rows whose hero column isn't above 0 are left out, so they get no record, and find() and
    // getBasicData() return null for their ids.
    heroes_.load(connection, "SELECT * FROM tb_hero where hero > 0", kHeroColumns);

    // Sorting before grouping gives each grade's list its order, the highest CostItemId first.
    // Rows of another UpgradeType are skipped. A row with Grade 5 goes into gradeCosts_[5], the
    // list that a hero of grade 4 has to pay.
    for (const UpgradeData* cost : sortedBy(upgrades_.all(), &UpgradeData::CostItemId, std::greater())) {
        if (cost->UpgradeType == kGradeUpCost) gradeCosts_[cost->Grade].push_back(cost);
    }
    // Needs the attribute and support tables, which addRecord() searches. Pointers to the records
    // are handed out only afterwards, when the last one has been added.
    for (const BasicData& row : heroes_) addRecord(row);
    initHeroes();
}

// A new record isn't owned yet: Quantity stays 0 and Lv 1, while grade and skin start at the row's
// defaults. Attributes holds pointers into attributes_, so unlocking one through the record
// changes the table's row.
void HeroDB::addRecord(const BasicData& row)
{
    const auto own = attributes_.where([&](const AttributeData& attribute) { return attribute.HeroId == row.Id; });
    records_.add({.BasicData = &row,
                  .SupportStatData = supports_.findBy(&SupportStatData::HeroId, row.Id),
                  .HeroId = row.Id,
                  .Grade = row.BasicGrade,
                  .Attributes = sortedBy(own, &AttributeData::AttributeSlotNum),
                  .ItemSkinId = row.DefaultSkinItemId});
}

void HeroDB::initHeroes()
{
    auto* manager = KorvoHeroClassManager::getInstance();
    for (Record& record : records_) {
        // The managers receive the address of the record itself, not of a copy made here, so the
        // record must outlive what they keep of it.
        StatManager::getInstance()->addStatContainer(STAT::Group::Item, STAT::Category::Hero, &record);
        StatManager::getInstance()->addStatContainer(STAT::Group::Basic, STAT::Category::Basic, &record);
        KorvoHeroClass* hero = manager->addHeroClass(&record);
        hero->loadBasicContainerStat();
        hero->loadArtifactStat();
        hero->loadPartyPassiveStat();
        FormationController::getInstance()->addHeroData(&record);
    }
    // Runs once, after the loop, when each hero has its object.
    manager->loadHeroesOwnedStat();

    // Copies the hero's sorting onto its skins. It reaches only the skins that SkinDB holds at
    // this moment; a skin whose hero isn't in the table keeps its value.
    for (Struct::ItemSkinData* skin : table<SkinDB>().all()) {
        if (const BasicData* row = getBasicData(skin->HeroId)) skin->HeroSorting = row->Sorting;
    }
}

void HeroDB::clear()
{
    // The hero objects go first, because they point at the records that are destroyed below.
    KorvoHeroClassManager::getInstance()->dailyReset();
    FormationController::getInstance()->dailyReset();
    heroLevelMaximum_ = 0;
    // The counts of levels belong to one login, so bought, reported and answered start again from
    // 0 together.
    levelUps_.clear();
    // Holds pointers into upgrades_, so it is emptied before that table. For the same reason
    // records_ goes before heroes_, attributes_ and supports_.
    gradeCosts_.clear();
    records_.clear();
    heroes_.clear();
    levels_.clear();
    upgrades_.clear();
    extracts_.clear();
    attributes_.clear();
    supports_.clear();
}

// ---- Reading

Struct::ItemSkinData* HeroDB::getHeroSkinData(int heroId) const
{
    const Record* hero = find(heroId);
    // The skin is looked up by the one noted in the record, so a hero without a record has none.
    return hero ? table<SkinDB>().getHeroSkinData(heroId, hero->ItemSkinId) : nullptr;
}

HeroDB::Record* HeroDB::getTopLevelHero()
{
    // Compares by level and then by grade: level 120 at grade 5 comes after level 120 at grade 4,
    // and both come after level 90 at grade 8. Heroes that aren't owned take part too, with the
    // level in their record.
    const auto heroes = sortedBy(records_.all(), [](const Record* hero) { return std::pair(hero->Lv, hero->Grade); });
    return heroes.empty() ? nullptr : heroes.back();
}

const HeroDB::Costs& HeroDB::getUpgradeDataList(int grade) const
{
    static const Costs none;
    // Prices are stored under the grade they lead to, hence the step up: grade 4 gets the list of
    // grade 5. If nothing leads further, the result is a shared empty list, so callers can hold
    // the reference without checking for null but must test for emptiness.
    const auto found = gradeCosts_.find(grade + 1);
    return found == gradeCosts_.end() ? none : found->second;
}

int HeroDB::getPrevBuildMaximum(int grade) const
{
    // Grade 1 and below skip the lookup and give 0, as does a missing row.
    const UpgradeData* row = grade > 1 ? upgrades_.find(grade) : nullptr;
    return row ? row->ReqBuildUp : 0;
}

int HeroDB::getEpicStoneByExtract(int stones, int grade) const
{
    const ExtractData* row = getExtractData(grade);
    // Multiplies in 64 bits and caps the result before narrowing it. 3 stones at a yield of 20
    // give 60; 2,000,000 stones at 2,000 would give 4,000,000,000, which doesn't fit an int, so
    // 2,147,483,647 is returned. A grade without a row yields 0.
    return row ? int(std::min<std::int64_t>(std::int64_t(stones) * row->Quantity, std::numeric_limits<int>::max())) : 0;
}

}  // namespace DB
