/*
 * Edits one half of a league party, fighters or supporters, directly in the controller's local
 * lineup. The base class holds the selected place and does the changes, then redraws by passing
 * each place of the lineup to the subclass's showPlace(). Taps come back through touchPlace(),
 * which records the place and tells the owner. The owner is expected to answer with
 * selectedFormation(), since touchPlace() itself redraws nothing. init() must have made the slots
 * before any redraw, because showPlace() looks them up with at().
 */
#include "league/screens/party/ContainerPvPFormation.h"

#include "hero/screens/HeroViews.h"
#include "party/PartyWidgets.h"
#include "party/editors/HeroPortraitSlot.h"
#include "ui/SimpleNotification.h"
#include "ui/widgets/UIAnimPanel.h"

using namespace engine;

namespace {

constexpr std::pair<int, Vec2> kDiamond[] = {{4, {0, 72}}, {8, {-150, 0}}, {2, {150, 0}}, {6, {0, -72}}};  // drawn from back to front
constexpr Size kSupporter{60, 60};

}  // namespace

void ContainerPvPFormation::setData(PartyType party)
{
    party_ = party;
    // Later entries overwrite earlier ones, so the last occupied place in lineup order wins. If
    // all are empty, place_ stays 0 and getPositionID() falls back to the first place.
    if (place_ == 0 && kind_ == FormationType::Battle) {  // select the rearmost fighter
        for (const auto& [place, heroId] : getLineup()) {
            if (heroId != 0) place_ = place;
        }
    }
    reloadUI();
}

void ContainerPvPFormation::changeFormation(int place, int heroId)
{
    // Clearing the hero's old place first keeps it from standing twice. Moving a hero from 2 to 4
    // empties 2, then overwrites whoever stood in 4. With hero 0 this step merely rewrites places
    // that are already empty.
    empty(heroId);
    league::controller().saveLocalFormationList(kind_, party_, place, heroId);
    reloadUI();
}

void ContainerPvPFormation::takeOff(int heroId)
{
    empty(heroId);
    reloadUI();
}

void ContainerPvPFormation::empty(int heroId)
{
    // getLineup() returns by value, so the loop walks a copy while the controller's lineup is
    // being changed.
    for (const auto& [place, standing] : getLineup()) {
        if (standing == heroId) league::controller().saveLocalFormationList(kind_, party_, place, 0);
    }
}

void ContainerPvPFormation::selectedFormation(bool on)
{
    // Switching on turns the fallback of getPositionID() into a real selection, so an editor with
    // nothing chosen highlights its first place.
    place_ = on ? getPositionID() : 0;
    reloadUI();
}

void ContainerPvPFormation::touchPlace(int place)
{
    // The new place is stored before the callback runs, because the callback asks for it through
    // getPositionID(). Tapping the selected place again does nothing.
    if (std::exchange(place_, place) != place) selected_();
}

void ContainerPvPFormation::reloadUI()
{
    for (const auto& [place, heroId] : getLineup()) showPlace(place, heroId, place == place_);
}

// ---- Fighters

bool ContainerPvPPartyFormation::init()
{
    ui::addPicture(this, "res/dev/ui/menu/pvp/img/img_party_formation_01.png", {.at = ui::at({0, -32})});
    for (const auto& [position, middle] : kDiamond) {
        auto* slot = slots_[position] = ui::add(this, HeroPortraitSlot::create(), ui::at(middle));
        slot->setName(format("btn_position_%d", position));
        slot->setTag(position);
        ui::onTap(slot, [this, place = position] { touchPlace(place); });

        auto* arrow = ui::add(slot, UIAnimPanel::create(), ui::at(UIPoint::OnTop, {0, 26}), UIOrder::Topmost);
        arrow->setName("ArrowAnim");
        arrow->loadAnimation("res/local/spine/ui/icon_arrow_selected/");
        // The arrow loops from the start; showPlace() just shows or hides it.
        arrow->playAnimation("arrow_selected", true);
    }
    return true;
}

void ContainerPvPPartyFormation::showPlace(int place, int heroId, bool isSelected)
{
    HeroPortraitSlot* slot = slots_.at(place);
    slot->setData(heroId, place);
    slot->setSelectedHero(isSelected ? place : 0);
    if (heroId != 0) slot->setGray(Custom::UI::ANIMATION, !isSelected);
    slot->getChild("ArrowAnim")->setVisible(isSelected);
}

// ---- Supporters

bool ContainerPvPPartySupport::init()
{
    for (const int slot : placesOf(FormationType::Support)) {
        // Centres the row on this node: slots 1 to 4 land at -96, -32, 32 and 96.
        const Vec2 middle{(float(slot) - 2.5f) * (kSupporter.width + 4), 0};
        auto* tile = ui::addBox(this, kSupporter, {.at = ui::at(middle), .name = format("btn_supporter_%d", slot)});
        ui::onTap(tile, [this, slot] {
            // A locked slot can't be selected by tapping; the tap explains what opens it instead.
            if (party::isSupporterOpen(slot)) return touchPlace(slot);
            SimpleNotification::showNoti(party::whatOpensSupporter(slot));
        });
        slots_[slot] = tile;
    }
    return true;
}

void ContainerPvPPartySupport::showPlace(int slot, int heroId, bool isSelected)
{
    Node* tile = slots_.at(slot);
    const bool isLocked = !party::isSupporterOpen(slot);
    // The tile's pictures are rebuilt on each redraw so they don't pile up. The tap handler
    // belongs to the tile itself and stays.
    tile->removeAll();
    ui::setGray(ui::addPicture(tile, "res/dev/ui/menu/basic/img/img_slot_support.png", {.fit = kSupporter}), isLocked);
    // The lock takes precedence, so a hero stored in a locked slot is not shown.
    if (isLocked)
        ui::addPicture(tile, "res/dev/ui/common/icon/img/icon_locked_01.png", {.fit = {34, 34}, .name = "locked"});
    else if (const auto* hero = heroes::find(heroId))
        ui::addPicture(tile, hero->BasicData->Icon, {.fit = kSupporter - Size{8, 8}});
    if (isSelected) ui::addPicture(tile, "res/dev/ui/menu/basic/img/img_slot_equipment_01_active.png", {.fit = kSupporter + Size{8, 8}});
}
