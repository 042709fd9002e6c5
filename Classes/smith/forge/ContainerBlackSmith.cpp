#include "smith/forge/ContainerBlackSmith.h"

#include "items/data/KorvoItemController.h"
#include "ui/Screen.h"
#include "ui/widgets/PLoadingBar.h"

using namespace engine;
using namespace DB::Struct::Craft;

namespace {

constexpr Size kSize{400, 580};
constexpr std::string_view kSmith = "BlackSmithAnim";
constexpr std::string_view kProgress = "BarProgressAnim";

}  // namespace

bool ContainerBlackSmith::init()
{
    if (!UIAnimPanel::init()) return false;
    setContentSize(kSize);
    title_ = ui::addText(this, "",
                         {.size = 46,
                          .color = ui::kGold,
                          .bold = true,
                          .area = {kSize.width + 80, 70},
                          .align = AlignX::Center,
                          .alignY = AlignY::Center,
                          .at = ui::at(UIPoint::OnTop, {0, 20}),
                          .name = "lbl_smith"});
    expBar_ = ui::add(this, PLoadingBar::create(), ui::atShare({0.5f, 0.88f}));
    expBar_->setLoadingBar("res/dev/ui/menu/basic/img/img_menu_bar_03_bg.png", "res/dev/ui/menu/basic/img/img_menu_bar_03.png",
                           "res/dev/ui/menu/basic/img/img_menu_bar_04.png");
    createAnim();
    return true;
}

void ContainerBlackSmith::createAnim()
{
    loadAnimation("res/local/spine/blacksmith/", kSmith);
    setAnimationAnchorPoint({0.5f, 0.5f}, {kSize.width / 2, 250}, kSmith);
    animCompleteCallback(kSmith, [this](const std::string& animation, const Playback&) {
        if (animation.starts_with("level_")) reportEnd();
    });

    Skeleton* progress = loadAnimation("res/local/spine/bar_progress/", kProgress);
    if (!progress) return;
    setAnimationAnchorPoint({0.5f, 0.5f}, {kSize.width / 2, 20}, kProgress);
    const auto addMark = [&](std::string_view bone, const std::string& caption) {
        const BonePose pose = progress->getBone(bone);
        barMarks_.push_back(ui::addText(progress, caption, {.at = ui::at({pose.x, pose.y})}));
    };
    addMark("text_point_01", text("ui_0014_29"));
    addMark("text_point_02", text("ui_0014_30"));
}

void ContainerBlackSmith::setData(const UserData& record)
{
    record_ = &record;
    if (record.LevelData) {
        title_->setString(dbText(record.LevelData->Name));
        setSkinAnimation(record.LevelData->Skin, kSmith);
    }
    setExpBar();
    play("idle", false);
}

void ContainerBlackSmith::setExpBar()
{
    if (!record_) return;
    const int needed = record_->UpgradeData ? record_->UpgradeData->MaxExp : 0;
    expBar_->setPercent(ui::percentOf(record_->Exp, needed));
    expBar_->setTitleLoadingBarText(text("data_0001", record_->Level), UIPoint::BottomCenter, {0, 1.05f});
    expBar_->setLoadingBarText(needed > 0 ? text("data_0045_08", record_->Exp, needed) : "", UIPoint::TopCenter, {0, -1.05f});
}

void ContainerBlackSmith::makeBlackSmithAnim(const LevelData& level)
{
    int best = 0;
    for (const auto* kind : KorvoItemController::getInstance()->getListCraftCreateItems()) best = std::max(best, kind->BasicGrade);
    const int tier = level.tierOf(best);
    if (tier == 0 || !getAnimation(kSmith)) return reportEnd();

    play(format("level_%d", tier), true);
    setExpBar();
    expBar_->actionLoadingBar(true, true);
}

void ContainerBlackSmith::play(std::string_view animation, bool isWorking)
{
    for (const auto name : {kSmith, kProgress}) playAnimation(animation, !isWorking, name);
    for (Node* mark : barMarks_) mark->setVisible(isWorking);
}

void ContainerBlackSmith::reportEnd()
{
    if (owner_) owner_->updateUI(UpType::Refresh, {});
}
