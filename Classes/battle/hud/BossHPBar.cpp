#include "battle/hud/BossHPBar.h"

#include "engine/action/Actions.h"
#include "engine/ui/LoadingBar.h"
#include "ui/CustomActionManager.h"
#include "ui/Screen.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int kLines = 10;
constexpr int kShakeTag = 1;
constexpr float kFlashRest = 0.3f;
constexpr std::string_view kLinePicture = "res/dev/ui/common/base/img/img_bg_bar_long_dungeon_01.png";
constexpr Color kShield{166, 166, 166};

void popNumber(Text* label, const FloatsInteger& amount, Color color, float startScale, Action* landing)
{
    label->stopActions();
    label->setString(amount.toString());
    label->setTextColor(color);
    label->setScale(startScale);
    label->setVisible(true);
    label->runAction(sequence({landing, wait(0.75f), call([label] { label->setString(""); }), hide()}));
}

}  // namespace

bool BossHPBar::init()
{
    if (!Layout::init()) return false;
    setName("BossHPBar");
    setTouchEnabled(true);
    setBackgroundPicture("res/dev/ui/common/base/img/img_zhujiem_bossxuetiao_bg.png");
    setContentSize(getBackgroundPictureSize());

    nextLine_ = ui::addPicture(this, kLinePicture);
    front_ = ui::add(this, LoadingBar::create(kLinePicture), UIPoint::Center, 1);
    front_->setName("bar_hp");
    shield_ = ui::add(this, LoadingBar::create("res/dev/ui/common/base/img/img_hpbar_white.png", 0), UIPoint::Center, 2);
    shield_->setContentSize(front_->getContentSize());
    shield_->setColor(kShield);
    shield_->setVisible(false);

    counter_ = ui::addText(this, "", {.size = 28, .at = ui::atShare(UIPoint::Center, {0.4f, 0}), .order = 3, .name = "lbl_lines"});
    damage_ = ui::addText(this, "", {.size = 34, .at = ui::at(UIPoint::BottomLeft, {0, -80}), .order = 4, .name = "lbl_damage"});
    heal_ = ui::addText(this, "", {.size = 34, .at = ui::atShare(UIPoint::BottomRight, {0, 1}), .order = 4, .name = "lbl_heal"});
    updateHpBarColor();
    return true;
}

void BossHPBar::reset()
{
    linesLost_ = 0;
    for (Text* label : {damage_, heal_, counter_}) label->setString("");
}

void BossHPBar::show()
{
    reset();
    front_->stopActions();
    front_->setPercent(100);
    updateHpBarColor();
    updateShieldHPBar(0, 0);
}

void BossHPBar::death()
{
    shield_->setPercent(0);
    front_->setPercent(0);
    counter_->setString("");
}

void BossHPBar::update(HPType type, const FloatsInteger& value, const FloatsInteger& full)
{
    type == HPType::HP ? updateHPBar(value, full) : updateShieldHPBar(value, full);
}

void BossHPBar::updateHPBar(const FloatsInteger& current, const FloatsInteger& full)
{
    const int thousandths = std::clamp((current * 1000 / full).toInt(), current > 0 ? 1 : 0, 1000);
    const int linesLeft = (thousandths + 99) / 100;
    linesLost_ = kLines - linesLeft;
    front_->setPercent(float(linesLeft == 0 ? 0 : thousandths - (linesLeft - 1) * 100));
    counter_->setString(linesLeft > 1 ? text("data_0049", linesLeft, kLines) : "");

    updateHpBarColor();
    // The colour must show the current line even during rapid hits, so a flash ends in that colour, with a pause before the next one.
    if (!front_->hasActions()) {
        front_->runAction(sequence({CustomActionManager::createHpBarTintAction(getUpdateHpBarColor(linesLost_)),
                                    call([this] { updateHpBarColor(); }), wait(kFlashRest)}));
    }
    if (!hasAction(kShakeTag)) runAction(CustomActionManager::createHpBarMoveAction(), kShakeTag);
}

void BossHPBar::updateShieldHPBar(const FloatsInteger& shield, const FloatsInteger& reference)
{
    shield_->setVisible(shield > 0);
    shield_->setPercent(shield > 0 ? float((shield * 100 / reference).toInt()) : 0);
}

Color BossHPBar::getUpdateHpBarColor(int linesLost)
{
    static constexpr Color kColors[kLines] = {{250, 230, 0}, {250, 200, 0}, {250, 170, 0}, {250, 140, 0}, {250, 110, 0},
                                              {250, 80, 0},  {250, 50, 0},  {220, 40, 0},  {190, 30, 0},  {160, 20, 0}};
    return linesLost >= kLines ? Color::black : kColors[std::max(linesLost, 0)];
}

void BossHPBar::updateHpBarColor()
{
    front_->setColor(getUpdateHpBarColor(linesLost_));
    nextLine_->setColor(getUpdateHpBarColor(linesLost_ + 1));
}

void BossHPBar::playAction(HPActionType type, const FloatsInteger& amount)
{
    switch (type) {
        case HPActionType::Damage:
            return popNumber(damage_, amount, Color::white, 1.4f, scaleTo(0.15f, 1));
        case HPActionType::Critical:
            return popNumber(damage_, amount, {255, 0, 0}, 1.7f, sequence({wait(0.1f), scaleTo(0.07f, 1)}));
        case HPActionType::Heal:
            return popNumber(heal_, amount, {0, 255, 0}, 1.8f, scaleTo(0.15f, 1));
    }
}
