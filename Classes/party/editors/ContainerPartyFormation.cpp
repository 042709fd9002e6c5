/*
 * Shows a mode's battle lineup in hero slots, along with its total power and equipped formation
 * group. A reload fills the slots from the lineup, then updates the stage party's notice, the
 * group and the total. Slots that change later ask for a recount, which runs as one action for
 * several requests. Whoever set the update callback hears of each new total. Removing a hero is
 * refused when that would leave no fighter.
 */
#include "party/editors/ContainerPartyFormation.h"

#include "engine/action/Actions.h"
#include "party/FormationStatManager.h"
#include "party/editors/HeroPortraitSlot.h"
#include "party/editors/PopupHeroList.h"
#include "party/groups/FormationStatSlots.h"

#include <algorithm>

using namespace engine;

namespace {

// Marks the waiting recount: while an action with this tag exists, further requests are dropped.
constexpr int kRecountTag = 1;

}  // namespace

bool ContainerPartyFormation::init(Kind kind)
{
    kind_ = kind;
    loadLayout("res/dev/csb/menu/party/container_party_formation.csb", this);
    const bool isWide = kind_ == Kind::PartyScreen;
    // One layout file holds both arrangements; the unused one is hidden, and the slots go into the
    // other.
    showPart("container_stage_slots", isWide);
    showPart("container_dungeon_slots", !isWide);
    ui::Parts places = partsOf(isWide ? "container_stage_slots" : "container_dungeon_slots");

    // A passive or an artifact changes all four in turn; the total is calculated once, afterwards.
    const auto recount = [this](int) {
        if (!hasAction(kRecountTag)) runAction(call([this] { updateUI(); }), kRecountTag);
    };
    for (const int cell : placesOf(FormationType::Battle)) {
        auto* slot = slots_[cell] = ui::add(places.part(format("slot_%02d", cell)), HeroPortraitSlot::create());
        slot->setName(format("btn_position_%d", cell));
        slot->setTag(cell);
        slot->showElementTypeUI();
        slot->setUpdateCallback(recount);
        ui::onTap(slot, [this, cell] { touchPlace(cell); });
    }
    // Only this kind has the notice. Elsewhere stageParty_ stays null, and the code that uses it
    // checks for that.
    if (kind_ == Kind::DungeonScreen)
        stageParty_ = ui::addText(
            this, text("ui_dungeon_stage_party"),
            {.size = 22, .area = {250, 90}, .align = AlignX::Center, .alignY = AlignY::Center, .order = 1, .name = "lbl_stage_party"});
    createFormationStatSlot();
    return true;
}

void ContainerPartyFormation::createFormationStatSlot()
{
    // Frame and group are the same node unless the party screen puts a picture around the group
    // below. Hiding groupFrame_ therefore hides everything in each kind.
    groupFrame_ = group_ = PartyFormationStatGroupSlot::create();
    group_->setName("btn_equipped_group");
    if (kind_ != Kind::PartyScreen) {
        group_->setScale(0.5f);
        ui::add(this, group_, ui::at(kind_ == Kind::DungeonPopup ? Vec2{-122, -114} : Vec2{-108, -112}));
        return;
    }
    groupFrame_ = ui::addPicture(this, "res/dev/ui/menu/party/img/img_duiwu_buzheng_xinxikuang_02.png", {.at = ui::at({-236, -128})});
    groupLevel_ = ui::addText(groupFrame_, "", {.size = 20, .at = ui::at(UIPoint::Right, {-15, 0})});
    group_->setScale(0.75f);
    ui::add(groupFrame_, group_, ui::at(UIPoint::OnLeft, {0, 8}));
    // The callback is read at the tap, so it may be set after init.
    ui::onTap(group_, [this] { groupTouched_(); });
}

void ContainerPartyFormation::reloadSlots()
{
    const auto lineup = getFormatinoMap();
    for (const auto& [cell, heroId] : lineup) setFormationSlot(cell, heroId);
    // Must come before updateUI, which reports the total: getEnteringPower goes by the notice's
    // visibility, and a listener may ask for it right then.
    if (stageParty_) showStageParty(std::ranges::all_of(lineup, [](const auto& place) { return place.second == 0; }));
    updateFormationStatSlot();
    updateUI();
}

/// Fades the places, because empty ones would look as if the player had to fill them.
void ContainerPartyFormation::showStageParty(bool enters)
{
    constexpr int kFaint = 60;
    stageParty_->setVisible(enters);
    for (const auto& [cell, slot] : slots_) {
        // Passes the fading on to the slot's children.
        slot->setCascadeOpacity(true);
        slot->setOpacity(enters ? kFaint : 255);
    }
}

FloatsInteger ContainerPartyFormation::getEnteringPower() const
{
    const bool stagePartyEnters = stageParty_ && stageParty_->isVisible();
    return stagePartyEnters ? FormationController::getInstance()->getTotalHeroBP(ModeType::Stage) : totalPower_;
}

void ContainerPartyFormation::setFormationSlot(int cell, int heroId)
{
    // Cells without a slot are ignored.
    if (const auto slot = slots_.find(cell); slot != slots_.end()) slot->second->setData(heroId, cell);
}

void ContainerPartyFormation::showSelection(int place)
{
    for (const auto& [cell, slot] : slots_) slot->setSelectedHero(place);
}

void ContainerPartyFormation::updateUI()
{
    totalPower_ = FormationController::getInstance()->getTotalHeroBP(getModeType());
    totalled_();
}

void ContainerPartyFormation::updateFormationStatSlot()
{
    const auto* equipped = FormationStatManager::getInstance()->getEquipFormationGroupData(getModeType());
    groupFrame_->setVisible(equipped != nullptr);
    if (!equipped) return;
    group_->setData(equipped);
    // Only the party screen has a level text.
    if (groupLevel_) groupLevel_->setString(text("data_0001", equipped->BuildUp));
}

bool ContainerPartyFormation::isOnlyFighter(int heroId) const
{
    const auto lineup = getFormatinoMap();
    const auto count = [&](int id) { return std::ranges::count(lineup, id, &FormationController::Lineup::value_type::second); };
    // True if this hero and empty places fill the whole lineup. With one hero and three empty
    // places, 1 + 3 = 4; a second hero makes it 1 + 2, and the test fails. Without the check for a
    // count above 0, a hero outside an empty lineup would pass as 0 + 4.
    return heroId != 0 && count(heroId) > 0 && count(heroId) + count(0) == std::ssize(lineup);
}

std::optional<int> ContainerPartyFormation::resolvePick(int heroId) const
{
    // Picking the hero who already stands there means removal, given as 0. No value means that the
    // removal was refused and nothing should change.
    if (heroId != getSelectedHeroId()) return heroId;
    if (!isOnlyFighter(heroId)) return 0;
    PopupHeroList::tell(text("ui_0024_04"));
    return {};
}

void ContainerPartyFormation::changeFormation(int heroId, Done done)
{
    // After a refusal done is not called.
    if (isOnlyFighter(heroId)) return PopupHeroList::tell(text("ui_0024_04"));
    takeOff(heroId);
    done();
}
