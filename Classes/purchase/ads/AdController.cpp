#include "purchase/ads/AdController.h"

#include "app/AudioManager.h"
#include "app/EventLogManager.h"
#include "app/Texts.h"
#include "app/TimeManager.h"
#include "engine/host/Host.h"
#include "events/missions/Goals.h"
#include "items/data/UserResourceManager.h"
#include "net/V2Type.h"
#include "purchase/ads/AdNetworks.h"
#include "ui/SimpleNotification.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float kRewardDelay = 0.7f;
constexpr int kPassesThatSkip = 2;

}  // namespace

void AdController::init()
{
    isPlatformReady_ = {{AdPlatform::AdMob, true}, {AdPlatform::UnityAds, true}, {AdPlatform::Host, true}};
    delegates_.clear();
    addEventListener();
}

void AdController::dailyReset()
{
    ads_.clear();
    platform_ = rewardType_ = 0;
    done_ = {};
    rewardTimer_.stop();
    wait_.reset();
    closed();
    addEventListener();
}

void AdController::addEventListener()
{
    listeners_.clear();
    listeners_.push_back(Events::listen(kLoadEvent, [this](const Payload& platform) { changeAdState(int(platform.number()), true); }));
    listeners_.push_back(Events::listen(kStartEvent, [this](const Payload& platform) { started(int(platform.number())); }));
    listeners_.push_back(Events::listen(kCompleteEvent, [this](const Payload& platform) { completed(int(platform.number())); }));
    listeners_.push_back(Events::listen(kCloseEvent, [this](const Payload&) { closed(); }));
}

// --- One ad

void AdController::showAd(int platform, int rewardType, Watched done)
{
    if (rewardTimer_.isRunning()) return done(0);
    if (!isReady(platform, false)) {
        SimpleNotification::showNoti(text("ui_0059_05"));
        return done(0);
    }

    platform_ = platform;
    rewardType_ = rewardType;
    done_ = std::move(done);
    Events::send(kStartEvent, platform);
    Events::send(kCompleteEvent);  // without a platform: this one stays busy until its host loads another ad
    Events::send(kCloseEvent);
    if (isAdvertiseSkip()) Events::send(kLoadEvent, platform);
}

void AdController::started(int platform)
{
    hold_.take();
    auto* audio = AudioManager::getInstance();
    if (!isAdvertiseSkip() && audio->getSoundOnOff(AudioManager::SoundType::Music)) {
        audio->setBGMOnOff(false, false);
        soundMuted_ = true;
    }
    changeAdState(platform, false);
}

void AdController::completed(int platform)
{
    changeAdState(platform, true);
    wait_.emplace(nullptr);
    rewardTimer_.start(kRewardDelay, [this](float) { rewardAdvertise(); });
}

void AdController::closed()
{
    hold_.release();
    if (!rewardTimer_.isRunning()) restoreMusic();
}

void AdController::restoreMusic()
{
    if (std::exchange(soundMuted_, false)) AudioManager::getInstance()->setBGMOnOff(true, false);
}

// The answer's code doesn't matter: the server decides again when the feature requests its reward.
void AdController::rewardAdvertise()
{
    rewardTimer_.stop();
    wait_.reset();
    restoreMusic();
    reportGoal(GoalType::AdsWatched);  // at the same time as the server, because a read between the two would lose the count

    const int platform = std::exchange(platform_, AdPlatform::None);
    const int rewardType = std::exchange(rewardType_, AdType::None);
    const Watched done = std::exchange(done_, {});
    if (rewardType < 1) return done(0);

    ui::request(nullptr, GameServer::V2Type::SetAdvertiseRecord, {{"RewardType", rewardType}, {"AdPlatform", platform}},
                [this, rewardType, done](int) {
                    done(rewardType);
                    sendAdvertiseLog(rewardType);
                });
}

void AdController::sendAdvertiseLog(int rewardType) const
{
    const Ad* ad = getAdDataByType(rewardType);
    if (!ad) return;
    EventLogManager::getInstance()->send(EventLogManager::LogType::Analytics, ad->EventName, ValueMap());
    EventLogManager::getInstance()->send(EventLogManager::LogType::Store, "aj_ad", ValueMap());
}

// --- Readiness

bool AdController::isAdvertiseSkip() const
{
    return UserResourceManager::getInstance()->getUserResCnt(ItemId::AdCount, ItemCategory::AdCount) >= kPassesThatSkip;
}

bool AdController::isReady(int platform, bool strict) const
{
    if (isAdvertiseSkip()) return true;
    const auto entry = isPlatformReady_.find(platform);
    if (entry == isPlatformReady_.end()) return false;
    return strict ? entry->second : std::ranges::any_of(isPlatformReady_, [](const auto& each) { return each.second; });
}

void AdController::addDelegate(onReadyDelegate* delegate) { delegates_.add(delegate); }

void AdController::changeAdState(int platform, bool ready)
{
    if (!isPlatformReady_.contains(platform)) return;
    isPlatformReady_[platform] = ready;
    delegates_.tell([=](onReadyDelegate& delegate) {
        if (delegate.getAdPlatform() == platform) delegate.isReady(ready);
    });
}

void AdController::initAd(int platform)
{
    if (platform == AdPlatform::AdMob) AdMobController::init();
    if (platform == AdPlatform::UnityAds) UnityAdsController::init();
}

void AdController::loadAd(int platform)
{
    if (isAdvertiseSkip()) return Events::send(kLoadEvent);
    if (platform == AdPlatform::AdMob) AdMobController::load();
    if (platform == AdPlatform::UnityAds) UnityAdsController::load();
}

void AdController::showFyberAds() { Host::call(Host::Activity, "showAd"); }

// --- The kinds of ads

void AdController::addAdData(Ad* ad)
{
    if (ad && !getAdDataByID(ad->Id)) ads_.push_back(ad);
}

AdController::Ad* AdController::find(int Ad::* member, int value) const
{
    const auto found = std::ranges::find(ads_, value, member);
    if (found == ads_.end()) return nullptr;
    updateAdvertiseTime(*found);
    return *found;
}

bool AdController::noteView(int adType)
{
    Ad* ad = getAdDataByType(adType);
    if (!ad) return false;
    ad->TimeUpdate = TimeManager::getInstance()->getTimeStamp();
    ++ad->RewardCount;
    updateAdvertiseTime(ad);
    return true;
}

void AdController::updateAdvertiseTime(Ad* ad)
{
    const auto* time = TimeManager::getInstance();
    const bool wasWatched = ad->TimeUpdate != 0;
    ad->CoolTimeLeft = wasWatched ? std::max<std::int64_t>(ad->TimeUpdate + ad->LimitTime * 60LL - time->getTimeStamp(), 0) : 0;
    ad->CoolTimeOver = ad->CoolTimeLeft == 0;
    if (wasWatched && time->isResetChecker(ResetType::Daily, ad->TimeUpdate)) ad->RewardCount = 0;
}
