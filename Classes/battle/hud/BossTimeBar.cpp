#include "battle/hud/BossTimeBar.h"

#include "app/GameController.h"
#include "app/TimeEventManager.h"
#include "battle/hud/BossPanelInfo.h"
#include "battle/stage/BattleController.h"
#include "battle/stage/PlayMode.h"
#include "battle/stage/StageController.h"
#include "engine/ui/LoadingBar.h"
#include "menu/UIMenuStateController.h"
#include "ui/Screen.h"
#include "wagon/buffs/FunctionBuffController.h"

#include <cmath>

using namespace engine;

namespace {

constexpr float kClockLead = 10;  // how far the clock extends beyond the end of the fill

bool isOnStage() { return PlayMode::getModeType() == ModeType::Stage; }

}  // namespace

bool BossTimeBar::init()
{
    setName("BossTimeBar");
    ui::addPicture(this, "res/dev/ui/common/base/img/img_zhujiem_bossxuetiao_shijian_01.png", {.at = UIPoint::BottomCenter});
    bar_ = ui::add(this, LoadingBar::create("res/dev/ui/common/base/img/img_zhujiem_bossxuetiao_shijian_02.png"), UIPoint::BottomCenter);
    clock_ = ui::addPicture(bar_, "res/dev/ui/common/base/img/img_zhujiem_bossxuetiao_shijian_icon.png", {.at = UIPoint::Right});
    time_ = ui::addText(clock_, "", {.size = 20, .at = ui::atShare({1.05f, 0.5f}, {0, 0.5f}), .name = "lbl_time"});
    arrow_ = ui::addPicture(this, "res/dev/ui/common/base/img/img_zhujiem_bossxuetiao_zhizhen_icon.png",
                            {.at = ui::at(UIPoint::TopCenter, {0, -1}), .order = -1, .name = "img_relay_mark"});
    arrow_->setVisible(false);
    reset();
    return true;
}

void BossTimeBar::start()
{
    setVisible(true);
    updateUI();
    TimeEventManager::getInstance()->setBasicDelegate(this);
}

void BossTimeBar::stop() { TimeEventManager::getInstance()->removeBasicDelegate(this); }

void BossTimeBar::reset()
{
    stop();
    left_ = limit_ = BossPanelInfo::getCurrent().seconds;
    updateUI();
    setRelayBossArrowVisible();
}

void BossTimeBar::setRelayBossArrowVisible()
{
    arrow_->setPositionX(bar_->getContentSize().width * (0.5f - StageController::kRelaySeconds / limit_));
    arrow_->setVisible(isOnStage() && UIMenuStateController::getInstance()->isMenuState(StageController::kRelayContent) &&
                       !StageController::getInstance()->isRelayBoss());
}

void BossTimeBar::timeUpdate(float seconds)
{
    if (GameController::getInstance()->isPlayHeld()) return;
    left_ = std::max(0.f, left_ - seconds * (isOnStage() ? FunctionBuffController::getInstance()->getGameSpeed() : 1));
    updateUI();
    if (left_ > 0) return;

    setVisible(false);
    stop();
    BattleController::getInstance()->onResult(Battle::ResultType::Lose);
}

void BossTimeBar::updateUI()
{
    bar_->setPercent(std::ceil(left_ / limit_ * 100));
    clock_->setPositionX(bar_->getContentSize().width * bar_->getPercent() / 100 + kClockLead);
    time_->setString(format("%.1f", left_));
}
