/*
 * Draws the gold waiting in the wagon as a bar with a value on it and a line below. The owner
 * calls setData first, then updateGold for each new amount; the mode from setData decides which
 * texts appear and whether a gain may fly up. The last amount is kept, and PopupWagon compares the
 * next one with it.
 */
#include "wagon/screens/WagonGoldCollectedBar.h"

#include "engine/action/Actions.h"
#include "engine/ui/LoadingBar.h"
#include "ui/Screen.h"
#include "wagon/WagonController.h"

using namespace engine;

namespace {

constexpr float kTextInset = 12;

std::string_view fillPicture(float percent)
{
    // The picture changes exactly at the bounds: 49.9 gives the first, 50 the second and 100 the
    // third.
    if (percent >= 100) return "res/dev/ui/common/base/img/img_bar_menu_03.png";
    return percent >= 50 ? "res/dev/ui/common/base/img/img_bar_menu_02.png" : "res/dev/ui/common/base/img/img_bar_menu_01.png";
}

/// The gold without any bonus: that is added when it is collected.
std::string waitingText(const FloatsInteger& gold)
{
    // With 100 gold waiting and a payout of 110, the text that mentions a bonus is used.
    const bool hasBonus = WagonController::getInstance()->getPayout() > gold;
    return text(hasBonus ? "data_0091_05" : "ui_wagon_gold", gold.toString());
}

}  // namespace

bool WagonGoldCollectedBar::init()
{
    auto* trough = ui::addPicture(this, "res/dev/ui/common/base/img/img_bg_bar_menu_01.png");
    fill_ = ui::add(trough, LoadingBar::create(fillPicture(0), 0));
    value_ = ui::addText(trough, "", {.size = 26, .at = UIPoint::Right, .order = 1, .name = "lbl_stored"});
    gain_ = ui::addText(trough, "", {.size = 26, .color = Color{255, 227, 17}, .at = UIPoint::BottomRight, .order = 2, .name = "lbl_gain"});
    title_ = ui::addText(trough, "", {.at = ui::at({trough->getContentSize().width / 2, -5}, {0.5f, 1}), .name = "lbl_gold"});
    return true;
}

void WagonGoldCollectedBar::setData(const DB::Struct::WagonInfoData* wagon, bool percentMode)
{
    if (!wagon) return;
    // Only the pointer is kept, so the wagon must outlive its use here. A null leaves the previous
    // wagon and mode in place.
    wagon_ = wagon;
    percentMode_ = percentMode;
    title_->setFontSize(percentMode ? 28 : 22);
}

void WagonGoldCollectedBar::updateGold(const FloatsInteger& gold, bool animate)
{
    if (!wagon_) return;
    gold_ = gold;
    const float percent = wagon_->fillPercent(gold);
    fill_->setPicture(fillPicture(percent));
    fill_->setPercent(percent);
    title_->setString(percentMode_ ? waitingText(gold) : text("data_0091_10", wagon_->GoldGenSec));

    // Once the bar is half full, the value moves along with the end of the fill.
    value_->setString(percentMode_ ? format("%.01f%%", percent) : gold.toString());
    const float fillEnd = percent / 100 * fill_->getContentSize().width;
    // With a fill 400 wide at 75%, the end is at 300 and the value at 288. Below half, the text's
    // width plus the inset applies, which keeps a long number from running out at the left.
    value_->setPositionX(std::max(percent >= 50 ? fillEnd - kTextInset : 0, value_->getContentSize().width + kTextInset));
    if (animate && !percentMode_) playAction();
}

void WagonGoldCollectedBar::playAction()
{
    const float rise = 1.2f * value_->getPositionY();
    // Updates may come faster than the animation ends. The old run is stopped, and position and
    // opacity are reset, as it may have left the label moved or faded.
    gain_->stopActions();
    gain_->setString("+" + wagon_->stepGold().toString());
    gain_->setPosition(std::max(value_->getPositionX(), gain_->getContentSize().width), rise);
    gain_->setOpacity(255);
    gain_->runAction(sequence({show(), moveBy(0.3f, {0, rise}), wait(1), fadeOut(0.2f), hide()}));
}

void WagonGoldCollectedBar::stopAction()
{
    gain_->stopActions();
    // Stopping the sequence also skips its final hide, so the label is hidden here.
    gain_->setVisible(false);
}
