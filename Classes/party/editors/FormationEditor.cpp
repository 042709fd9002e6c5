/*
 * Turns touches and picks into saved lineups for one half of a mode's party. A touch selects a
 * place or opens a chooser; a pick arrives in updateHeroUI, is judged by resolvePick and goes to
 * the owner, and updateFormationData writes the hero into the selected place. Lineups are read
 * from FormationController at each use, and the slots are redrawn from save's callback.
 */
#include "party/editors/FormationEditor.h"

#include "items/data/Items.h"
#include "modes/dungeon_screens/PopupDungeonParty.h"
#include "party/editors/PopupHeroList.h"

using namespace engine;
using Lineup = FormationController::Lineup;

namespace {

bool eraseHero(Lineup& lineup, int heroId)
{
    // 0 stands for an empty place, so it never counts as a hero to erase.
    return heroId != 0 && std::erase_if(lineup, [&](const auto& place) { return place.second == heroId; }) > 0;
}

}  // namespace

void FormationEditor::setData(ModeType mode)
{
    mode_ = mode;
    reloadSlots();
}

Lineup FormationEditor::getFormatinoMap() const { return FormationController::getInstance()->getLineup(mode_, type_); }
// Indexes a temporary copy: a place that is missing yields 0 and leaves the stored lineup alone.
int FormationEditor::getSelectedHeroId() const { return getFormatinoMap()[selected_]; }

void FormationEditor::select(int place)
{
    selected_ = place;
    showSelection(place);
}

// Only the party screen uses the picker. Other modes edit the party in a popup that has its own list of heroes.
void FormationEditor::touchPlace(int place)
{
    if (place == selected_) return;
    const ValueMap touched = {{"ModeType", int(mode_)},
                              {"ItemCategory", int(ItemCategory::Hero)},
                              {"HeroFormationType", int(type_)},
                              {"PositionId", place},
                              {"Id", getFormatinoMap()[place]}};
    if (auto* popup = PopupDungeonParty::find()) return popup->setData(&touched);

    const bool hasPicker = mode_ == ModeType::Stage;
    PopupInterface* popup = hasPicker ? static_cast<PopupInterface*>(PopupHeroList::open(touched, this)) : PopupDungeonParty::open(touched);
    if (!popup) return;
    if (hasPicker) select(place);
    popup->onExitEvent(ifAlive(this, [this] {
        select(0);
        if (isOnScene()) reloadSlots();
    }));
}

void FormationEditor::updateHeroUI(int picked)
{
    const auto heroId = resolvePick(picked);
    if (heroId && owner_) owner_->udpateFormation(type_, *heroId);
}

void FormationEditor::updateFormationData(int heroId)
{
    Lineup lineup = getFormatinoMap();
    if (!lineup.contains(selected_)) return;
    const int former = lineup[selected_];
    // Erasing must come first. A hero moved from place 2 to 5 leaves 2; erased afterwards, he
    // would vanish from 5 as well.
    eraseHero(lineup, heroId);
    lineup[selected_] = heroId;
    save(lineup);

    PopupHeroList* picker = PopupHeroList::find();
    if (picker && heroId != 0) picker->closePopup();
    // Emptying a place keeps the picker open, so its list has to drop the former hero.
    if (picker && heroId == 0) picker->changeHeroSlot(former, 0);
}

bool FormationEditor::takeOff(int heroId)
{
    Lineup lineup = getFormatinoMap();
    if (!eraseHero(lineup, heroId)) return false;
    save(lineup);
    return true;
}

void FormationEditor::save(const Lineup& lineup)
{
    FormationController::getInstance()->saveFormation(mode_, type_, lineup, [this] { reloadSlots(); });
}
