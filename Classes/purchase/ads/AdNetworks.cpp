#include "purchase/ads/AdNetworks.h"

#include "app/EventLogManager.h"
#include "engine/host/Host.h"
#include "engine/storage/Config.h"
#include "purchase/ads/AdController.h"

using namespace engine;

namespace {

void logVideo(std::string_view name) { logDeed(name, {{"video", AdController::getInstance()->getCurRewardType()}}); }

}  // namespace

void AdMobController::init() { Host::call(Host::Ads1, "initAdmobWrapper", Config::getText("ads.first.unit")); }
void AdMobController::load() { Host::call(Host::Ads1, "loadAdmobWrapper"); }
void AdMobController::show() { Host::call(Host::Ads1, "showAdmobWrapper"); }
void AdMobController::onAdLoaded() { Events::send(AdController::kLoadEvent, AdPlatform::AdMob); }
void AdMobController::onAdStarted() { Events::send(AdController::kStartEvent, AdPlatform::AdMob); }

void UnityAdsController::init()
{
    Host::call(Host::Ads2, "initUnityAdsWrapper", Config::getText("ads.second.game"), "Rewarded_Android", false);
}
void UnityAdsController::load() { Host::call(Host::Ads2, "loadUnityAdsWrapper"); }
void UnityAdsController::show() { Host::call(Host::Ads2, "showUnityAdsWrapper"); }
void UnityAdsController::onAdLoaded() { Events::send(AdController::kLoadEvent, AdPlatform::UnityAds); }
void UnityAdsController::onAdStarted() { Events::send(AdController::kStartEvent, AdPlatform::UnityAds); }

void HostAds::onAdLoaded() { Events::send(AdController::kLoadEvent, AdPlatform::Host); }

void HostAds::onAdStarted()
{
    Events::send(AdController::kStartEvent, AdPlatform::Host);
    logVideo("iaa_rwdall_show");
}

void HostAds::onAdRewarded() { Events::send(AdController::kRewardEvent); }

void HostAds::onAdClosed()
{
    Events::send(AdController::kCloseEvent, AdPlatform::Host);
    logVideo("iaa_rwdall_reward");
}

void HostAds::onAnyAdCompleted() { Events::send(AdController::kCompleteEvent); }
void HostAds::onNetworkAdClosed() { Events::send(AdController::kCloseEvent); }
