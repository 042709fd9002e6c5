/*
 * Presents one boss and leads into the fight against it. setData stores the boss in the
 * controller's user record, draws it and adds the party bar with the button to enter. A tap goes
 * through DungeonEntry::withParty, which is given enterWorldBoss as the way on to the fight.
 */
#include "battle/stage/PlayMode.h"
#include "menu/BottomMenuController.h"
#include "modes/dungeon_screens/DungeonEntry.h"
#include "modes/tower/WorldBossController.h"
#include "modes/tower/screens/TowerWidgets.h"
#include "party/editors/DungeonFormationPanels.h"
#include "scenes/KorvoSceneController.h"
#include "ui/popups/PopupInterface.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/UIAnimPanel.h"

using namespace engine;

/// The entry to a world boss: the boss, the party and a button. Its data is the boss's UIData.
class PopupWorldBoss : public PopupInterface {
public:
    PopupWorldBoss() : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_party.plist"}, .dimming = 0.75f, .backgroundCloses = false})
    {
    }

protected:
    void createUI() override;
    void setData(const Payload& boss) override;

private:
    void showBoss(const DB::Struct::WorldBoss::UIData& boss);
};

namespace {

const PopupClass<PopupWorldBoss> popupClass("PopupWorldBoss");

// The steps are nested because each one waits for the one before: the stage in play is ended, then
// the controller begins the fight, and only its callback changes the scene. The lambdas capture
// nothing, so they don't depend on the popup still being there.
void enterWorldBoss()
{
    // The code that arrives is ignored, so the fight begins whatever the result of ending the
    // stage was.
    PlayMode::endPlayStage(ui::always(ui::waitFor(nullptr, [](int) {
        WorldBossController::getInstance()->beginPlay([] {
            BottomMenuController::getInstance()->setBottomMenu(BottomMenuController::kNone);
            KorvoSceneController::getInstance()->changeScene(KorvoSceneController::WorldBoss);
        });
    })));
}

}  // namespace

void PopupWorldBoss::createUI()
{
    createBackButton();
    createCloseButton();
}

void PopupWorldBoss::setData(const Payload& data)
{
    const auto* boss = data.as<const DB::Struct::WorldBoss::UIData>();
    auto* record = WorldBossController::getInstance()->getUserData();
    // Both are needed below: the boss to be drawn and the record to be written. If either is null,
    // nothing is stored and no party bar or button is added.
    if (!boss || !record) return;

    *record = {boss->WorldBossId, "0"};  // before the party is read, because each boss has its own
    showBoss(*boss);
    auto* bar = ui::add(getArea(), UIDungeonFormation::create(ModeType::WorldBoss, {getArea()->getContentSize().width * 0.95f, 320}),
                        ui::at(UIPoint::Center, {0, -230}));
    ui::addButton(bar,
                  {.look = ButtonLook::Yellow + ButtonLook::Big,
                   .caption = "ENTER",
                   .tap = {.sound = ui::Sound::EnterFight},
                   .at = tower::onPartyBar(),
                   .name = "btn_enter"},
                  [this] { DungeonEntry::withParty(this, ModeType::WorldBoss, nullptr, enterWorldBoss); });
}

void PopupWorldBoss::showBoss(const DB::Struct::WorldBoss::UIData& boss)
{
    auto* hall =
        ui::addPicture(getArea(), "res/dev/ui/common/base/img/img_bg_box_01.png",
                       {.size = {getArea()->getContentSize().width * 0.95f, 560}, .border = 30, .at = ui::at(UIPoint::Center, {0, 220})});
    // Order 1 keeps the name in front of the figure, which is added later without an order.
    ui::addText(hall, dbText(boss.Name), {.size = 40, .color = ui::kGold, .at = ui::at(UIPoint::TopCenter, {0, -24}), .order = 1});

    const auto mobs = WorldBossController::getInstance()->getMobDataList();
    // The hall and the name are already in place, so a boss without mobs is shown without a
    // figure. The check also protects the calls of front() below.
    if (mobs.empty()) return;
    auto* figure = ui::add(hall, UIAnimPanel::create(), ui::at(UIPoint::BottomCenter, {-20, 50}));
    // The figure is that of the first mob in the controller's list. The animation has to be loaded
    // before a skin or a motion can be chosen from it.
    figure->loadAnimation(mobs.front()->Motion);
    figure->setSkinAnimation(mobs.front()->Skin);
    figure->playAnimation("idle", true);
}
