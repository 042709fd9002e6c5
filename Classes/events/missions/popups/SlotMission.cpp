/*
 * Draws one mission and lets the player collect it. create() builds the widgets, setData() binds
 * the row to a mission and sets what stays fixed, and setUI() draws what changes: tint, progress
 * and button. After a collection setUI() runs again on the same record, and then the delegate is
 * told.
 */
#include "events/missions/popups/SlotMission.h"

#include "events/missions/MissionController.h"
#include "items/screens/PriceButton.h"

using namespace engine;

namespace {

constexpr float kIcon = 76;
constexpr float kInfoLeft = 108;
constexpr Size kButton{140, 64};
constexpr engine::Color kCollectedTint{100, 100, 100};
constexpr engine::Color kLockedTint{190, 190, 190};

}  // namespace

// The size must be set before createUI(), which computes the width of title and bar from it.
SlotMission* SlotMission::create(Size size, UpdateUIDelegate* delegate)
{
    auto* row = make<SlotMission>();
    row->setContentSize(size);
    row->delegate_ = delegate;
    row->createUI();
    return row;
}

void SlotMission::createUI()
{
    // The 26 is the button's margin of 14 plus a gap of 12. A row 600 wide leaves 600 - 108 - 140
    // - 26 = 326 for title and bar.
    const float infoWidth = getContentSize().width - kInfoLeft - kButton.width - 26;
    background_ = ui::addPicture(this, "res/dev/ui/menu/quest/img/img_bg_quest_03.png", {.size = getContentSize(), .border = 20});
    icon_ = ui::add(this, Sprite::create(), ui::at({kInfoLeft / 2, getContentSize().height / 2}));
    title_ = ui::addText(this, "", {.size = 25, .area = {infoWidth, 54}, .align = AlignX::Left, .at = ui::at({kInfoLeft, 78}, {0, 0.5f})});
    bar_ = goalUI::addBar(this, {infoWidth, 30}, ui::at(UIPoint::BottomLeft, {kInfoLeft, 17}));
    button_ = goalUI::addCollectButton(this, kButton, ui::at(UIPoint::Right, {-14, 0}), [this] { reward(); });
}

// The mission must not be null and has to outlive the row, which keeps the pointer for setUI() and
// reward(). The tag and the button's name carry its id.
void SlotMission::setData(DB::Struct::MissionData* mission)
{
    mission_ = mission;
    setTag(mission->MissionId);
    button_->setName(format("btn_mission_%d", mission->MissionId));
    goalUI::showFitted(icon_, mission->Icon, kIcon);
    const std::string name = dbText(mission->MissionName, mission->GoalQuantity);
    // Guide missions get their number in front of the name.
    title_->setString(mission->isGuide() ? format("%s %s", text("data_0001_08", mission->MissionNo), name) : name);
    setUI();
}

void SlotMission::setUI()
{
    const auto& mission = *mission_;
    // This final state is for guide missions. Any other mission goes on to the count and the
    // reward below, even when collected.
    if (mission.isGuide() && mission.collected) {
        background_->setColor(kCollectedTint);
        goalUI::showFinished(bar_);
        return goalUI::showTaken(button_);
    }

    background_->setColor(mission.isLocked() ? kLockedTint : engine::Color::white);
    // A locked mission shows 0 even if goalCount has already risen.
    goalUI::showProgress(bar_, mission.isLocked() ? 0 : mission.goalCount, mission.GoalQuantity);
    goalUI::showReward(button_, mission.ItemCategory, mission.RewardItemId, mission.Quantity, mission.isCollectable());
    if (mission.isLocked()) PriceButton::setObstacle(button_, text("ui_0139_04"));
}

void SlotMission::reward()
{
    // Redraws from mission_ whatever the code is. The delegate comes last, so nothing of this row
    // is touched after it has run.
    MissionController::getInstance()->collectMission(mission_, ui::waitFor(this, [this](int) {
                                                         setUI();
                                                         if (delegate_) delegate_->updateUI(UpType::Refresh, mission_);
                                                     }));
}
