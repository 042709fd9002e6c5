/*
 * Runs the league party screen, where the player fills the attack and defence parties from a hero
 * list. Two editors, for fighters and supporters, share one selection: selectEditor() makes one of
 * them current and points the hero list at its place. A hero reported to updateHeroUI() is put
 * into that place or taken out of it, which changes the controller's local party.
 * saveFormationData() sends it to the server, as happens before switching between attack and
 * defence.
 */
#include "league/screens/party/PvPMenuParty.h"

#include "hero/screens/HeroViews.h"
#include "league/screens/party/ContainerPvPFormation.h"
#include "league/screens/party/PvPMenuHeroList.h"
#include "party/FormationStatManager.h"
#include "party/PartyWidgets.h"
#include "party/editors/DungeonFormationPanels.h"
#include "ui/SimpleNotification.h"

using namespace engine;
using league::controller;

namespace {

constexpr Size kPartyArea{626, 480};
constexpr Size kListArea{626, 430};
constexpr float kButtonsY = 30;

}  // namespace

void PvPMenuParty::createUI()
{
    createFrame(966);
    auto* area = ui::addBox(background_, kPartyArea, {.at = ui::at(UIPoint::TopCenter, {0, -22})});
    // Editing starts on the fighters. editor_ has to be set before reloadUI(), which selects it
    // again.
    editor_ = board_ = ui::add(area, make<ContainerPvPPartyFormation>(), ui::at({kPartyArea.width / 2, 310}));
    supporters_ = ui::add(area, make<ContainerPvPPartySupport>(), ui::at({kPartyArea.width / 2, kButtonsY}));
    // A tap in either editor makes that editor the current one, which also clears the selection in
    // the other.
    for (auto* editor : {board_, supporters_}) editor->onSelect([this, editor] { selectEditor(editor); });
    createPartyTypeButton(area, PartyType::Attack);
    createPartyTypeButton(area, PartyType::Defense);
    groups_ = ui::add(area, ContainerDungeonFormationStat::create(ModeType::BattleLeague, int(party_), this),
                      ui::at(UIPoint::BottomCenter, {0, 82}));
    equippedGroup_ = ui::add(area, PartyFormationStatGroupSlot::create(), ui::at({50, kPartyArea.height - 50}));
    equippedGroup_->setScale(0.7f);
    power_ = ui::add(area, make<party::PowerLabel>(24), ui::at(UIPoint::TopRight, {-16, -16}));

    auto* listBox = ui::addPicture(background_, "res/dev/ui/menu/basic/img/img_bg_menu_box_17.png",
                                   {.size = kListArea, .border = 20, .at = ui::at(UIPoint::BottomCenter, {0, 22})});
    heroes_ = ui::add(listBox, make<PvPMenuHeroList>(kListArea - Size{20, 16}, this));
}

void PvPMenuParty::createPartyTypeButton(Node* area, PartyType party)
{
    const bool attacks = party == PartyType::Attack;
    const auto turnTo = [this, party] {
        if (party == party_) return;
        // The party being left must be saved while party_ still names it, because
        // saveFormationData() reads party_. The switch therefore waits in the callback, and the
        // screen keeps showing the old party until then.
        saveFormationData([this, party] {
            party_ = party;
            reloadUI();
        });
    };
    partyButtons_[party] =
        ui::addButton(area,
                      {.look = ButtonLook::Gray + ButtonLook::Small,
                       .icon = attacks ? "res/dev/ui/menu/pvp/img/icon_squad_attack.png" : "res/dev/ui/menu/pvp/img/icon_squad_defense.png",
                       .caption = text(attacks ? "ui_league_attack" : "ui_league_defense"),
                       .sort = CustomButton::SortUI::MIDDLE,
                       .at = attacks ? UIPoint::BottomLeft : UIPoint::BottomRight,
                       .name = attacks ? "btn_attack" : "btn_defense"},
                      turnTo);
}

void PvPMenuParty::reloadUI()
{
    // Both editors must turn to the new party before selectEditor() redraws them and reads the
    // selected place.
    board_->setData(party_);
    supporters_->setData(party_);
    for (const auto& [party, button] : partyButtons_) {
        button->initButtonTexture((party == party_ ? ButtonLook::Yellow : ButtonLook::Gray) + ButtonLook::Small);
        button->setFontSize(20);
    }
    // Keeps the player in the same half when the party changes, so someone choosing attack
    // supporters goes on to the defence supporters.
    selectEditor(editor_);
    updateFormationStat();
    updatePower();
}

void PvPMenuParty::selectEditor(ContainerPvPFormation* editor)
{
    editor_ = editor;
    // Exactly one editor stays selected; the other forgets its place and redraws without a
    // highlight.
    for (auto* each : {board_, supporters_}) each->selectedFormation(each == editor);
    heroes_->setData(editor->getKind(), party_, editor->getPositionID());
}

void PvPMenuParty::updateFormationStat()
{
    const auto* equipped = FormationStatManager::getInstance()->getEquipFormationGroupData(ModeType::BattleLeague, int(party_));
    groups_->setParty(ModeType::BattleLeague, int(party_));
    equippedGroup_->setData(equipped);
    // With no group equipped the slot is hidden.
    equippedGroup_->setVisible(equipped != nullptr);
}

void PvPMenuParty::updateHeroUI(int heroId)
{
    std::vector<int> fighters;
    for (const auto& [position, standing] : board_->getLineup()) {
        if (standing != 0) fighters.push_back(standing);
    }
    // The party must keep at least one fighter. The sole fighter can't be removed, made a
    // supporter or even moved to another place, but a different hero may still replace it.
    if (fighters == std::vector{heroId}) return SimpleNotification::showNoti(text("ui_0024_04"));

    // Has to be read before the lineup changes below. Choosing the hero who already holds the
    // selected place means taking that hero out.
    const bool leaves = heroId == editor_->getHeroID();
    if (leaves && editor_ == supporters_) SimpleNotification::showNoti(text("ui_0024_47"), {.sound = ui::Sound::None});
    (editor_ == board_ ? supporters_ : board_)->takeOff(heroId);
    // changeFormation() clears the hero only from its own half, so the other half is cleared just
    // before. If hero 101 is a supporter and is chosen for battle place 4, the support slot is
    // freed and 101 then goes to 4.
    editor_->changeFormation(editor_->getPositionID(), leaves ? 0 : heroId);
    // The selected place is unchanged, so setData() would return early; the cards are refreshed
    // directly.
    heroes_->changeHeroSlot();
    updatePower();
}

void PvPMenuParty::updatePower()
{
    FloatsInteger power;
    // Only fighters add to the power shown. Supporters don't, and places where no hero is found
    // are skipped.
    for (const auto& [position, heroId] : board_->getLineup()) {
        if (const auto* hero = heroes::find(heroId)) power += hero->BattlePower;
    }
    power_->setPower(power);
}

void PvPMenuParty::saveFormationData(Callback<void()> done)
{
    // An already saved party makes no request, and done runs at once, before this method returns.
    if (controller().isFormationSaved(party_)) return done();
    controller().saveServerFormationList(party_, ifAlive(this, [this, done](league::Record*) {
                                             // The answer may arrive after the player has left, so
                                             // done is dropped unless the screen is still on the
                                             // scene.
                                             if (isOnScene()) done();
                                         }));
}
