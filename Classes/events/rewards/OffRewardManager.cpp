#include "events/rewards/OffRewardManager.h"

#include "app/Reset.h"
#include "app/TimeManager.h"
#include "items/data/ItemCreator.h"
#include "items/data/Items.h"
#include "menu/GrowthMarks.h"
#include "net/V2HttpSession.h"
#include "net/V2SM.h"
#include "purchase/ads/AdController.h"
#include "scenes/KorvoSceneController.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"
#include "wagon/WoodController.h"

using namespace engine;
using GameServer::V2Type;

namespace {

const ResetAtRestart restart(Reset::Managers, [] { OffRewardManager::getInstance()->dailyReset(); });

constexpr int kMinute = 60;
constexpr int kAdFromMinutes = 55;
constexpr int kAdId = 32600002;
constexpr int kLastMildResult = 9;
constexpr int kMostTries = 3;
constexpr std::string_view kPopup = "PopupOfflineReward";
constexpr std::string_view kSessionWithoutOfftime = "pvnk8wqzra1963";

const GameServer::V2HttpSession& session() { return *GameServer::V2HttpSession::getInstance(); }

std::int64_t logoffTime() { return TimeManager::getInstance()->getTimeStamp(session().getLogoff()); }

}  // namespace

void OffRewardManager::reset()
{
    isDue_ = false;
    offtime_ = failures_ = 0;
    granted_ = {};
}

bool OffRewardManager::makeDue(std::int64_t secondsAway)
{
    if (secondsAway < (std::int64_t(rules.KeyDuration) + 1) * kMinute) return false;
    isDue_ = true;
    failures_ = 0;
    offtime_ = int(std::min<std::int64_t>(secondsAway / kMinute, rules.LimitOfftime));
    return true;
}

void OffRewardManager::reloadOffReward()
{
    reset();
    makeDue(TimeManager::getInstance()->getTimeStamp(session().getLogin()) - logoffTime());
}

void OffRewardManager::gameForeground(Done done)
{
    const bool isPlaying = session().getPID() != 0 && KorvoSceneController::getInstance()->getPlayModeType() != 0;
    if (!isPlaying || session().getSession() == kSessionWithoutOfftime) return done(-1);
    V2SM::getInstance()->send(V2Type::UserOfftime, done);
}

void OffRewardManager::showInGameOffReward()
{
    if (makeDue(TimeManager::getInstance()->getTimeStamp() - logoffTime())) showOffReward();
}

FloatsInteger OffRewardManager::getRewardWoodOnce() const
{
    return WoodController::getInstance()->getWoodByHighZone(true) * offtime_ * rules.MobRate / rules.WoodRate;
}

bool OffRewardManager::isWaitingForItsTurn() { return UIController::getInstance()->getQueue().has(kPopup); }

void OffRewardManager::showOffReward()
{
    if (!isDue_) return;
    UIController::getInstance()->getQueue().add(kPopup, [this] {
        claim();
        return nullptr;
    });
}

/// If the popup is already open, it shows the new reward instead of the old one.
void OffRewardManager::showGranted()
{
    markWaysToGrow();
    if (UIController::getInstance()->findPopup(kPopup)) return Events::send(kGrantedEvent);
    PopupCreator::createPopup(kPopup, {}, UIOrder::Popup, UITag::Plain);
}

void OffRewardManager::claim()
{
    if (!std::exchange(isDue_, false)) return;
    granted_ = {.minutes = offtime_, .offersAd = offtime_ >= kAdFromMinutes};
    const auto failed = [this] {
        isDue_ = true;
        ++failures_;
    };
    const auto answered = [this, failed](const ServerAnswer& answer) {
        ItemCreator::createItem(answer.rewards.take());
        answer >= 0 && answer <= kLastMildResult ? showGranted() : failed();
    };
    sendOffReward(ui::waitFor(nullptr, answered, failed));
}

void OffRewardManager::retryOffReward()
{
    if (failures_ > 0 && failures_ < kMostTries) showOffReward();
}

void OffRewardManager::sendOffReward(Done done) { V2SM::getInstance()->send(V2Type::UserOffRewardDo, done); }

void OffRewardManager::showOffRewardAd(FloatsInteger wood, Done done)
{
    if (!std::exchange(granted_.offersAd, false)) return;
    AdController::getInstance()->showAd(AdPlatform::Host, AdType::OfflineReward, [=, this](int result) {
        if (result == 0)
            granted_.offersAd = true;
        else
            adOffReward(wood);
        done(result);
    });
}

void OffRewardManager::adOffReward(FloatsInteger wood)
{
    RewardList rewards;
    if (const auto* ad = AdController::getInstance()->getAdDataByID(kAdId)) rewards.add(ad->ItemCategory, 0, std::to_string(ad->Quantity));
    rewards.add(ItemCategory::Wood, ItemId::Wood, wood.toStrJSON());
    // Granted only with the answer: a sync that is already on its way would take the rewards out of the purse again.
    ui::request(nullptr, V2Type::UserOffRewardAdv, {}, [rewards](int code) {
        if (code == 0) PopupCreator::createWoodPopup(rewards);
    });
}
