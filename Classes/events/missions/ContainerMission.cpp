#include "events/missions/ContainerMission.h"

#include "events/missions/GoalWidgets.h"
#include "events/missions/MissionController.h"
#include "items/data/UserResourceManager.h"
#include "menu/UIMenuNoticeController.h"
#include "ui/popups/PopupCreator.h"
#include "ui/widgets/PLoadingBar.h"

using namespace engine;

namespace {

constexpr Size kStrip{200, 130};
constexpr Size kName{180, 54};
constexpr Size kRewardFrame{60, 60};
constexpr float kRewardIcon = 44;
constexpr Size kBar{119, 18};
constexpr Size kButton{119, 50};

}  // namespace

bool ContainerMission::init()
{
    if (!Layout::init()) return false;
    setContentSize(kStrip);

    auto* background =
        ui::addButton(this, {.picture = "res/dev/ui/common/base/img/img_bg_box_03.png", .size = kStrip, .name = "btn_missions"}, [this] {
            if (mission_) PopupCreator::createPopup("PopupMission", mission_);
        });
    name_ = ui::addText(background, "",
                        {.size = 20,
                         .color = ui::kCaption,
                         .area = kName,
                         .align = AlignX::Center,
                         .alignY = AlignY::Center,
                         .at = ui::atShare({0.5f, 0.75f})});

    auto* frame = ui::addPicture(background, "res/dev/ui/common/base/img/img_zhujiem_jaingli_tips_wupinkuang.png",
                                 {.size = kRewardFrame, .at = ui::at(UIPoint::BottomLeft, {8, 8})});
    rewardIcon_ = ui::add(frame, Sprite::create());
    rewardCount_ = ui::addText(frame, "", {.size = 18, .at = UIPoint::BottomCenter});

    bar_ = PLoadingBar::create();
    bar_->setLoadingBar("res/dev/ui/common/base/img/img_zhujiem_jaingli_tips_loading01.png",
                        "res/dev/ui/common/base/img/img_zhujiem_jaingli_tips_loading02.png");
    bar_->setLoadingBarContentSize(kBar);
    ui::add(background, bar_, ui::at(UIPoint::BottomRight, {-8, 40}));
    count_ = ui::addText(background, "", {.size = 18, .at = ui::at(UIPoint::BottomRight, {-12, 12})});

    collectButton_ = ui::addButton(this,
                                   {.picture = "res/dev/ui/common/button/img/but_gongyong_changyonganniu_huang.png",
                                    .caption = text("ui_0074"),
                                    .fontSize = 20,
                                    .size = kButton,
                                    .tap = {.sound = ui::Sound::Receive},
                                    .at = ui::at(UIPoint::BottomRight, {-8, 13}),
                                    .name = "btn_mission_collect"},
                                   [this] { collect(); });
    return true;
}

void ContainerMission::setData(DB::Struct::MissionData* mission)
{
    if (!mission) mission = MissionController::getInstance()->getShowMissionData();
    const bool isAnother = std::exchange(mission_, mission) != mission;
    if (!mission) return setVisible(false);

    if (isAnother) showMission();
    showProgress();
    UIMenuNoticeController::getInstance()->setNotice(MissionController::kStripNotice, false);
}

void ContainerMission::showMission()
{
    name_->setString(dbText(mission_->MissionName, mission_->GoalQuantity));
    goalUI::showFitted(rewardIcon_, UserResourceManager::getInstance()->getItemIconPath(mission_->ItemCategory, mission_->RewardItemId),
                       kRewardIcon);
    rewardCount_->setString(std::to_string(mission_->Quantity));
}

void ContainerMission::showProgress()
{
    const bool isDone = mission_->achieved;
    collectButton_->setVisible(isDone);
    bar_->setVisible(!isDone);
    count_->setVisible(!isDone);
    bar_->setPercent(float(goalUI::percentOf(mission_->goalCount, mission_->GoalQuantity)));
    count_->setString(format("%d / %d", mission_->goalCount, mission_->GoalQuantity));
}

void ContainerMission::collect()
{
    MissionController::getInstance()->collectMission(mission_, ui::waitFor(this, [this](int) { setData(nullptr); }));
}
