/*
 * Draws a formation group as a badge, as a single bonus value, or as a line made of sign, name,
 * level and value. A line passes its record down to its value widget, whose two setData overloads
 * meet in setStatValueSlot. Levels and rates are read from the records during setData, so it must
 * be called again after a purchase or an upgrade. A level of 0 means not bought, and the widgets
 * then preview the last level in gray. The flashes share one helper.
 */
#include "party/groups/FormationStatSlots.h"

#include "engine/skeleton/Skeleton.h"
#include "hero/screens/HeroViews.h"
#include "stats/StatManager.h"
#include "ui/CustomActionManager.h"
#include "ui/Screen.h"

using namespace engine;
using Custom::UI;

namespace {

constexpr Color kGain{255, 164, 29};

struct LineLook {
    std::string_view name;
    std::string_view icon;
};

// The order matters: a line's number, less one, is its index here.
constexpr LineLook kLines[] = {
    {"ui_0024_35", "res/dev/ui/menu/party/img/icon_formation_front.png"},
    {"ui_0024_36", "res/dev/ui/menu/party/img/icon_formation_center.png"},
    {"ui_0024_37", "res/dev/ui/menu/party/img/icon_formation_rear.png"},
};

const LineLook* lookOf(int line) { return line >= 1 && line <= std::ssize(kLines) ? &kLines[line - 1] : nullptr; }

/// Loads the skeleton for the first flash, because most badges never flash.
void flash(CustomUI* widget, std::string_view skeleton, std::string_view animation)
{
    widget->setAnimation(skeleton, "flash");
    widget->setPoint(UI::ANIMATION, UIPoint::Center);
    widget->playAnimation(animation, false);
}

void flashFormation(CustomUI* widget) { flash(widget, "res/local/spine/ui/btn_formation/", "formation_change"); }

}  // namespace

// ---- The badge

bool PartyFormationStatGroupSlot::init()
{
    if (!CustomUI::init()) return false;
    setButton("res/dev/ui/menu/party/img/img_duiwu_buzheng_xinxikuang_01.png");
    setTouchEnabledByNotice(false);
    equipped_ = ui::addText(this, text("ui_0138_05"),
                            {.size = 20,
                             .color = ui::kGold,
                             .outline = 3,
                             .at = ui::at(UIPoint::OnBottom, {0, 10}),
                             .order = UIOrder::Topmost,
                             .name = "uiEquip"});
    equipped_->setVisible(false);
    return true;
}

void PartyFormationStatGroupSlot::setData(const Group* group)
{
    if (group) group_ = group;
    setVisible(group_ != nullptr);
    if (!group_) return;
    setIcon(group_->Icon);
    setScale(UI::ICON, 0.65f);
    // Bought is read from the shared record, so calling setData again is enough to colour the
    // badge after a purchase.
    setGray(UI::ICON, !group_->Bought);
}

void PartyFormationStatGroupSlot::setEquipTextVisible(bool visible) { equipped_->setVisible(visible); }
void PartyFormationStatGroupSlot::playFormationStatSlotAction() { flashFormation(this); }

// ---- A value

bool PartyFormationStatValueSlot::init()
{
    if (!CustomButton::init()) return false;
    // Keeps the widget at kSize whatever stat icon it is given later.
    setFitsPicture(false);
    setContentSize(kSize);
    setHeightPercent(0.7f);
    setFontSize(22);
    gain_ = ui::addText(this, "", {.size = 16, .color = kGain, .at = ui::at(UIPoint::BottomRight, {-10, -4}), .name = "lbBuildupRate"});
    return true;
}

void PartyFormationStatValueSlot::setData(const DB::Struct::FormationStat::StatData& stat)
{
    setStatValueSlot(stat.StatRow, stat.BuildUp, stat.BuildMaximum);
}

void PartyFormationStatValueSlot::setData(const DB::Struct::FormationStat::GroupData& group)
{
    // The bonus for owning a group is found by the group's id, and only its first stat is shown.
    // Without a container or stats, the widget keeps its former content; the level comes from the
    // group itself.
    const auto* owned = StatManager::getInstance()->findStatContainer(STAT::Category::Owned, group.Id);
    if (owned && !owned->getStatList().empty())
        setStatValueSlot(owned->getStatList().front()->getStatData(), group.BuildUp, group.BuildMaximum);
}

void PartyFormationStatValueSlot::setStatValueSlot(const DB::Struct::StatData* row, int level, int maximum)
{
    // Leaves icon, text and tap handler untouched when the row can't be shown.
    if (!row || !row->TypeData) return;
    const bool isActive = level > 0;
    setSpriteFrame(row->TypeData->Icon);
    setGray(UI::ICON, !isActive);
    // With a maximum of 50, level 0 shows the rate of level 50 in gray, and level 12 the rate of
    // level 12 in colour.
    setString(StatManager::convertStrStatValue(row->StatType, row->getRate(isActive ? level : maximum), false) + "%");
    // The rate is divided by 100 to give a percentage, so 150 reads (+1.50%). The gain is blank
    // before the purchase and at the last level, where no further step exists.
    gain_->setString(isActive && level < maximum ? format("(+%.2f%%)", row->BuildUpRate.toDouble() / 100) : "");

    // Set with each call, since the widget may be given a stat of another type.
    ui::onTap(this, [type = row->TypeData] { heroes::showStatTooltip(type); }, {.inList = true});
    setSwallowTouches(false);
}

void PartyFormationStatValueSlot::setBuildupRateVisible(bool visible) { gain_->setVisible(visible); }

void PartyFormationStatValueSlot::playAction()
{
    flash(this, "res/local/spine/ui/btn_upgrade_partypassive/", "create");
    getText()->runAction(CustomActionManager::createTextGrayTintAction(0.2f));
}

// ---- A line

std::string PartyFormationStatSlot::nameOfLine(int line) { return lookOf(line) ? text(lookOf(line)->name) : ""; }

bool PartyFormationStatSlot::init()
{
    if (!Layout::init()) return false;
    setContentSize(kSize);
    line_ = ui::addText(this, "", {.color = ui::kCream, .at = UIPoint::TopCenter, .name = "lbType"});
    // The sign is a widget of its own, so that the flash can play on it alone.
    sign_ = ui::add(this, CustomUI::create(), ui::at(UIPoint::Center, {0, 38}));
    level_ = ui::addText(this, "", {.size = 20, .color = ui::kFaint, .at = ui::at(UIPoint::Center, {0, -16})});
    value_ = ui::add(this, PartyFormationStatValueSlot::create(), ui::at(UIPoint::BottomCenter, {0, 10}));
    return true;
}

void PartyFormationStatSlot::setData(const Stat& stat)
{
    const LineLook* look = lookOf(stat.FormationType);
    // An unknown line gets a blank sign and an empty name, while its level and value are still
    // shown.
    sign_->setIcon(look ? look->icon : Custom::kBlankPicture);
    sign_->setGray(UI::ICON, stat.BuildUp < 1);
    line_->setString(nameOfLine(stat.FormationType));
    // Chooses between current and last level just as the value widget does, so that the level and
    // the percentage below it agree.
    level_->setString(text("data_0059_12", stat.BuildUp > 0 ? stat.BuildUp : stat.BuildMaximum));
    value_->setData(stat);
}

void PartyFormationStatSlot::playFormationStatSlotAction() { flashFormation(sign_); }
