/*
 * Shows the formation groups as a strip of cards that scrolls sideways, and lets the player equip
 * one for the stage. The tab builds the strip and gives it the equipped group; the strip makes one
 * card for each group in the manager's list and acts as their delegate. Cards hold pointers to the
 * groups and copy no values, so a change is shown by reloading them. A change reported through the
 * delegate therefore reloads the whole strip, then the top panel. A new card has no texts or
 * button state until its first reloadUI.
 */
#include "party/groups/RenewBMPartyFormationStat.h"

#include "engine/ui/ScrollView.h"
#include "items/screens/PriceButton.h"
#include "party/FormationStatManager.h"
#include "party/PartyWidgets.h"
#include "party/groups/PopupFormationStatDetail.h"
#include "party/screen/BMPartyTop.h"
#include "ui/popups/PopupCreator.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr Size kBox{666, 440};
constexpr float kCardGap = 20;
constexpr float kFirstValueY = 228;
constexpr float kValuePitch = 56;

// Asked anew on each call, so a reload right after equipping already sees the new group.
const FormationStatManager::Group* equippedGroup()
{
    return FormationStatManager::getInstance()->getEquipFormationGroupData(ModeType::Stage);
}

}  // namespace

// ---- A card

bool SlotPartyFormationStat::init(const Group* group, UpdateUIDelegate* owner)
{
    if (!Layout::init()) return false;
    group_ = group;
    owner_ = owner;
    setContentSize(kSize);
    setName(format("card_group_%d", group_->Id));
    ui::addPicture(this, "res/dev/ui/menu/basic/img/img_bg_menu_box_21.png", {.size = kSize, .border = 30});

    badge_ = ui::add(this, PartyFormationStatGroupSlot::create(), ui::at(UIPoint::TopCenter, {0, -15}));
    level_ = ui::addText(this, "", {.color = ui::kCream, .at = ui::at(UIPoint::TopCenter, {0, -114})});
    detailsMark_ = ui::addPicture(this, "res/dev/ui/common/icon/img/icon_detail_01.png",
                                  {.scale = 0.65f, .at = ui::at(UIPoint::TopRight, {-12, -12}), .name = "spDetail"});

    for (const auto* stat : group_->Stats) {
        // The height follows the line's FormationType, not its position in Stats: type 1 is
        // centred at 228, type 2 at 172, type 3 at 116.
        const Vec2 middle{kSize.width / 2, kFirstValueY - kValuePitch * float(stat->FormationType - 1)};
        auto* value = values_.emplace_back(ui::add(this, PartyFormationStatValueSlot::create(), ui::at(middle)));
        value->setBuildupRateVisible(false);
        ui::addText(value, PartyFormationStatSlot::nameOfLine(stat->FormationType),
                    {.size = 18, .color = ui::kCream, .at = ui::at(UIPoint::BottomRight, {-12, -3})});
    }

    // The tappable face covers only the upper 80 percent of the card, about 323 of 404, so the
    // strip of 81 below it is left to the button.
    auto* face = ui::addBox(this, {kSize.width, kSize.height * 0.8f}, {.at = UIPoint::TopCenter, .name = "btn_group_details"});
    ui::onTap(face, [this] { showPopup(); }, {.inList = true});
    // Touches also reach the strip below, so a drag that starts on a card can still scroll it.
    face->setSwallowTouches(false);

    button_ = ui::addButton(this, {.tap = {.inList = true}, .at = ui::at(UIPoint::BottomCenter, {0, 15}), .name = "btn_group_action"},
                            [this] { group_->Bought ? equip() : showPopup(); });
    button_->setSwallowTouches(false);
    return true;
}

void SlotPartyFormationStat::reloadUI(const Group* equipped)
{
    badge_->setData(group_);
    // Groups are compared by address, so the argument must point to the manager's own object. Null
    // means no card is marked.
    badge_->setEquipTextVisible(group_ == equipped);
    level_->setString(group_->Bought ? text("data_0001", group_->BuildUp) : text("data_party_at_level", group_->BuildMaximum));
    detailsMark_->setVisible(group_->Bought);
    // Values and Stats are paired by index, which relies on Stats keeping the size and order it
    // had in init.
    for (std::size_t i = 0; i < values_.size(); ++i) {
        values_[i]->setData(*group_->Stats[i]);
        values_[i]->setTouchEnabled(false);
    }
    setButton(group_ == equipped);
}

// The lock wins over everything else: a locked group gets the yellow button, the lock icon, no
// caption and the lock's message, even if it is bought or equipped. Otherwise green means bought
// and yellow means still to be bought, and the equipped group gets its own message as the
// obstacle.
void SlotPartyFormationStat::setButton(bool isEquipped)
{
    const bool isLocked = group_->isLocked();
    button_->initButtonTexture((group_->Bought && !isLocked ? ButtonLook::Green : ButtonLook::Yellow) + ButtonLook::Small);
    button_->setSpriteFrame("res/dev/ui/common/icon/img/icon_locked_01.png");
    button_->setScale(Custom::UI::ICON, 0.7f);
    button_->setVisible(Custom::UI::ICON, isLocked);
    button_->setString(isLocked ? "" : text(group_->Bought ? "ui_0013_11" : "ui_0024_66"));
    PriceButton::setObstacle(button_, isLocked ? text("ui_0024_56") : isEquipped ? text("ui_0024_62") : "");
}

// The card does not redraw itself. The card equipped before has to change as well, so the owner is
// told and reloads them all.
void SlotPartyFormationStat::equip()
{
    FormationStatManager::getInstance()->equipFormationGroup(ModeType::Stage, group_->Id, [this](const Group*) {
        if (owner_) owner_->updateUI(UpType::Select, group_);
    });
}

void SlotPartyFormationStat::showPopup()
{
    // The popup gets the strip as its delegate, so changes made there come back through updateUI.
    // The cast gives null for a popup of another kind, which then gets no delegate.
    if (auto* popup = dynamic_cast<ReportingPopup*>(PopupCreator::createPopup("PopupFormationStatDetail", group_)))
        popup->setUpdateUIDelegate(owner_.get());
}

// ---- The strip

bool ContainerPartyFormationStat::init()
{
    if (!Layout::init()) return false;
    setContentSize(kBox);
    ui::addPicture(this, "res/dev/ui/menu/basic/img/img_bg_menu_box_17.png", {.size = kBox, .border = 30});
    strip_ = ui::addScroll(this, {kBox.width - 32, SlotPartyFormationStat::kSize.height}, {.sideways = true});

    const auto groups = FormationStatManager::getInstance()->getGroupList();
    const ui::Grid row{int(groups.size()), SlotPartyFormationStat::kSize, {kCardGap, 0}};
    ui::setGrid(strip_, row, row.columns);
    // The size is read before push_back adds the card, so it is the new card's own index: 0 for
    // the first, 1 for the second.
    for (const Group* group : groups)
        cards_.push_back(ui::add(strip_, make<SlotPartyFormationStat>(group, this), ui::gridPlace(row, int(cards_.size()))));
    return true;
}

void ContainerPartyFormationStat::setData(const Group* equipped)
{
    for (auto* card : cards_) card->reloadUI(equipped);
    // If no group is equipped, the search ends at end() and centerOn gets null instead of a card.
    const auto shown = std::ranges::find(cards_, equipped, &SlotPartyFormationStat::getGroup);
    ui::centerOn(strip_, shown == cards_.end() ? nullptr : *shown);
    setVisible(FormationStatManager::getInstance()->enabledFormationStat());
}

// Any change may unlock the next card or change the level in the top panel.
void ContainerPartyFormationStat::updateUI(UpType, const Payload&)
{
    // The payload is ignored, because the group that changed need not be the equipped one. Unlike
    // setData, this does not scroll, so the strip stays where the player left it.
    for (auto* card : cards_) card->reloadUI(equippedGroup());
    if (auto* top = BMPartyTop::find()) top->updateFormationStat();
}

// ---- The tab

void RenewBMPartyFormationStat::onEnter()
{
    loadCsb();
    ui::add(getArea(), ContainerPartyFormationStat::create(), ui::at(UIPoint::TopCenter, {0, -40}))->setData(equippedGroup());
    ui::addButton(getArea(),
                  {.caption = text("ui_party_summary"), .fontSize = 22, .size = {240, 60}, .at = ui::at({360, 96}), .name = "btn_summary"},
                  [this] { party::showSummary(getArea(), party::Summary::Formations); });
}
