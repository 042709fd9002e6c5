/*
 * Shows which boss was beaten and how fast, then hands over the rewards and returns to the stage.
 * createUI fills in the fixed texts and setData replaces or adds those that depend on the fight,
 * so it has to run second. The button and the back action both end in leave, so neither can skip
 * the rewards. The tower's popup differs only in how it words the rank.
 */
#include "battle/Outcome.h"
#include "battle/characters/MobDataManager.h"
#include "battle/hud/PopupDPS.h"
#include "items/screens/PopupRewardItem.h"
#include "modes/dungeon/FightResult.h"
#include "modes/dungeon/ModeDataManager.h"
#include "scenes/KorvoSceneController.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/FirstTouches.h"
#include "ui/widgets/UIAnimPanel.h"

#include <cmath>

using namespace engine;

namespace {

constexpr float kFigureHeight = 300;

/// The defeated boss of a dungeon, and the time it took. Its data is a FightResult. Closing it shows the rewards, then the stage.
class PopupBossResult : public PopupInterface {
public:
    PopupBossResult()
        : PopupInterface({.layout = "res/dev/csb/popup/stage_result/BossResult.csb",
                          .sheets = {"res/dev/ui/menu/sheet_menu_basic.plist", "res/dev/ui/stage_result/sheet_stage_result.plist"},
                          .dimming = 0.75f,
                          .backgroundCloses = false})
    {
    }

    void closeBack(bool) override
    {
        // Ignored until the popup has finished opening.
        if (isOpened()) leave();
    }

private:
    void createUI() override
    {
        writeText("lbl_title", text("ui_dungeon_result_title"), {.bold = true});
        partsOf("btn_close").writeText("txt", text("ui_dungeon_result_leave"));
        partsOf("btn_show_dps").writeText("txt", text("ui_stage_result_dps"));
        onTap("btn_close", [this] { leave(); });
        onTap("btn_show_dps", PopupDPS::open);
        ui::ignoreFirstTouches(this);
        ui::play(kVictory);
    }

    void setData(const Payload& data) override
    {
        const auto* result = data.as<const FightResult>();
        if (!result) return;
        // Kept until leave, which hands them over.
        paid_ = result->paid;
        if (!paid_.get().empty()) partsOf("btn_close").writeText("txt", text("ui_treasure_receive"));
        // 42.37 seconds become 423 tenths and are shown as 42.3, which matches how
        // syncUserBossData stores the time.
        const int tenths = int(result->seconds * 10);  // truncated as in the list of ranks
        writeText("lbl_time", text("data_0059_05", tenths / 10.0));
        if (result->level) showBoss(*result->level);
    }

    virtual std::string describeRank(int rank) const { return text("data_0058_01", rank); }

    void showBoss(const ModeDataManager::Fight& level)
    {
        const auto* boss = MobDataManager::getMobData(DB::Enums::MobType::Boss, CharType::DungeonBossMob, level.MobSettingId);
        // Without data on the monster, the name, rank and figure are left out, but the time and
        // the rewards still work.
        if (!boss || !boss->Info) return;
        writeText("lbl_boss_name", dbText(boss->Info->Name));
        writeText("lbl_boss_rank", describeRank(level.Rank));

        auto* figure = ui::add(part("ph_anim"), UIAnimPanel::create());
        const auto* body = figure->loadAnimation(boss->Info->Motion, "BossAnim");
        figure->setSkinAnimation(boss->Skin);
        // A boss that is an enemy hero is mirrored, by a negative horizontal scale, and shown in
        // grey.
        if (CharType(boss->CharType) == CharType::EnemyHero) {
            figure->setScaleX(-figure->getScaleX());
            ui::setGray(figure, true);
        }
        figure->playAnimation("idle", true);
        if (!body) return;

        // Every figure is centred and fills the card, whatever its size.
        const Rect shape = body->getBoundingBox();
        // A body 600 high gets a scale of 0.5. The lower bound of 1 avoids dividing by zero for an
        // empty shape.
        const float scale = kFigureHeight / std::max(shape.height, 1.f);
        // The sign is carried over, because a plain setScale would undo the mirroring.
        figure->setScale(std::copysign(scale, figure->getScaleX()), scale);
        // Moves the body's centre to 0. With x -100, width 240 and a mirrored scale of -0.5, the
        // centre is at 20 and the figure moves to 10, since 10 - 0.5 * 20 = 0.
        figure->setPositionX(-figure->getScaleX() * (shape.x + shape.width / 2));
    }

    void leave()
    {
        // Marks the popup as leaving at the first call, so a second tap while the rewards are on
        // show can't hand them over again.
        if (isClosing() || std::exchange(isLeaving_, true)) return;
        PopupRewardItem::handOver(this, paid_, [this] {
            // Runs as the callback of handOver, so the scene doesn't change before the rewards
            // have been dealt with.
            closeNow();
            KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Stage);
        });
    }

    OwedRewards paid_;
    // Never set back, as a popup is left only once.
    bool isLeaving_ = false;
};

/// The same for a floor of the tower.
class PopupTowerResult : public PopupBossResult {
    std::string describeRank(int rank) const override { return text("data_0098_01", rank); }
};

const PopupClass<PopupBossResult> popupClass("PopupBossResult");
const PopupClass<PopupTowerResult> towerClass("PopupTowerResult");

}  // namespace
