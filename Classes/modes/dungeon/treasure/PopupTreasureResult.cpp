/*
 * Shows the end of a treasure run and hands out its reward. open() creates the popup, and
 * setData() builds the banner, the level bar and a ContainerTreasureResult, which counts kills and
 * reward up on its own. The button and the back key both go through reward(), which ends the
 * count, hides the button and opens the reward popup. The hidden button then serves as the sign
 * that the player is done: onExit() calls `closed` only in that case.
 */
#include "modes/dungeon/treasure/PopupTreasureResult.h"

#include "battle/Outcome.h"
#include "foundation/VMHelper.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/BonusBadges.h"
#include "items/screens/PopupRewardItem.h"
#include "items/screens/RewardItemSlot.h"
#include "menu/BackButtonController.h"
#include "modes/dungeon/ModeDataManager.h"
#include "modes/dungeon/treasure/TreasureWidgets.h"
#include "ui/CustomActionManager.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/FirstTouches.h"
#include "ui/widgets/PLoadingBar.h"
#include "wagon/buffs/FunctionBuffData.h"

using namespace engine;
using Level = DB::Struct::Renew::TreasureModeData;

namespace {

const PopupClass<PopupTreasureResult> popupClass("PopupTreasureResult");

constexpr Size kResultBox{620, 250};
constexpr float kCountSeconds = 1;

}  // namespace

/// Kills and reward, counting up together.
class ContainerTreasureResult : public Layout {
public:
    bool init(const Level& level, const PopupTreasureResult::Run& run)
    {
        if (!Layout::init()) return false;
        run_ = run;
        isGold_ = level.getType() == TreasureDungeonType::Gold;
        // Only the first reward is counted up here. Without any, the quantity stays at "0".
        if (const RewardList& paid = run.paid.get(); !paid.empty()) reward_ = paid.entries().front();

        setContentSize(kResultBox);
        ui::addPicture(this, "res/dev/ui/common/base/img/img_bg_box_01.png", {.size = kResultBox, .border = 30});
        ui::addPicture(this, level.Icon, {.fit = {80, 80}, .at = ui::atShare(Vec2{0.28f, 0.7f})});
        killLabel_ = ui::addText(this, "0", {.size = 40, .at = ui::atShare(Vec2{0.65f, 0.7f}), .name = "lbl_kills"});

        // A cleared ruby run gets the 2x icon and larger digits. This affects the display only;
        // the quantity is taken as it was paid.
        const bool isDoubled = run.clear && level.getType() == TreasureDungeonType::Ruby;
        auto* icon = ui::addPicture(this, UserResourceManager::getInstance()->getItemIconPath(level.ItemCategory, level.RewardItemId),
                                    {.size = {64, 64}, .at = ui::atShare(Vec2{0.28f, 0.3f})});
        if (isDoubled) ui::addPicture(icon, "res/dev/ui/common/icon/img/icon_2x.png", {.at = UIPoint::OnBottomRight, .name = "doubled"});
        rewardLabel_ =
            ui::addText(this, "0", {.size = isDoubled ? 80.f : 40.f, .at = ui::atShare(Vec2{0.65f, 0.3f}), .name = "lbl_result"});

        addCollectBadge(this, UserResourceManager::getItemCollectType(level.ItemCategory));
        if (isGold_) addFunctionBuffBadge(this, FunctionBuffType::Reward);
        startUpdates();
        return true;
    }

    void update(float seconds) override
    {
        // The share grows by the time passed over kCountSeconds, so the count takes the same time
        // for small and large numbers.
        counted_ += seconds / kCountSeconds;
        if (counted_ >= 1) return stopTreasureResultAction();
        showKills(int(float(run_.kills) * counted_));
        // Multiplies by whole percents before dividing by 100. Halfway through, a quantity of 200
        // gives 200 * 50 / 100 = 100.
        rewardLabel_->setString(FloatsInteger((VMHelper::stofi(reward_.Quantity) * int(100 * counted_) / 100).toLong()).toString());
    }

    // Ends the count with the exact values. Both update() and reward() call it, and a second call
    // does no harm as it writes the same texts again.
    void stopTreasureResultAction()
    {
        stopUpdates();
        showKills(run_.kills);
        rewardLabel_->setString(RewardItemSlot::quantityText(reward_));
    }

private:
    // Gold runs show the plain number of kills, the others show it against the maximum, such as
    // "18/50".
    void showKills(int kills) { killLabel_->setString(isGold_ ? std::to_string(kills) : format("%d/%d", kills, run_.maxKills)); }

    PopupTreasureResult::Run run_;
    RewardList::Entry reward_ = {.Quantity = "0"};
    bool isGold_ = false;
    float counted_ = 0;  // from 0 to 1
    Text* killLabel_ = nullptr;
    Text* rewardLabel_ = nullptr;
};

void PopupTreasureResult::open(const Run& run, Done closed)
{
    BackButtonController::withdrawExitQuestion();
    auto* popup = dynamic_cast<PopupTreasureResult*>(PopupCreator::createPopup("PopupTreasureResult", &run, UIOrder::Result));
    // Without a popup on the scene nobody could close it, so the caller is told at once and can go
    // on.
    if (!popup || !popup->isOnScene()) return closed();
    popup->closed_ = std::move(closed);

    const Level* level = ModeDataManager::getInstance()->getSelectedTreasure();
    // The chosen level is compared with the one stored before the run. This popup is created
    // second so that it lies above the result.
    if (level && level->Level != run.level) PopupCreator::createPopup("PopupDungeonLevelup", level);
}

// A tap beside the popup must not close it, because the reward is paid out through reward().
PopupTreasureResult::PopupTreasureResult()
    : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_dungeon.plist", "res/dev/ui/mode/sheet_mode_treasure.plist"},
                      .dimming = 0.75f,
                      .backgroundCloses = false})
{
}

void PopupTreasureResult::createUI()
{
    receiveButton_ = ui::addButton(getArea(),
                                   {.look = ButtonLook::Green + ButtonLook::Long,
                                    .caption = text("ui_treasure_receive"),
                                    .tap = {.sound = ui::Sound::Receive},
                                    .at = ui::atShare(Vec2{0.5f, 0.15f}),
                                    .name = "btn_receive"},
                                   [this] { reward(); });
    ui::ignoreFirstTouches(this);
}

// Uses receiveButton_, so createUI() must have run before. Without a run or a chosen level the
// popup keeps just its button.
void PopupTreasureResult::setData(const Payload& data)
{
    const auto* run = data.as<const Run>();
    const Level* level = ModeDataManager::getInstance()->getSelectedTreasure();
    if (!run || !level) return;

    if (run->clear) ui::play(kVictory);
    addBanner(run->clear ? text("ui_dungeon_result_title") : dbText(level->DungeonName));
    // Copied, because reward() needs it long after the data passed to open() may be gone.
    paid_ = run->paid;
    if (paid_.get().empty()) receiveButton_->setString(text("ui_dungeon_result_leave"));
    showsGoldBuff_ = level->getType() == TreasureDungeonType::Gold;
    setTreasureIcon(*level, *run);
    resultBox_ = ui::add(getArea(), make<ContainerTreasureResult>(*level, *run), ui::atShare(Vec2{0.5f, 0.38f}));
}

void PopupTreasureResult::addBanner(std::string_view title)
{
    const Size room = getArea()->getContentSize();
    auto* banner = addFigure(getArea(), "res/local/spine/scene_result/", {room.width / 2, room.height * 0.86f});
    banner->play("create", false);
    banner->onComplete([banner](const Playback& played) {
        // Only the end of "create" starts the idle loop. Without this check, each pass of the loop
        // could start it again.
        if (!played.loop) banner->play("idle", true);
    });
    ui::addText(banner, title,
                {.size = 54,
                 .color = Color{255, 233, 168},
                 .bold = true,
                 .area = {380, 70},
                 .align = AlignX::Center,
                 .alignY = AlignY::Center,
                 .at = ui::at(Vec2{0, 0}),
                 .name = "lbl_title"})
        ->runAction(CustomActionManager::createScaleInOutAction(0.2f, 1.15f, 0.15f, 1, 0));
}

/// After a level-up, the bar shows the previous level as complete.
void PopupTreasureResult::setTreasureIcon(const Level& level, const Run& run)
{
    addTreasureCard(getArea(), level.DungeonIcon, ui::atShare(Vec2{0.5f, 0.69f}));
    ui::addText(getArea(), text("data_0001", level.Level), {.size = 32, .at = ui::atShare(Vec2{0.5f, 0.56f})});

    // If the level has risen, level.Exp belongs to the new level and can't be compared with
    // run.exp. With 30 of 100 points before the run, a level-up gives reached = 100, so the text
    // gets 70 and the bar is full. Without one, level.Exp = 45 gives 15 and 45 percent.
    const int reached = level.Level == run.level ? level.Exp : run.maxExp;
    auto* bar = ui::add(getArea(), PLoadingBar::create(), ui::atShare(Vec2{0.5f, 0.52f}));
    bar->setLoadingBar("res/dev/ui/common/base/img/img_bg_bar_menu_01.png", "res/dev/ui/common/base/img/img_bar_menu_01.png");
    bar->setTextFontSize(24);
    bar->setLoadingBarText(text("data_0092", reached - run.exp));
    bar->setPercent(ui::percentOf(reached, run.maxExp));
}

void PopupTreasureResult::reward()
{
    if (resultBox_) resultBox_->stopTreasureResultAction();
    // Must come before closeNow(), because onExit() reads the button's visibility to decide
    // whether to call `closed`. It also keeps closeBack() from paying out a second time.
    receiveButton_->setVisible(false);

    auto* rewards = PopupRewardItem::openAfterFight(paid_);
    // With no reward popup to wait for, this one closes itself.
    if (!rewards) return closeNow();
    rewards->setParentPopup(this);
    if (showsGoldBuff_) rewards->showFunctionBuff(FunctionBuffType::Reward);
}

void PopupTreasureResult::closeBack(bool)
{
    // The back key acts as a press of the button, but not while the popup is still opening or
    // already closing, nor after reward() has run.
    if (isOpened() && !isClosing() && receiveButton_->isVisible()) reward();
}

void PopupTreasureResult::onExit()
{
    PopupInterface::onExit();
    // If the popup goes away while the button still shows, for instance with its scene, the player
    // hasn't closed it and the callback isn't called.
    if (!receiveButton_->isVisible()) closed_();
}
