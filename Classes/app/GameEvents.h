#pragma once

/// Events that many features send or listen to. An event with a single sender is in that sender's header.
namespace event {

// The overlay that blocks touches: use ui/Request.h to show it.
constexpr const char* kShowLoading = "show.ingame.loading";
constexpr const char* kShowLoadingAtOnce = "show.ingame.loading.direct";
constexpr const char* kHideLoading = "hide.ingame.loading";
constexpr const char* kLoadingUnseen = "visibleoff.ingame.loading";  ///< hidden for the retry panel; its waits still count
constexpr const char* kLoadingSeen = "visibleon.ingame.loading";     ///< the request has been sent again

// Boot and connection.
constexpr const char* kStartLogin = "start.login";
constexpr const char* kLoadingPercent = "show.game.loading.percent";
constexpr const char* kRetryRequest = "RetryRequest";
constexpr const char* kEmergencyNotice = "emergency.notice";
constexpr const char* kErrorCode = "error.code";

// The back key.
constexpr const char* kBack = "BACK";
constexpr const char* kBackButtonVisible = "BACKBTN_VISIBLE";

// The fight.
constexpr const char* kEnterBoss = "enter.boss";
constexpr const char* kExitBoss = "exit.boss";
constexpr const char* kHeroDeath = "hero.death";
constexpr const char* kMobDeath = "mob.death";
constexpr const char* kUpdateHero = "update.hero";
constexpr const char* kZoneChanged = "ZONE_NUM_CHANGE";
constexpr const char* kAutoBossChanged = "auto.boss";  ///< whether bosses are challenged automatically
constexpr const char* kScreenTouchDisabled = "screen.touch.disabled";

// The host's store.
constexpr const char* kPurchaseComplete = "IAP_PURCHASE_COMPLETE";
constexpr const char* kPurchaseFail = "IAP_PURCHASE_FAIL";
constexpr const char* kPurchaseCancel = "IAP_PURCHASE_CANCEL";

// What the player owns.
constexpr const char* kHeroStoneUpdated = "HeroStoneUpdated";

}  // namespace event
