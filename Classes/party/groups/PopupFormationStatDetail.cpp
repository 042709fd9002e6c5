/*
 * Shows one formation group in full and lets the player buy, raise or equip it. createUI makes the
 * widgets without data, setData stores the record and adds a column per stat, and reloadUI fills
 * everything from that record. The three actions go to FormationStatManager and change nothing
 * here until it calls back; on success the popup redraws itself first and then reports what
 * happened. group_ points to a shared record rather than a copy, so a redraw is enough to show a
 * new level.
 */
#include "party/groups/PopupFormationStatDetail.h"

#include "items/data/UserResourceManager.h"
#include "items/screens/PriceButton.h"
#include "party/FormationStatManager.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/FirstTouches.h"
#include "ui/widgets/PLoadingBar.h"

using namespace engine;
using DB::Struct::FormationStat::Line;

namespace {

const PopupClass<PopupFormationStatDetail> popupClass("PopupFormationStatDetail");

constexpr Size kBox{580, 744};
constexpr Size kStatsBox{522, 256};
constexpr float kLinePitch = 170;
constexpr ui::Sound kBuildSound{1209};
constexpr std::string_view kInset = "res/dev/ui/menu/basic/img/img_bg_menu_box_17.png";

}  // namespace

PopupFormationStatDetail::PopupFormationStatDetail()
    : ReportingPopup({.sheets = {"res/dev/ui/menu/sheet_menu_party.plist"}, .dimming = 0.9f, .box = kBox})
{
}

void PopupFormationStatDetail::createUI()
{
    reloadBasicPopupUI(text("ui_0024_43"));
    createCloseButton2();
    createInfo();
    statsBox_ = ui::addPicture(getBox(), kInset, {.size = kStatsBox, .border = 30, .at = ui::at(UIPoint::BottomCenter, {0, 130})});
    createButtons();
    // Anchored by its top edge just below the box, so longer text grows downwards, away from the
    // buttons.
    status_ = ui::addText(
        getBox(), "", {.size = 20, .area = {kBox.width - 40, 0}, .align = AlignX::Center, .at = ui::at({kBox.width / 2, -8}, {0.5f, 1})});
    ui::ignoreDoubleTap(getOrder());  // on the card's button, which stands where this popup has its price
}

void PopupFormationStatDetail::createInfo()
{
    badge_ = ui::add(getBox(), PartyFormationStatGroupSlot::create(), ui::at(UIPoint::TopCenter, {0, -100}));
    name_ = ui::addText(getBox(), "", {.size = 30, .color = ui::kGold, .at = ui::at(UIPoint::TopCenter, {0, -212})});

    levelBar_ = PLoadingBar::create();
    levelBar_->setLoadingBar("res/dev/ui/menu/basic/img/img_menu_bar_01_bg.png", "res/dev/ui/menu/basic/img/img_menu_bar_01.png",
                             "res/dev/ui/menu/basic/img/img_menu_bar_02.png");
    ui::add(getBox(), levelBar_, ui::at({kBox.width / 2, 422}));

    // A button only for its layout: it shows how much of the upgrade material the player has and
    // gets no handler.
    material_ = ui::addButton(getBox(), {.picture = "res/dev/ui/menu/basic/img/img_bg_textbox_01.png",
                                         .size = {160, 56},
                                         .sort = CustomButton::SortUI::LEFT_RIGHT,
                                         .tap = {.sound = ui::Sound::None},
                                         .at = ui::at(UIPoint::TopLeft, {30, -95})});

    auto* owned = ui::addPicture(getBox(), kInset, {.size = {160, 110}, .border = 30, .at = ui::at(UIPoint::TopRight, {-30, -95})});
    ui::addText(owned, text("ui_0024_57"),
                {.size = 20, .color = ui::kCream, .area = {144, 30}, .align = AlignX::Center, .at = ui::at(UIPoint::TopCenter, {0, -8})});
    ownedEffect_ = ui::add(owned, PartyFormationStatValueSlot::create(), ui::at(UIPoint::BottomCenter, {0, 14}));
}

void PopupFormationStatDetail::createButtons()
{
    // Made without caption, place or handler, because setActionButton supplies them anew for the
    // group's state at each reload.
    action_ = ui::addButton(
        getBox(), {.look = ButtonLook::Yellow + ButtonLook::Wide, .sort = CustomButton::SortUI::MIDDLE, .name = "btn_group_raise"});

    equip_ = ui::addButton(
        getBox(),
        {.look = ButtonLook::Green, .caption = text("ui_0013_11"), .size = {170, 76}, .at = ui::at({460, 76}), .name = "btn_group_equip"},
        [this] { equip(); });
}

void PopupFormationStatDetail::setData(const Payload& group)
{
    group_ = group.as<const Group>();
    // A payload of another type gives null here. Leaving at once matters, as the rest reads group_
    // unchecked.
    if (!group_) return closeNow();
    for (const auto* stat : group_->Stats) {
        // The sign of the difference puts lower line numbers on the right: one below Center stands
        // at 170, Center at 0, one above at -170.
        const float x = kLinePitch * float(Line::Center - stat->FormationType);
        // Added in the order of Stats, because reloadUI pairs the two lists by index.
        lines_.push_back(ui::add(statsBox_, PartyFormationStatSlot::create(), ui::at(UIPoint::Center, {x, 0})));
        // A divider stands 85 to the right of its column. The front has no neighbour on that side
        // and gets none.
        if (stat->FormationType == Line::Front) continue;
        ui::addPicture(statsBox_, "res/dev/ui/menu/party/img/img_menu_party_string_vertical_01.png",
                       {.size = {3, kStatsBox.height * 0.8f}, .at = ui::at(UIPoint::Center, {x + kLinePitch / 2, 0})});
    }
    reloadUI();
}

bool PopupFormationStatDetail::isEquipped() const
{
    // Comparing pointers is enough, since both sides refer to the table's own record and not to
    // copies. Stage is also the mode that equip uses.
    return FormationStatManager::getInstance()->getEquipFormationGroupData(ModeType::Stage) == group_;
}

void PopupFormationStatDetail::reloadUI()
{
    status_->setString(group_->Bought ? text("ui_0024_54") : text("ui_0024_75", group_->BuildMaximum));
    badge_->setData(group_);
    badge_->setEquipTextVisible(isEquipped());
    name_->setString(dbText(group_->FormationGroupName));

    // An unbought group is previewed at its last level, with a full bar. Once bought, level 10 of
    // 50 fills a fifth.
    const int level = group_->Bought ? group_->BuildUp : group_->BuildMaximum;
    levelBar_->setTitleLoadingBarText(text("data_0001", level), UIPoint::BottomCenter, {0, 1});
    levelBar_->setPercent(ui::percentOf(level, group_->BuildMaximum));

    // Without a next upgrade there is no cost to read, so a zero cost in formation goods stands in
    // and the icon and the stock can still be shown.
    const Cost material = group_->NextUpgrade ? costOf(*group_->NextUpgrade) : Cost(ItemCategory::Goods, ItemId::FormationGoods, 0);
    const auto* purse = UserResourceManager::getInstance();
    material_->setSpriteFrame(purse->getItemIconPath(material.category, material.itemId));
    material_->setString(std::to_string(purse->getUserResCnt(material.itemId, material.category)));

    ownedEffect_->setData(*group_);
    // Needs as many lines as stats, which setData has ensured.
    for (std::size_t i = 0; i < lines_.size(); ++i) lines_[i]->setData(*group_->Stats[i]);

    setActionButton();
    equip_->setVisible(group_->Bought);
    // Being equipped is tested before the lock, so a group that is both gives the first message.
    PriceButton::setObstacle(equip_, isEquipped() ? text("ui_0024_62") : group_->isLocked() ? text("ui_0024_56") : "");
}

void PopupFormationStatDetail::setActionButton()
{
    // Unbought, the button stands alone in the middle, at 290. Once bought, it moves to 195 to
    // make room for the equip button at 460.
    ui::place(action_, ui::at({group_->Bought ? 195 : kBox.width / 2, 76}));
    // The handler looks at Bought when tapped, but the pays flag is fixed when it is installed, so
    // it has to be set again after a purchase.
    ui::onTap(action_, [this] { group_->Bought ? buildup() : buy(); }, {.sound = kBuildSound, .pays = !group_->Bought});
    const auto* next = group_->NextUpgrade;
    // The order of the tests carries meaning: locked, for sale, fully raised, and last the price
    // of the next level. Past the second test the group is known to be bought, and past the third
    // next isn't null.
    if (!group_->Bought && group_->isLocked()) return PriceButton::show(action_, text("ui_0053"), text("ui_0024_56"));
    if (!group_->Bought) return PriceButton::show(action_, costOf(*group_), text("data_0028_02", group_->Quantity), text("ui_0024_64"));
    if (!next) return PriceButton::show(action_, text("ui_0005_06"), text("ui_0013_06"));
    PriceButton::show(action_, costOf(*next), text("data_0001_09", next->Quantity), text("ui_0040_01"));
}

void PopupFormationStatDetail::buy()
{
    FormationStatManager::getInstance()->buyFormationGroup(group_->Id, ui::waitFor(this, [this](const Group* bought) {
                                                               // Null means that the purchase failed; the popup
                                                               // then stays as it was and reports nothing.
                                                               if (!bought) return;
                                                               reloadUI();
                                                               report(UpType::BuySlot, group_);
                                                           }));
}

void PopupFormationStatDetail::buildup()
{
    FormationStatManager::getInstance()->buildupFormationGroup(group_->Id, ui::waitFor(this, [this](const Group* raised) {
                                                                   if (!raised) return;
                                                                   // Redrawn before the effects start, so that they
                                                                   // play over the new level and values.
                                                                   reloadUI();
                                                                   levelBar_->actionLoadingBar(true, false);
                                                                   ownedEffect_->playAction();
                                                                   for (auto* line : lines_) line->playFormationStatSlotAction();
                                                                   report(UpType::BuildUp, group_);
                                                               }));
}

void PopupFormationStatDetail::equip()
{
    FormationStatManager::getInstance()->equipFormationGroup(ModeType::Stage, group_->Id, [this](const Group* equipped) {
        if (!equipped) return;
        // Shows the equipped text on the badge and puts the obstacle on the button, before the
        // flash and the report.
        reloadUI();
        badge_->playFormationStatSlotAction();
        report(UpType::Select, group_);
    });
}
