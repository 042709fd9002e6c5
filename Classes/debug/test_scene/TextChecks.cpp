#include "app/FinderLocaleManager.h"
#include "artifact/ArtifactDB.h"
#include "data/DataHelper.h"
#include "data/FindData.h"
#include "debug/test_scene/StageTools.h"
#include "events/rewards/RankController.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "hero/model/SkillDB.h"
#include "stats/BTSManager.h"

using namespace engine;

namespace {

/// One language's tables.
struct Tables {
    std::string read(std::string_view table, std::string_view key) const
    {
        return FinderLocaleManager::getInstance()->getStringByLanguage(table, key, language);
    }
    template <class... A>
    void fill(std::string_view key, const A&... values) const
    {
        format(read("%s_direct.json", key), values...);
    }

    LanguageManager::LanguageType language;
};

void inEveryLanguage(const Callback<void(Tables)>& check)
{
    for (int language = 0; language < LanguageManager::LanguageCount; ++language) check(Tables{LanguageManager::LanguageType(language)});
}

void checkRankRewards()
{
    const auto events = RankController::getInstance()->getRankEventList();
    if (events.empty()) return;
    RankController::getInstance()->callbackRewardInfoList(events.front()->Id, [](const RankController::Tiers& tiers) {
        inEveryLanguage([&](Tables tables) {
            for (const auto* tier : tiers) tables.read("%s_descript.json", tier->DetailsText);
        });
    });
}

void checkJson()
{
    inEveryLanguage([](Tables tables) {
        tables.fill("data_0001", 10);
        tables.fill("data_0093_09", 123, 123);
        tables.fill("data_0045_08", 12, 12);
        tables.fill("data_0080_01", 1);
        tables.fill("data_0080_08", 0.12);
        tables.fill("data_0080_07", 10.0);
        for (const char* key : {"ui_0081_20", "ui_0081_48"}) tables.read("%s_direct.json", key);
    });
    RankController::getInstance()->callbackRankingInitialize([](const RankController::Standings&) { checkRankRewards(); });
}

void checkEquipJson() { FindData::getList(DB::UnitData::Equipment, "AllItemList", ValueMap()); }

void checkArtiJson()
{
    inEveryLanguage([](Tables tables) {
        for (const char* key : {"ui_0015_13", "ui_0015_14"}) tables.read("%s_direct.json", key);
        for (const auto* artifact : DB::table<DB::ArtifactDB>().getItemList()) {
            const std::string name = tables.read("%s_db.json", artifact->BasicData->Name);
            tables.fill("data_0053_04", name, artifact->BuildUp);
            tables.fill("data_0053_01", name, 400);
            tables.fill("data_0046_02", artifact->Grade, name);
            tables.fill("data_0032_02", name);
        }
    });
}

void checkHeroJson()
{
    constexpr int kLevels = 8;
    inEveryLanguage([](Tables tables) {
        for (const auto* hero : KorvoHeroClassManager::getInstance()->getHeroesClass()) {
            for (const auto* skill : DB::table<DB::SkillDB>().getSetDataList(hero->getData()->HeroId)) {
                const std::string pattern = tables.read("%s_descript.json", skill->DetailsText_Up3);
                for (int level = 1; level <= kLevels; ++level)
                    format(pattern, format("%.2f", BTSManager::getBuffBuildupRate(skill, level)));
            }
        }
    });
}

}  // namespace

void testkit::addTextChecks(Buttons& buttons)
{
    buttons.add("CommonJson", checkJson);
    buttons.add("EquipJson", checkEquipJson);
    buttons.add("ArtiJson", checkArtiJson);
    buttons.add("HeroJson", checkHeroJson);
}
