#include "wagon/WagonController.h"

#include "app/Reset.h"
#include "app/TimeManager.h"
#include "app/TimeObject.h"
#include "data/DataHelper.h"
#include "items/data/Items.h"
#include "items/data/Payment.h"
#include "items/data/UserResourceManager.h"
#include "net/V2SM.h"
#include "purchase/ads/AdController.h"
#include "wagon/WagonDB.h"
#include "wagon/buffs/FunctionBuffController.h"

namespace {

const ResetAtRestart reset(Reset::Managers, [] { WagonController::getInstance()->dailyReset(); });

constexpr float kSecondsBetweenLooks = 5;

}  // namespace

WagonController::WagonController() = default;
WagonController::~WagonController() = default;

FloatsInteger WagonController::getPayout() const
{
    const FloatsInteger withBonus = UserResourceManager::getInstance()->addUserResIsBuff(ItemCategory::Gold, gold_);
    return FunctionBuffController::getInstance()->raise(FunctionBuffType::Reward, withBonus);
}

bool WagonController::canAffordNextStep() const
{
    return wagon_ && !wagon_->isTopGrade() && Payment::canAfford({{ItemCategory::Wood, ItemId::Wood, wagon_->nextStepCost()}});
}

void WagonController::collectWagon(Done done)
{
    if (!wagon_) return done(nullptr);
    DB::table<DB::WagonDB>().collectWagon(ui::waitFor(nullptr, [this, done](Wagon* wagon) {
        if (wagon) syncWagonTime();
        done(wagon);
    }));
}

void WagonController::buildupWagon(Done done) { wagon_ ? DB::table<DB::WagonDB>().buildupWagon(done) : done(nullptr); }

void WagonController::gradeupWagon(Done done) { wagon_ ? DB::table<DB::WagonDB>().upgradeWagon(done) : done(nullptr); }

void WagonController::showAdReward(Done done)
{
    AdController::getInstance()->showAd(AdPlatform::Host, AdType::Wagon, [done](int watched) {
        if (watched == AdType::None) return done(nullptr);
        DB::table<DB::WagonDB>().adCollectWagon([done](Wagon* wagon) {
            if (wagon) AdController::getInstance()->noteView(AdType::Wagon);
            done(wagon);
        });
    });
}

void WagonController::loadWagonData(Done done)
{
    V2SM::getInstance()->send(GameServer::V2Type::WagonUserDataList, [this, done](int) { done(wagon_); });
}

void WagonController::initData(Wagon* wagon)
{
    if (!wagon) return;
    wagon_ = wagon;
    if (!tick_) tick_ = std::make_unique<TimeObject>(kSecondsBetweenLooks, [this] { syncWagonTime(); });
}

void WagonController::saveRewardGold()
{
    if (!wagon_) return;
    const auto* time = TimeManager::getInstance();
    const auto collectedAt = time->getTimeStamp(wagon_->TimeUpdate);
    gold_ = collectedAt > 0 ? wagon_->production(time->getTimeStamp() - collectedAt) : 0;  // none until the server has sent a time
    delegates_.tell([this](WagonDelegate& delegate) { delegate.wagonUpdate(gold_); });
}

void WagonController::syncWagonTime()
{
    if (tick_) tick_->restart();
    saveRewardGold();
}

void WagonController::dailyReset()
{
    tick_.reset();
    wagon_ = nullptr;
    gold_.clear();
}
