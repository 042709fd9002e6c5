#include "modes/dungeon_screens/DungeonEntry.h"

#include "app/GameController.h"
#include "app/PlayerPrefs.h"
#include "battle/stage/PlayCounters.h"
#include "items/data/KorvoItemController.h"
#include "items/screens/PriceButton.h"
#include "modes/dungeon/ModeDataManager.h"
#include "party/FormationController.h"
#include "scenes/KorvoSceneController.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"
#include "ui/widgets/CustomButton.h"

using namespace engine;

namespace {

auto sceneOf(ModeType mode)
{
    switch (mode) {
        case ModeType::TreasureDungeon:
            return KorvoSceneController::TreasureDungeon;
        case ModeType::RelicDungeon:
            return KorvoSceneController::RelicDungeon;
        case ModeType::DailyDungeon:
            return KorvoSceneController::DailyDungeon;
        case ModeType::Tower:
            return KorvoSceneController::Tower;
        default:
            return KorvoSceneController::BossDungeon;
    }
}

}  // namespace

void DungeonEntry::whenBagHasRoom(const Callback<void()>& ready)
{
    if (!KorvoItemController::getInstance()->checkInventoryMax()) return ready();
    auto* notice = PopupCreator::createBasicNoticePopup(1, text("ui_0121"), text("ui_0121_03"));
    if (notice) notice->onAnswer(ButtonPoint::Middle, [] { PopupCreator::createPopup("PopupEquipmentExtract"); });
}

void DungeonEntry::withParty(Node* screen, ModeType mode, const DB::Struct::Renew::DungeonFightData* level, Callback<void()> ready)
{
    if (FormationController::getInstance()->getFormationHeroesCount(mode, FormationType::Battle) > 0) return ready();
    auto* notice = PopupCreator::createBasicNoticePopup(2, "", text("ui_0019_31"));
    if (notice)
        notice->onAnswer(ButtonPoint::Right, ifAlive(screen, [=] {
                             FormationController::getInstance()->autoSaveLocalFormation(mode, level);
                             ready();
                         }));
}

void DungeonEntry::whenReady(Node* screen, ModeType mode, const DB::Struct::Renew::DungeonFightData* level, Callback<void()> ready)
{
    withParty(screen, mode, level, [ready] { whenBagHasRoom(ready); });
}

void DungeonEntry::showTickets(CustomButton* button, int left, int limit)
{
    PriceButton::show(button, text("data_0060", left, limit), "");
    button->setSpriteFrame("res/dev/ui/common/icon/img/icon_ticket_01.png");
    button->setVisible(Custom::UI::ICON, true);
}

void DungeonEntry::start(Node* screen, ModeType mode, Callback<void(PlayMode::Done)> begin, Callback<void()> refused)
{
    const auto stageRests = std::make_shared<PlayHold>();
    stageRests->take();
    const auto answered = ui::waitFor(screen, [mode, refused, stageRests](int code) {
        if (PlayMode::checkPlayError(code)) return refused();
        ModeDataManager::sendDungeonEventLog(mode, ModeDataManager::LogStep::Begun);
        KorvoSceneController::getInstance()->changeScene(sceneOf(mode));
    });
    const auto begun = ui::orElse(answered, ifAlive(screen, refused));

    PlayerPrefs::getInstance()->setForKey(PlayCounters::kDungeonCount, 1);
    PlayMode::endPlayStage(ifAlive(screen, [begin, begun](int) { begin(begun); }));
}
