/*
 * Lays out the two sides of a league match-up and fills them from a Record. init() builds the
 * widgets once. setData() then rewrites the texts and rebuilds both rows of heroes, keeping the
 * record pointer for the calls that follow. The background runs a small chain of its own:
 * playPvPVSAnimation() starts a one-shot animation, and its completion handler goes on to a
 * looping idle or runs the callback given to onStartBattle(). showOutcome() changes only the
 * losing side, so it needs setData() to have run first.
 */
#include "league/screens/main/PvPMainPartyInfo.h"

#include "battle/characters/AnimComponent.h"
#include "foundation/FindComponent.h"
#include "hero/screens/HeroViews.h"
#include "items/data/KorvoItemController.h"
#include "net/V2HttpSession.h"
#include "party/PartyWidgets.h"
#include "ui/widgets/UIAnimPanel.h"

using namespace engine;
using namespace league;

namespace {

constexpr float kHeroScale = 0.52f;
constexpr float kLeft = 40, kRight = 680, kColumn = 200;
constexpr std::string_view kFigureLabels[] = {"ui_0081_11", "ui_0081_12", "ui_0081_13", "ui_0081_14"};

// Where a hero's feet go, by position id, relative to the origin of that side's node. The
// opponent's side uses the same table through its mirrored node.
const std::map<int, Vec2> kFeet = {{2, {95, -6}}, {4, {22, 30}}, {6, {-22, -30}}, {8, {-95, 6}}};

}  // namespace

bool PvPMainPartyInfo::init()
{
    if (!Layout::init()) return false;
    setContentSize(kSize);
    versus_ = ui::add(this, UIAnimPanel::create());
    versus_->loadAnimation("res/local/spine/ui/bg_pvp_vs/");
    // These idles are played directly on the panel and leave lastAnimation_ alone. A second
    // request for "create_matched" is therefore still seen as a repeat while "idle_matched" loops.
    versus_->animCompleteCallback([this](const std::string& ended, const Playback&) {
        if (ended == "create_notmatched") versus_->playAnimation("idle_notmatched", true);
        if (ended == "create_matched") versus_->playAnimation("idle_matched", true);
        if (ended == "start_battle") startBattle_();
    });
    ownHeroes_ = ui::add(this, Node::create(), ui::at({178, 206}));
    opponentHeroes_ = ui::add(this, Node::create(), ui::at({548, 66}));
    // Mirrors the side about its own origin, so an opponent at offset 95 stands at x 548 - 95 =
    // 453, facing the player's heroes.
    opponentHeroes_->setScaleX(-1);

    season_ = addLine(this, "", 28, 240, ui::at({kLeft, kSize.height}, {0, 0}), AlignX::Left, ui::kGold);
    addLine(this, GameServer::V2HttpSession::getInstance()->getNickname(), 28, kColumn, ui::at({kLeft, 151}, {0, 0.5f}), AlignX::Left,
            ui::kGold);
    power_ = ui::add(this, make<party::PowerLabel>(22), ui::at({kLeft, 122}, {0, 0.5f}));
    for (const auto label : kFigureLabels) {
        // The number of figures made so far serves as the row index, giving y 97, 74, 51 and 28.
        const float y = 97 - 23 * float(figures_.size());
        addLine(this, text(label), 20, kColumn / 2, ui::at({kLeft, y}, {0, 0.5f}), AlignX::Left, ui::kCream);
        figures_.push_back(addLine(this, "", 20, kColumn / 2, ui::at({kLeft + kColumn, y}, {1, 0.5f}), AlignX::Right));
    }
    opponentName_ = addLine(this, "", 28, kColumn, ui::at({kRight, 300}, {1, 0.5f}), AlignX::Right, ui::kGold);
    opponentRank_ = addLine(this, "", 22, kColumn, ui::at({kRight, 264}, {1, 0.5f}), AlignX::Right);
    opponentPower_ = ui::add(this, make<party::PowerLabel>(22), ui::at({kRight, 232}, {1, 0.5f}));
    streak_ = addWinStreak(this, ui::at(UIPoint::OnBottom, {0, 6}));
    return true;
}

void PvPMainPartyInfo::setData(const Record* record)
{
    record_ = record;
    const auto* opponent = record ? record->oppData : nullptr;
    if (record) season_->setString(text("data_0093", record->RepeatNo));
    opponentName_->setString(opponent ? opponent->Nickname : "");
    opponentRank_->setString(opponent ? text("data_0080_01", opponent->UserRank) : "");
    power_->setPower(record ? record->partyCombatRating : 0);
    opponentPower_->setPower(opponent ? opponent->partyCombatRating : 0);
    setOwnerInfo();
    showWinStreak(streak_, record);
    setPartyHeroAnim(true);
    setPartyHeroAnim(false);
}

void PvPMainPartyInfo::setOwnerInfo()
{
    const int wins = record_ ? record_->WinCount : 0, losses = record_ ? record_->LoseCount : 0;
    // A double keeps the division below from truncating: 3 wins and 1 loss give 75. With no fights
    // the rate is shown as 0 instead of dividing by zero.
    const double fights = double(wins) + losses;
    figures_[0]->setString(record_ ? text("data_0080_01", record_->UserRank) : text("ui_0081_20"));
    figures_[1]->setString(text("data_0093_03", wins));
    figures_[2]->setString(text("data_0093_03", losses));
    figures_[3]->setString(text("data_0093_04", fights > 0 ? 100 * (wins / fights) : 0.0));
}

void PvPMainPartyInfo::setPartyHeroAnim(bool ofUser, bool cheers)
{
    Node* side = ofUser ? ownHeroes_ : opponentHeroes_;
    side->removeAll();
    for (const auto& entry : PvPController::getPartyList(ofUser, ofUser ? PartyType::Attack : PartyType::Defense, record_)) {
        const auto* hero = heroes::find(entry.HeroId);
        const auto feet = kFeet.find(entry.PositionId);
        // Entries with an unknown hero or a position outside kFeet get no figure.
        if (!hero || feet == kFeet.end()) continue;
        // The negated height is the drawing order, so lower figures cover higher ones: position 6
        // at y -30 gets 30, position 4 at y 30 gets -30.
        auto* holder = ui::add(side, Node::create(), ui::at(feet->second), -int(feet->second.y));
        heroes::showFigure(holder, *hero, KorvoItemController::getInstance()->getSkinData(entry.HeroId, entry.SkinNo), kHeroScale);
        if (cheers) FindComponent::find<AnimComponent>(holder, "AnimComponent")->playAnimation("home", true);
    }
}

// Rebuilds the losers without the "home" animation. The winners keep the one that setData()
// started.
void PvPMainPartyInfo::showOutcome(bool won) { setPartyHeroAnim(!won, false); }

void PvPMainPartyInfo::playPvPVSAnimation(std::string_view name)
{
    // The name is stored even as it is compared, so asking again for the same animation does not
    // restart it.
    if (std::exchange(lastAnimation_, name) != name) versus_->playAnimation(name, false);
}

void PvPMainPartyInfo::setResultContainerVisible(bool visible)
{
    season_->setVisible(visible);
    showWinStreak(streak_, visible ? record_ : nullptr);
}
