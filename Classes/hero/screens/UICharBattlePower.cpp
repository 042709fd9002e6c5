#include "hero/screens/UICharBattlePower.h"

#include "battle/characters/AnimComponent.h"
#include "engine/action/Actions.h"
#include "foundation/FindComponent.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

constexpr std::string_view kName = "UICharCombat";
constexpr Color kGainColor{255, 227, 17};
constexpr Color kLossColor{210, 210, 210};
constexpr float kBelowTop = 86;   // above the menu's title, where it covers no result or price
constexpr float kHalfASign = 22;  // of the swords on the left
constexpr float kDrop = 40;
constexpr float kGap = 12;
constexpr int kRolls = 10;

/// Advances each digit by that many.
std::string rolled(std::string number, int turns)
{
    for (char& letter : number) {
        if (letter >= '0' && letter <= '9') letter = char('0' + (letter - '0' + turns) % 10);
    }
    return number;
}

}  // namespace

void UICharBattlePower::show(const FloatsInteger& total, const FloatsInteger& change)
{
    if (change.isZero()) return;
    auto* root = UIController::getInstance();
    auto* display = dynamic_cast<UICharBattlePower*>(root->findMenuUI(kName));
    if (!display) root->addMenuUI(display = create(), UIOrder::Tooltip);
    display->updateBattlePower(total, change);
}

void UICharBattlePower::dismiss() { UIController::getInstance()->removeMenuUIByName(kName); }

bool UICharBattlePower::init()
{
    const Size screen = UIController::getInstance()->getMenuUISize();
    setName(kName);
    setPosition(screen.width * 0.5f, screen.height - kBelowTop);
    setVisible(false);

    animation_ = FindComponent::find<AnimComponent>(this, "AnimComponent");
    animation_->loadSpine("res/local/spine/ui/icon_combat_rating/", "");
    total_ = ui::addText(this, " ", {.size = 38, .order = 1, .name = "lbl_power_total"});
    total_->setCascadeOpacity(false);
    change_ = ui::addText(total_, " ", {.size = 27, .align = AlignX::Left, .name = "lbl_power_change"});
    return true;
}

void UICharBattlePower::reset()
{
    for (Text* label : {total_, change_}) {
        label->stopActions();
        label->setVisible(false);
    }
}

void UICharBattlePower::updateBattlePower(const FloatsInteger& total, const FloatsInteger& change)
{
    if (change.isZero()) return;
    const bool isGain = change > 0;
    reset();
    setVisible(true);
    animation_->playAnimation(isGain ? "create_up" : "create_down", false);

    total_->setString(total.toString());
    change_->setString(format(isGain ? "(+%s)" : "(%s)", change.toString()));
    total_->setPosition(kHalfASign - (kGap + change_->getContentSize().width) / 2, kDrop);
    total_->setOpacity(255);
    total_->runAction(sequence({engine::show(), together({fadeIn(0.06f), moveBy(0.06f, {0, -kDrop})}), wait(1.3f), fadeOut(0.15f),
                                call([this] { setVisible(false); })}));

    change_->setTextColor(isGain ? kGainColor : kLossColor);
    change_->setOpacity(0);
    ui::place(change_, ui::at({total_->getContentSize().width + kGap, total_->getContentSize().height / 2}, {0, 0.5f}));
    change_->runAction(sequence(
        {engine::show(), wait(0.1f), fadeTo(0.03f, 255), fadeTo(0.06f, 127), wait(0.06f), fadeTo(0.06f, 255), wait(1), fadeTo(0.15f, 0)}));
    if (isGain) actionAddBattlePower(change.toString());
}

void UICharBattlePower::actionAddBattlePower(const std::string& gain)
{
    std::vector<Action*> steps;
    for (int turns = 1; turns <= kRolls; ++turns) {
        steps.push_back(wait(0.04f));
        steps.push_back(call([this, digits = rolled(gain, turns)] { change_->setString(format("(+%s)", digits)); }));
    }
    change_->runAction(sequence(std::move(steps)));
}
