#include "battle/stage/PlayMode.h"
#include "menu/BottomMenuController.h"
#include "modes/dungeon_screens/DungeonEntry.h"
#include "modes/tower/WorldBossController.h"
#include "modes/tower/screens/TowerWidgets.h"
#include "party/editors/DungeonFormationPanels.h"
#include "scenes/KorvoSceneController.h"
#include "ui/popups/PopupInterface.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

/// The way to a world boss, whose UIData it takes: the party, and a button.
class PopupWorldBoss : public PopupInterface {
public:
    PopupWorldBoss() : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_party.plist"}, .dimming = 0.75f, .backgroundCloses = false})
    {
    }

protected:
    void createUI() override;
    void setData(const Payload& boss) override;
};

namespace {

const PopupClass<PopupWorldBoss> popupClass("PopupWorldBoss");

void enterWorldBoss()
{
    PlayMode::endPlayStage(ui::waitFor(nullptr, [](int) {
        WorldBossController::getInstance()->beginPlay([] {
            BottomMenuController::getInstance()->setBottomMenu(BottomMenuController::kNone);
            KorvoSceneController::getInstance()->changeScene(KorvoSceneController::WorldBoss);
        });
    }));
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
    if (!boss || !record) return;

    *record = {boss->WorldBossId, "0"};  // before the party is read: each boss has its own
    auto* bar = ui::add(getArea(), UIDungeonFormation::create(ModeType::WorldBoss, {getArea()->getContentSize().width * 0.95f, 320}));
    ui::addButton(bar,
                  {.look = ButtonLook::Yellow + ButtonLook::Big,
                   .caption = "ENTER",
                   .tap = {.sound = tower::kEnterSound},
                   .at = tower::onPartyBar(),
                   .name = "btn_enter"},
                  [this] { DungeonEntry::withParty(this, ModeType::WorldBoss, nullptr, enterWorldBoss); });
}
