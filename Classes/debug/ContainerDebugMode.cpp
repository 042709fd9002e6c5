/*
 * Fills the debug panel with buttons when it enters a scene and binds each to an action on the
 * game's controllers. Many of these are a single call, but entering the test scene and clearing
 * zones are chains of asynchronous steps. Clearing goes from clearZones to clearZone, which calls
 * itself for the next zone, and ends in finishClearing when the count is used up or a step fails.
 * Both chains take hold_ at the start and release it at the end, and wait_ lives as long as the
 * clearing.
 */
#include "debug/ContainerDebugMode.h"

#include "app/GameEvents.h"
#include "app/LanguageManager.h"
#include "app/PlayerPrefs.h"
#include "app/TimeManager.h"
#include "battle/stage/StageController.h"
#include "data/DataHelper.h"
#include "data/FindData.h"
#include "data/GameContentDB.h"
#include "debug/InputStringTest.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/ui/ListView.h"
#include "events/missions/MissionController.h"
#include "events/missions/UIMissionComponent.h"
#include "events/rewards/EventDailyGiftManager.h"
#include "foundation/FindComponent.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "league/core/PvPController.h"
#include "menu/BackButtonController.h"
#include "menu/BottomMenuController.h"
#include "menu/UIBottomMenuComponent.h"
#include "modes/dungeon/DungeonPlays.h"
#include "modes/tower/WorldBossController.h"
#include "net/QXServerManager.h"
#include "net/SyncResController.h"
#include "purchase/IAPController.h"
#include "scenes/KorvoSceneController.h"
#include "scenes/download/CDNController.h"
#include "scenes/overlays/KorvoNetworkErrorComponent.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"
#include "wagon/WagonController.h"
#include "wagon/buffs/FunctionBuffController.h"

using namespace engine;
using Scenes = KorvoSceneController;

namespace {

constexpr Size kList{400, 800};
constexpr Size kButton{360, 56};
constexpr int kBeginnerEvent = 41100001;
constexpr int kFirstWorldBoss = 99999101, kWorldBosses = 4;

StageController& stage() { return *StageController::getInstance(); }
Node* menuLayer() { return UIController::getInstance()->getMenuUI(); }
// Looked up anew at each call, because the component belongs to the scene that is running at that
// moment.
auto* networkError() { return FindComponent::find<KorvoNetworkErrorComponent>(Director::getScene(), "KorvoNetworkErrorComponent"); }

void toggleSpeed()
{
    auto* buffs = FunctionBuffController::getInstance();
    buffs->setTestSpeed(!buffs->getTestSpeed());
}

void forgetDownloads()
{
    CDNController::getInstance()->setContainer(UIController::getInstance()->getGameUI());
    CDNController::getInstance()->initVersionMap();
}

void toggleEventGift()
{
    auto* gifts = EventDailyGiftManager::getInstance();
    gifts->setActiveEventGift(!gifts->getActiveEventGift());
}

void showMaintenance()
{
    QXServerManager::getInstance()->setServerState(ServerMaintenance);
    QXServerManager::getInstance()->setIgnoreStateTest(true);
    Scenes::getInstance()->changeScene(Scenes::Maintenance);
}

void toggleMissionStrip()
{
    // The new state is the opposite of what MissionController reports, not of anything read from
    // the strip. Without a strip in the menu layer the tap does nothing.
    if (auto* strip = FindComponent::find<UIMissionComponent>(menuLayer(), "UIMissionComponent", true))
        strip->setDebugVisible(!MissionController::getInstance()->getDebugVisible());
}

bool isLowSpec() { return GameController::getInstance()->getGameSpecState() == GameSpecState::Low; }
bool hasBackButton() { return BackButtonController::getInstance()->IsBackButtonVisible(); }

}  // namespace

void ContainerDebugMode::onEnter()
{
    Layout::onEnter();
    // The list has to exist before the two create methods run, as createButton adds to it.
    list_ = ui::addList(this, kList, {.gap = 10, .name = "list_debug"});
    list_->setBackground({30, 90, 40});
    // The side padding of (400 - 360) / 2 = 20 centres the buttons in the list.
    list_->setPadding((kList.width - kButton.width) / 2, 10);
    createDebugButtons();
    createWorldBossDebugButton();
}

CustomButton* ContainerDebugMode::createButton(std::string_view label, Callback<void()> action)
{
    return ui::addButton(list_, {.caption = label, .fontSize = 24, .size = kButton, .tap = {.inList = true}, .name = label},
                         std::move(action));
}

void ContainerDebugMode::openPopup(std::string_view className, const Payload& data)
{
    setVisible(false);  // or it would cover the popup
    PopupCreator::createPopup(className, data);
}

// Makes a button whose caption follows a state kept elsewhere. The label is read at creation and
// after each flip, so a change made by other code shows only after the next tap. Both arguments
// are plain function pointers, so the lambdas passed in can't capture anything.
void ContainerDebugMode::createSwitch(std::string (*label)(), void (*flip)())
{
    // Created with an empty action first, because the real one needs the pointer to this button to
    // renew its caption.
    auto* button = createButton(label(), {});
    const auto flipped = [=] {
        flip();
        button->setString(label());
    };
    ui::onTap(button, flipped, {.inList = true});
}

void ContainerDebugMode::createDebugButtons()
{
    // Makes the handler for a popup that needs no data. It keeps the bare pointer, so the name
    // must outlive the button, as the string literals below do.
    const auto opens = [this](const char* popup) { return [this, popup] { openPopup(popup); }; };

    createButton("TestMode", [this] { enterTestScene(); });
    createButton("Prev Time", [] { TimeManager::getInstance()->pretendNewDay(); });
    createButton("SpeedUp", toggleSpeed);
    createButton("CLEAR CDN", forgetDownloads);
    createSwitch([] { return std::string(isLowSpec() ? "LowSpec" : "NormalSpec"); },
                 [] { GameController::getInstance()->setGameSpecState(isLowSpec() ? GameSpecState::Normal : GameSpecState::Low); });
    createButton("Banner", opens("PopupBanner"));
    createButton("Event Daily Gift", toggleEventGift);
    createButton("HeroExtractList", opens("PopupHeroExtractList"));
    createButton("EventReward", [this] { openPopup("PopupEventReward", DB::table<DB::GameContentDB>().getCompletion(kBeginnerEvent)); });
    createButton("SyncAll", [] { SyncResController::getInstance()->syncAll([] { BottomMenuController::getInstance()->reload(); }); });
    createButton("Tower", [this] {
        setVisible(false);
        FindComponent::find<UIBottomMenuComponent>(menuLayer(), "UIBottomMenuComponent")->setBottomMenu(MainMenu::Tower);
    });
    createButton("Maintenance", showMaintenance);
    // Runs the same query as Database_2 but hands the parameters over by pointer instead of by
    // value, so that both ways of calling getData can be tried.
    createButton("Database_1", [] {
        ValueMap parameters{{"RequestType", 1}};
        FindData::getData(DB::UnitData::Convenience, "GetConvenientData", &parameters);
    });
    createButton("Database_2", [] { FindData::getData(DB::UnitData::Convenience, "GetConvenientData", ValueMap{{"RequestType", 1}}); });
    for (const int count : {1, 10, 100}) createButton(format("+%d_ZONE", count), [this, count] { clearZones(count); });
    createButton("IAP_INIT", [] { IAPController::getInstance()->initIAP(); });
    createButton("IAP_RELOAD", [] { IAPController::getInstance()->loadIAP(); });
    createButton("Terms", opens("PopupBasicTerms"));
    createButton("GameClose", [] { UIController::getInstance()->createDateChangePopup(); });
    createButton("guideUIVisible", toggleMissionStrip);
    createButton("resetTermsAgreed", [] { PlayerPrefs::getInstance()->resetKeyData("isTermsAgreed"); });
    createButton("SyncWagon", [] { WagonController::getInstance()->syncWagonTime(); });
    // The buff time is synced from the callback of the clock's sync rather than beside it, so the
    // two run in order.
    createButton("SyncBuff",
                 [] { TimeManager::getInstance()->syncTimeGMT([] { FunctionBuffController::getInstance()->syncFunctionBuffTime(); }); });
    createButton("show_net", [] { networkError()->show(false); });
    createButton("hide_net", [] { networkError()->hide(); });
    createButton("heroesExtracts", [] { KorvoHeroClassManager::getInstance()->heroesExtract(); });
    // The caption names what the next tap will do, unlike that of the spec switch, which names the
    // present state.
    createSwitch([] { return std::string(hasBackButton() ? "BACK_OFF" : "BACK_ON"); },
                 [] { BackButtonController::getInstance()->setBackButtonVisible(!hasBackButton()); });
    createButton("InputTest", [] { Director::getScene()->addChild(make<InputStringTest>(), UIOrder::Topmost); });
    createButton("SPLIT TEST", [] { LanguageManager::getInstance()->gLanguage("123.86868", "."); });
    createButton("restart", opens("PopupGameRestart"));
    createButton("EMERGENCY_NOTICE", [] { Events::send(event::kEmergencyNotice, 111); });
    createButton("PVPTopRankReward", [] { PvPController::getInstance()->getTopRankRewardList(); });
}

// Adds one button for each boss in the controller's list and four that change the selected boss.
// Without user data or with an empty list it adds nothing. It runs only from onEnter, so data that
// arrives later brings no buttons until the panel enters again.
void ContainerDebugMode::createWorldBossDebugButton()
{
    auto* bosses = WorldBossController::getInstance();
    if (!bosses->getUserData() || bosses->getUIDataList().empty()) return;

    for (auto* boss : bosses->getUIDataList())
        createButton(format("WB_%d", boss->WorldBossId), [this, boss] { openPopup("PopupWorldBoss", boss); });
    for (int number = 1; number <= kWorldBosses; ++number) {
        createButton(format("WB_Selected_%d", number), [bosses, number] {
            // The ids are consecutive: button 1 gives 99999101 + 1 - 1 = 99999101, button 4 gives
            // 99999104. The damage goes back to zero along with the change of boss.
            bosses->getUserData()->WorldBossId = kFirstWorldBoss + number - 1;
            bosses->getUserData()->Damage = "0";
        });
    }
}

// Ends the running play first and changes the scene only from the callback. If ending fails, the
// second callback releases the hold and the player stays in the present scene.
void ContainerDebugMode::enterTestScene()
{
    hold_.take();
    const auto enter = [this] {
        BottomMenuController::getInstance()->setBottomMenu(MainMenu::None);
        Scenes::getInstance()->changeScene(Scenes::Test);
        hold_.release();
    };
    // ifAlive ties both callbacks to the panel, so that an answer arriving after the panel is gone
    // doesn't use its members.
    PlayMode::forceEndPlay(ui::orElse(Callback<void()>(ifAlive(this, enter)), ifAlive(this, [this] { hold_.release(); })));
}

// --- Clearing zones, with the requests of a real boss fight

void ContainerDebugMode::clearZones(int count)
{
    // Ignores a tap while a chain is running. Two series at once would both advance the stage and
    // mix up their requests.
    if (hold_.isTaken()) return;
    hold_.take();
    // A member rather than a local, because the series goes on long after this call has returned.
    // finishClearing resets it.
    wait_.emplace(this);
    // The play that is open in the stage has to end before the series begins its own. The answer's
    // code isn't looked at, so the series starts whatever it is.
    PlayMode::endPlayStage(
        ui::orElse(PlayMode::Done(ifAlive(this, [this, count](int) { clearZone(count); })), ifAlive(this, [this] { finishClearing(); })));
}

// Clears one zone, then calls itself with left - 1, so a count of 10 runs from 10 down to 0. The
// lambdas are defined last step first, since each needs the one that follows it. They run as sync,
// beginPlay, endPlay, rewardStageClear and increaseStage.
void ContainerDebugMode::clearZone(int left, bool mayRetry)
{
    if (left == 0) return finishClearing();

    // A step that is refused or never answered ends the series. But if the stage has just begun its next run, which replaces this one,
    // a second try succeeds, because the stage rests by then.
    const auto then = [=, this](Callback<void()> step) -> PlayMode::Done {
        const auto answered = [=, this](int code) {
            if (code == 0) return step();
            // The retry repeats the whole round for the same zone, beginning with the sync, and a
            // second refusal ends the series. The next zone gets a retry of its own through the
            // default argument.
            mayRetry ? clearZone(left, false) : finishClearing();
        };
        return ui::orElse(PlayMode::Done(ifAlive(this, answered)), ifAlive(this, [this] { finishClearing(); }));
    };
    // Read once and captured by value, so the requests of this round agree on the zone and the
    // number of waves.
    const int type = int(PlayType::Stage), zone = stage().getPlayZoneNum(), waves = stage().getStageCount();

    const auto moveOn = [this, left] {
        // The local stage advances only after the reward was answered with code 0. The next round
        // then reads its zone from the advanced stage.
        stage().increaseStage();
        clearZone(left - 1);
    };
    const auto claim = [=] { stage().rewardStageClear(zone, 0, then(moveOn)); };
    const auto end = [=] { PlayMode::endPlay({{"PlayType", type}, {"PlayValue", waves}, {"Clear", 1}}, then(claim)); };
    const auto begin = [=] {
        PlayMode::beginPlay({{"PlayType", type}, {"Zone", zone}, {"BeginValue", StageController::kBossWave}, {"EndValue", waves}},
                            then(end));
    };
    SyncResController::getInstance()->syncAll(ifAlive(this, begin));
}

void ContainerDebugMode::finishClearing()
{
    wait_.reset();
    hold_.release();
    // The flags are cleared before the scene changes, so that the stage scene doesn't start with a
    // boss fight still set.
    stage().setStageRelayBoss(false);
    stage().setStageBoss(false);
    stage().setChallengeBoss(false);
    Scenes::getInstance()->changeScene(Scenes::Stage);
}
