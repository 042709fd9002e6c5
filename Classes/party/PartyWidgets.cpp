/*
 * Supplies small pieces for the party's screens: a power label that fits its number, the texts and
 * lock checks for places, and a summary panel that bounces in. The supporter functions add the
 * slot number to one base menu id, so the slots' ids must be consecutive.
 */
#include "party/PartyWidgets.h"

#include "engine/action/Actions.h"
#include "hero/screens/equipment/BMHeroEquipmentStat.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuStateController.h"
#include "party/FormationData.h"

using namespace engine;

namespace party {

bool PowerLabel::init(float fontSize)
{
    const float side = fontSize * 1.3f;
    ui::addPicture(this, "res/dev/ui/common/icon/img/icon_combat_rating.png", {.fit = {side, side}, .at = UIPoint::Left});
    number_ = ui::addText(this, "", {.size = fontSize, .at = UIPoint::Right, .name = "lbl_power"});
    setContentSize({side, side});
    return true;
}

void PowerLabel::setPower(const FloatsInteger& power)
{
    constexpr float kGap = 6;
    setVisible(!power.isZero());
    number_->setString(power.toString());
    // The height stays the icon's side from init, so it stands in for the icon's width. With a
    // side of 26 and a number 60 wide, the label becomes 26 + 6 + 60 = 92 wide.
    setContentSize({getContentSize().height + kGap + number_->getContentSize().width, getContentSize().height});
    // Both parts are placed by the label's edges and must be placed again once its width changes.
    for (Node* part : getChildren()) ui::place(part, part == number_ ? UIPoint::Right : UIPoint::Left);
}

std::string ruleOfPlace(int cell) { return heroClassAt(cell) == 0 ? "" : text(cell <= 3 ? "ui_party_front_rule" : "ui_party_rear_rule"); }

bool isSupporterOpen(int slot) { return UIMenuStateController::getInstance()->isMenuState(SubMenu::PartySupport + slot); }
std::string whatOpensSupporter(int slot)
{
    return UIMenuStateController::getInstance()->getMenuDisabledMessage(SubMenu::PartySupport + slot);
}

void bounceIn(Node* panel, Vec2 home)
{
    // Stops a bounce still under way, which would otherwise move the panel at the same time. The
    // last move ends exactly at home.
    panel->stopActions();
    panel->runAction(sequence({show(), moveTo(0.05f, home + Vec2{0, 40}), moveTo(0.025f, home - Vec2{0, 10}), moveTo(0.025f, home)}));
}

void showSummary(Node* area, Summary kind)
{
    constexpr float kBelowTabs = 40;
    const Vec2 home{0, area->getContentSize().height - kBelowTabs};
    // Found by name, so an area keeps the panel of its first call; kind has no effect on it
    // afterwards.
    auto* summary = area->getChild<BMHeroEquipmentStat>("summary");
    if (!summary) {
        summary = BMHeroEquipmentStat::create(kind == Summary::Artifacts ? BMHeroEquipmentStat::View::Artifacts
                                                                         : BMHeroEquipmentStat::View::Formation);
        summary->setPosition(home);
        ui::addPicture(summary, "res/dev/ui/menu/basic/img/img_bg_menu_box_17.png",  // dims the tab behind it
                       {.size = {688, 540}, .border = 30, .at = ui::at({360, 12}, {0.5f, 1}), .order = -1});
        area->addChild(summary, UIOrder::Topmost, "summary");
    }
    summary->setData({});
    bounceIn(summary, home);
}

}  // namespace party
