/*
 * Shows the health of both sides of a league fight, one bar for each, summed over the characters
 * of that side. PvPBattleScore builds the bars and passes each character's health bar on to the
 * right one, which makes itself its delegate. A report of changed health then leads to
 * updateScoreBar(), which adds everything up again. The bars must exist before characters
 * register, because a registration without a bar is dropped.
 */
#include "league/fight/PvPBattleScore.h"

#include "battle/characters/CharHpBarObject.h"
#include "engine/ui/LoadingBar.h"
#include "foundation/FindComponent.h"
#include "league/core/PvPController.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

const ComponentClass<PvPBattleScore> componentClass("PvPBattleScore");

constexpr Size kFrame{284, 34};

template <class T>
T* addToPanel(T* node, std::string_view name, const ui::Place& place)
{
    node->setName(name);
    UIController::getInstance()->addMenuUI(node, UIOrder::BattlePanel);
    ui::place(node, place);
    return node;
}

}  // namespace

bool UIPvPHPBar::init(IdentityType side, std::string_view userName)
{
    const bool isPlayers = side == IdentityType::Hero;
    setContentSize(kFrame);
    frame_ =
        ui::addPicture(this, "res/dev/ui/common/base/img/img_bg_bar_battle.png", {.size = kFrame, .border = 14, .name = "UIBackground"});
    gauge_ = ui::add(frame_, LoadingBar::create(isPlayers ? "res/dev/ui/menu/pvp/img/img_bar_score_ally.png"
                                                          : "res/dev/ui/menu/pvp/img/img_bar_score_enemy.png"));
    gauge_->setName("UIForeground");
    gauge_->setFromRight(isPlayers);
    finishLine_ = ui::addPicture(gauge_, "res/dev/ui/common/base/img/img_bg_bar_battle_finishline.png", {.name = "UIFinishline"});
    // The player's name starts at the left edge of the frame, the opponent's ends at the right
    // edge.
    userName_ = ui::addText(
        frame_, userName, {.size = 30, .at = ui::at({isPlayers ? 0 : kFrame.width, -4}, {isPlayers ? 0.f : 1.f, 1}), .name = "UIUserName"});
    ui::fitLine(userName_, kFrame.width);
    showPercent(100);
    return true;
}

void UIPvPHPBar::addHpBar(CharHpBarObject* bar)
{
    bar->addScoreDelegate(this);
    // Held weakly, as a character may go before this bar does; updateScoreBar() passes over those
    // that are gone.
    hpBars_.emplace_back(bar);
}

// Which bar reported doesn't matter, since the sums are made anew. Two characters with 300 and 100
// left of 400 each give 400 of 800, so 50 percent.
void UIPvPHPBar::updateScoreBar(CharHpBarObject*)
{
    FloatsInteger full, left;
    for (const auto& bar : hpBars_) {
        if (!bar) continue;
        full += bar->getBaseHp();
        left += bar->getHp();
    }
    showPercent((left / full * 100).toInt());
}

// The registered health bars stay, so the next report fills the gauge again.
void UIPvPHPBar::reset()
{
    userName_->setString("");
    showPercent(0);
}

void UIPvPHPBar::showPercent(int percent)
{
    gauge_->setPercent(float(percent));
    const float share = gauge_->getPercent() / 100;
    // The line marks the moving end of the gauge. At 30 percent it stands at 0.7 of the width if
    // the gauge fills from the right, otherwise at 0.3.
    finishLine_->setPositionX(gauge_->getContentSize().width * (gauge_->isFromRight() ? 1 - share : share));
    finishLine_->setVisible(percent > 0 && percent < 100);
}

void PvPBattleScore::onAdd()
{
    UIComponentBase::onAdd();
    createUI();
    complete();
}

void PvPBattleScore::createUI()
{
    const auto* user = PvPController::getInstance()->getUserData();
    // Without user data there are no bars, which is why addScoreDelegate() checks for null.
    if (!user) return;
    const std::string opponent = user->oppData ? user->oppData->Nickname : "";
    playerBar_ = addToPanel(make<UIPvPHPBar>(IdentityType::Hero, user->Nickname), "UIPlayerScore", ui::atShare(Vec2{0.05f, 0.9f}, {0, 1}));
    enemyBar_ = addToPanel(make<UIPvPHPBar>(IdentityType::Mob, opponent), "UIEnemyScore", ui::atShare(Vec2{0.95f, 0.9f}, {1, 1}));
    addToPanel(Sprite::create("res/dev/ui/menu/pvp/img/icon_versus_02.png"), "UIIconVS", ui::atShare(Vec2{0.5f, 0.885f}));
}

void PvPBattleScore::addScoreDelegate(IdentityType side, CharHpBarObject* hpBar)
{
    if (UIPvPHPBar* bar = side == IdentityType::Hero ? playerBar_ : enemyBar_) bar->addHpBar(hpBar);
}
