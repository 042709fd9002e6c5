#include "ui/popups/UIPopupFactory.h"

#include "account/PopupGameRestart.h"
#include "account/announcements/PopupBanner.h"
#include "account/options/PopupAuthDelete.h"
#include "account/options/PopupHelp.h"
#include "account/options/PopupLanguageChange.h"
#include "account/options/PopupOption.h"
#include "account/terms/PopupBasicTerms.h"
#include "account/terms/PopupTerms.h"
#include "foundation/FindComponent.h"
#include "stats/PopupOwnedEffect.h"
#include "ui/popups/PopupBasicNotice.h"

#include <algorithm>
#include <array>

namespace {

struct PopupClass {
    std::uint32_t hash = 0;
    PopupInterface* (*create)() = nullptr;  // null as long as the class is not built

    consteval PopupClass(std::string_view name, PopupInterface* (*create)() = nullptr)
        : hash(FindComponent::hashClassName(name)), create(create)
    {
    }
};

template <class T>
PopupInterface* build()
{
    return engine::make<T>();
}

// A class that gets built adds what creates it: {"PopupWagon", build<PopupWagon>},
constexpr PopupClass kClasses[] = {
    {"PopupArtifactBuy"},
    {"PopupArtifactChange"},
    {"PopupArtifactMake"},
    {"PopupArtifactUpgrade"},
    {"PopupAuthDelete", build<PopupAuthDelete>},
    {"PopupAutoBuildupResult"},
    {"PopupBanner", build<PopupBanner>},
    {"PopupBasicNotice", build<PopupBasicNotice>},
    {"PopupBasicTerms", build<PopupBasicTerms>},
    {"PopupBattleLeagueResult"},
    {"PopupBattleLeagueRewardInfo"},
    {"PopupBattleLeagueTopRankReward"},
    {"PopupBattleLeagueUpgrade"},
    {"PopupBlackSmith"},
    {"PopupBossResult"},
    {"PopupCartoon"},
    {"PopupContentNotice"},
    {"PopupDPS"},
    {"PopupDailyGift"},
    {"PopupDailyGiftDetail"},
    {"PopupDropInfo"},
    {"PopupDungeonLevelup"},
    {"PopupDungeonParty"},
    {"PopupEquipmentExtract"},
    {"PopupEquipmentInfo"},
    {"PopupEventGift"},
    {"PopupEventReward"},
    {"PopupFirstChargeReward"},
    {"PopupFormationStatDetail"},
    {"PopupGameRestart", build<PopupGameRestart>},
    {"PopupGradeup"},
    {"PopupHelp", build<PopupHelp>},
    {"PopupHeroExtract"},
    {"PopupHeroExtractAll"},
    {"PopupHeroExtractDetail"},
    {"PopupHeroExtractList"},
    {"PopupHeroList"},
    {"PopupHeroPassiveBuildup"},
    {"PopupHeroUpgrade"},
    {"PopupHighGradeCardAction"},
    {"PopupInAppReview"},
    {"PopupItemBasicInfo"},
    {"PopupItemList"},
    {"PopupItemUpgrade"},
    {"PopupLanguageChange", build<PopupLanguageChange>},
    {"PopupMessage"},
    {"PopupMessageDetail"},
    {"PopupMission"},
    {"PopupMoveStage"},
    {"PopupOfflineReward"},
    {"PopupOption", build<PopupOption>},
    {"PopupOwnedEffect", build<PopupOwnedEffect>},
    {"PopupPassiveBuildup"},
    {"PopupQuest"},
    {"PopupRanking"},
    {"PopupRewardItem"},
    {"PopupSelectedDailyDungeon"},
    {"PopupShopCard"},
    {"PopupShopCardDraw"},
    {"PopupShopCardDrawRate"},
    {"PopupShopContract"},
    {"PopupShopDetail"},
    {"PopupShopMileage"},
    {"PopupStageResult"},
    {"PopupSystemBuff"},
    {"PopupTerms", build<PopupTerms>},
    {"PopupTimeReward"},
    {"PopupTowerRanking"},
    {"PopupTowerResult"},
    {"PopupTreasureResult"},
    {"PopupUserInventory"},
    {"PopupWagon"},
    {"PopupWagonUpgrade"},
    {"PopupWorldBoss"},
    {"PopupZoneNavi"},
};

constexpr auto kByHash = [] {
    auto classes = std::to_array(kClasses);
    std::ranges::sort(classes, {}, &PopupClass::hash);
    return classes;
}();
static_assert(std::ranges::adjacent_find(kByHash, {}, &PopupClass::hash) == kByHash.end(), "two class names have the same hash");

}  // namespace

PopupInterface* UIPopupFactory::create(std::string_view className)
{
    const auto hash = FindComponent::hashClassName(className);
    const auto known = std::ranges::lower_bound(kByHash, hash, {}, &PopupClass::hash);
    return known != kByHash.end() && known->hash == hash && known->create ? known->create() : nullptr;
}
