/*
 * Draws a sideways strip of league grades, with a bar and marker for the player's progress and
 * lines for level and standing. init() loads the grade list once and builds one slot per grade.
 * setData() then stores the record, reduces its grade to a valid slot number or 0 for none, and
 * hands that number to the slot and bar updates. Grade n is taken to be entry n - 1 of both
 * grades_ and slots_, so the two lists must keep the same order.
 */
#include "league/screens/main/PvPMainTier.h"

#include "app/TimeManager.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/ScrollView.h"
#include "ui/popups/PopupCreator.h"
#include "ui/widgets/UIAnimPanel.h"

#include <cmath>

using namespace engine;
using namespace league;

namespace {

constexpr Size kPanel{660, 200};
constexpr Size kSlot{104, 104};
constexpr float kPitch = 140, kSlotY = 130, kBarY = 48;

}  // namespace

bool PvPMainTier::init()
{
    if (!Layout::init()) return false;
    grades_ = controller().getUIPvPGradeList();
    setContentSize(kPanel);
    ui::addPicture(this, "res/dev/ui/common/base/img/img_bg_box_02.png", {.size = kPanel, .border = 20});
    strip_ = ui::addScroll(this, kPanel - Size{12, 8}, {.sideways = true});
    strip_->setInnerSize({kPitch * float(grades_.size()), strip_->getContentSize().height});
    createTierSlot();

    levelName_ = addLine(this, "", 35, 600, ui::at(UIPoint::OnTop, {0, 60}), AlignX::Center, ui::kGold);
    standing_ = addLine(this, "", 22, 600, ui::at(UIPoint::OnTop, {0, 22}));
    ticketTime_ = addIconPlate(this, kTicketIcon, {150, 40}, ui::at({kPanel.width, -8}, {1, 1}));
    // Refreshes the countdown twice a second, independently of setData().
    ui::repeatEvery(ticketTime_, 0.5f, [this] { ticketTime_->setString(TimeManager::getInstance()->getAfterString(ResetType::Hourly)); });
    return true;
}

void PvPMainTier::createTierSlot()
{
    for (const auto* grade : grades_) {
        // Half a pitch of margin puts the slot middles at 70, 210, 350 and so on. The marker's
        // position in setTierBar() relies on the same spacing.
        const float x = kPitch * (float(slots_.size()) + 0.5f);
        auto* slot = ui::addBox(strip_, kSlot, {.at = ui::at({x, kSlotY}), .name = format("btn_grade_%d", grade->Grade)});
        ui::addPicture(slot, "res/dev/ui/menu/basic/img/img_slot_formation_03.png", {.fit = kSlot});
        ui::addPicture(slot, grade->Icon, {.fit = {76, 76}, .at = ui::at(UIPoint::Center, {0, 8})});
        ui::addPicture(slot, "res/dev/ui/menu/basic/img/img_slot_equipment_01_active.png", {.fit = kSlot + Size{8, 8}, .name = "selected"});
        addLine(slot, dbText(grade->GradeName), 19, kSlot.width - 6, ui::at(UIPoint::BottomCenter, {0, 2}));
        addLine(strip_, toText(grade->ReqMMR), 22, kPitch, ui::at({x, 18}), AlignX::Center, ui::kCream);
        ui::onTap(slot, [grade] { PopupCreator::createPopup("PopupBattleLeagueRewardInfo", grade); }, {.inList = true});
        // Lets a touch that begins on a slot also reach the strip, so it can still be dragged from
        // there.
        slot->setSwallowTouches(false);
        slots_.push_back(slot);
    }

    // From the middle of the first slot to the middle of the last.
    const float length = kPitch * std::max(0.f, float(grades_.size()) - 1);
    const ui::Place start = ui::at({kPitch / 2, kBarY}, {0, 0.5f});
    ui::addPicture(strip_, "res/dev/ui/menu/pvp/img/img_bg_bar_pvp.png",
                   {.size = {length + 8, 24}, .border = 10, .at = ui::at({kPitch / 2 - 4, kBarY}, {0, 0.5f})});
    bar_ = ui::add(strip_, LoadingBar::create("res/dev/ui/menu/pvp/img/img_bar_pvp.png", 0), start);
    // The bar is stretched by scale to span that length, so its percentage maps straight onto the
    // distance between the outer slots.
    bar_->setScaleX(length / bar_->getContentSize().width);
    marker_ = ui::addPicture(strip_, "res/dev/ui/menu/pvp/img/img_bar_pvp_finishline.png", {.at = ui::at({kPitch / 2, kBarY})});
    auto* arrow = ui::add(marker_, UIAnimPanel::create(), ui::at(UIPoint::OnTop, {0, 6}));
    arrow->loadAnimation("res/local/spine/ui/icon_arrow_selected/");
    arrow->playAnimation("arrow_selected", true);
}

void PvPMainTier::setData(const Record* record)
{
    record_ = record;
    const int grade = record && record->levelData ? record->levelData->Grade : 0;
    // A missing record, missing level data or a grade without a slot all become 0, which keeps the
    // indexing in the next two calls within range. A value above 0 also guarantees that record_ is
    // set.
    const int shown = grade >= 1 && grade <= std::ssize(slots_) ? grade : 0;
    setTierSlot(shown);
    setTierBar(shown);
    setTierInfo();
    ticketTime_->getParent()->setVisible(record != nullptr);
}

void PvPMainTier::setTierSlot(int grade)
{
    const Node* current = grade > 0 ? slots_[grade - 1] : nullptr;
    for (Node* slot : slots_) slot->getChild("selected")->setVisible(slot == current);
    ui::centerOn(strip_, current);
}

void PvPMainTier::setTierBar(int grade)
{
    const int steps = int(grades_.size()) - 1;
    marker_->setVisible(grade > 0 && steps > 0);
    if (!marker_->isVisible()) return bar_->setPercent(0);

    // For the top grade the index stays on the grade itself, so the span is 0 and the bar comes
    // out at exactly 100. An MMR below the grade's own requirement counts as no progress, so the
    // bar never falls behind the slot.
    const double from = grades_[grade - 1]->ReqMMR, span = grades_[std::min(grade, steps)]->ReqMMR - from;
    const double onTheWay = span > 0 ? std::max(0.0, record_->MMR - from) / span : 0;
    // Slots are evenly spaced whatever their MMR gaps. With five grades, grade 2 from 1000 to 1500
    // and an MMR of 1210, the player is 0.42 of the way: 100 * 1.42 / 4 = 35.5, rounded up to 36.
    bar_->setPercent(float(std::ceil(100 * (grade - 1 + onTheWay) / steps)));
    // Uses the rounded percentage so that the marker sits at the end of the bar: 36 gives 140 *
    // (0.5 + 1.44) = 271.6.
    marker_->setPositionX(kPitch * (0.5f + float(steps) * bar_->getPercent() / 100));
}

void PvPMainTier::setTierInfo()
{
    levelName_->setString(record_ && record_->levelData ? dbText(record_->levelData->LevelName) : "");
    // With a player count the standing includes the rank as a percentage, so rank 50 of 2000 gives
    // 2.5, capped at 100 if the rank exceeds the count. Without one, only the MMR is shown.
    const int players = record_ && record_->basicData ? record_->basicData->UserCount : 0;
    if (players > 0)
        standing_->setString(text("data_0093_05", record_->MMR, std::min(100.0, 100.0 * record_->UserRank / players)));
    else
        standing_->setString(record_ ? text("data_0093_06", record_->MMR) : "");
}
