#include "wagon/WagonController.h"

#include "app/Reset.h"
#include "app/TimeEventManager.h"
#include "app/TimeManager.h"

namespace {

const ResetAtRestart reset(Reset::Managers, [] { WagonController::getInstance()->dailyReset(); });

}  // namespace

class WagonTimeObject final : public TimeEventDelegate {
public:
    WagonTimeObject() { TimeEventManager::getInstance()->setBasicDelegate(this); }

    void restart() { elapsed_ = 0; }

    void timeUpdate(float seconds) override
    {
        elapsed_ += seconds;
        if (elapsed_ >= kInterval) WagonController::getInstance()->syncWagonTime();
    }

private:
    static constexpr float kInterval = 5;

    float elapsed_ = 0;
};

WagonController::WagonController() = default;
WagonController::~WagonController() = default;

void WagonController::initData(Wagon* wagon)
{
    if (!wagon) return;
    wagon_ = wagon;
    if (!tick_) tick_ = std::make_unique<WagonTimeObject>();
}

void WagonController::saveRewardGold()
{
    if (!wagon_) return;
    const auto* time = TimeManager::getInstance();
    const auto collectedAt = time->getTimeStamp(wagon_->TimeUpdate);
    gold_ = collectedAt > 0 ? wagon_->production(time->getTimeStamp() - collectedAt) : 0;  // none until the server has named a time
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
