/*
 * Shows a restart notice whose countdown and button both end in restart(). setAction() lays out
 * the rows and opens the popup; after that, showTime() draws a random time and registers for the
 * time updates that count it down.
 */
#include "account/PopupGameRestart.h"

#include "app/TimeEventManager.h"
#include "engine/core/Random.h"
#include "scenes/KorvoSceneController.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

// Random, so that not all players return in the same second.
constexpr int kShortestWait = 15;
constexpr int kLongestWait = 60;
constexpr float kTextPeriod = 0.05f;

const PopupClass<PopupGameRestart> popupClass("PopupGameRestart");

}  // namespace

void PopupGameRestart::createUI()
{
    setTitleText(text("ui_notice"));
    addBodyText(text("ui_0107_13"), {400, 400});

    clock_ = addRow({400, 120});
    // Hidden, but its row still counts in the layout, so the box keeps its size when the countdown
    // appears.
    clock_->setVisible(false);
    ui::addPicture(clock_, "res/dev/ui/common/icon/img/icon_timer_01.png", {.at = ui::atShare(UIPoint::Center, {-0.12f, 0})});
    timeText_ =
        ui::addText(clock_, "", {.size = 52, .align = AlignX::Center, .at = ui::atShare(UIPoint::Center, {0.12f, 0}), .name = "lbl_time"});

    ui::addButton(addButtonRow(),
                  {.sign = ui::Sign::Confirm, .caption = text("ui_0036"), .tap = {.sound = ui::Sound::None}, .name = "btn_restart"},
                  [this] { restart(); });
}

void PopupGameRestart::setAction()
{
    uiReload();
    show(ShowPopupType::InOut, [this] { showTime(); });
}

void PopupGameRestart::showTime()
{
    // If a restart has already begun, the delegate that restart() removed must not be registered
    // again.
    if (restarting_) return;
    remaining_ = float(sharedRandom().integer(kShortestWait, kLongestWait));
    timeText_->setString(format("%.1f", remaining_));
    clock_->setVisible(true);
    TimeEventManager::getInstance()->setBasicDelegate(this);
}

void PopupGameRestart::timeUpdate(float seconds)
{
    // Collects short steps until 0.05 s are reached. With 0.016 s a call, the fourth call gets to
    // 0.064 and rewrites the text.
    pending_ += seconds;
    if (pending_ < kTextPeriod) return;
    // Subtracts all the collected time, not just 0.05 s, or the countdown would run slow.
    remaining_ -= std::exchange(pending_, 0);
    if (remaining_ > 0) return timeText_->setString(format("%.1f", remaining_));
    clock_->setVisible(false);
    restart();
}

void PopupGameRestart::restart()
{
    // The button and the countdown may both get here; only the first changes the scene.
    if (std::exchange(restarting_, true)) return;
    TimeEventManager::getInstance()->removeBasicDelegate(this);
    KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Restart);
}

void PopupGameRestart::onExit()
{
    TimeEventManager::getInstance()->removeBasicDelegate(this);
    StackedPopup::onExit();
}
