#include "app/AudioManager.h"
#include "app/power_save/EcoDropList.h"
#include "app/power_save/EcoModeController.h"
#include "app/power_save/UIEcoModeComponent.h"
#include "battle/stage/StageController.h"
#include "engine/scene/Input.h"
#include "engine/ui/LoadingBar.h"
#include "foundation/FindComponent.h"
#include "items/data/UserResourceManager.h"
#include "tests/PlayScreenTest.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

class PowerSave : public PlayScreenTest {
protected:
    PowerSave()
    {
        signIn();
        zone.ZoneNum = 12;
        stage.setPlayStageData(&zone);
        stage.setHighStageData(&zone);
        stage.setWave(4);
        for (const int category : {ItemCategory::Gold, ItemCategory::Wood, ItemCategory::KCoin, ItemCategory::DungeonKey})
            resources.initBasicRes(category, 1000);
    }

    static UIEcoModeComponent* mode()
    {
        return FindComponent::find<UIEcoModeComponent>(UIController::getInstance()->getMenuUI(), "UIEcoModeComponent", true);
    }
    static std::string counters()
    {
        std::string all = dynamic_cast<Text*>(shown<CustomUI>("timer")->findUI(Custom::UI::TEXT))->getString();
        for (const char* name : {"kills", "waves", "deaths", "wood", "keys", "kcoin"}) all += " " + shown<Text>(name)->getString();
        return all;
    }
    static Vec2 onSlide(float share)
    {
        const Rect track = shown("slide")->getWorldBox();
        return {track.x + track.width * share, track.center().y};
    }

    StageController::Zone zone;
    StageController& stage = *StageController::getInstance();
    UserResourceManager& resources = *UserResourceManager::getInstance();
};

TEST_F(PowerSave, CountsWhatTheBattleGainsAndGoesOnInTheNextScene)
{
    UIEcoModeComponent::start();
    EXPECT_EQ(counters(), "00:00 0 0 0 0 0 0");
    EXPECT_EQ(EcoModeController::getInstance()->getEcoModeData().size(), 7u);

    for (const char* event : {"mob.death", "mob.death", "hero.death", "mob.death"}) Events::send(event);
    mode()->setWaveNavi(true);
    mode()->setWaveNavi(false);
    resources.addUserRes(ItemId::Wood, ItemCategory::Wood, FloatsInteger(123456));
    resources.addUserRes(ItemId::Gold, ItemCategory::Gold, FloatsInteger(99));
    resources.addUserRes(ItemId::DungeonKey, ItemCategory::DungeonKey, 2);
    resources.addUserRes(ItemId::KCoin, ItemCategory::KCoin, FloatsInteger(40));
    ASSERT_TRUE(resources.subUserRes(ItemId::KCoin, ItemCategory::KCoin, FloatsInteger(30)));
    UIEcoModeComponent::start();
    play(65.5);
    EXPECT_EQ(counters(), "01:05 3 1 1 123.45K 2 40");
    shot("power_save");

    enter(KorvoSceneController::Stage);
    UIEcoModeComponent::start();
    Events::send("hero.death");
    EXPECT_EQ(counters(), "01:05 3 1 2 123.45K 2 40");
    EXPECT_THAT(warnings(), testing::IsEmpty());
}

TEST_F(PowerSave, CountsALongNightToTheMinute)
{
    UIEcoModeComponent::start();
    auto* screen = mode();
    for (int frame = 0; frame < 12 * 60 * 60 * 20; ++frame) screen->timeUpdate(0.05f);
    EXPECT_THAT(counters(), testing::StartsWith("720:00"));
}

TEST_F(PowerSave, SavesPowerUntilTheKnobIsWipedFromEndToEnd)
{
    int taps = 0;
    auto* root = UIController::getInstance();
    auto* below = ui::addButton(root->getMenuUI(), {}, [&] { ++taps; });
    auto* resourceBar = Node::create();
    resourceBar->setName("UIResourceContainer");
    root->addMenuUI(resourceBar, UIOrder::ResourceBar);
    const auto pace = [&] {
        auto* audio = AudioManager::getInstance();
        return std::tuple(Director::getFrameInterval(), audio->getVolume(AudioManager::SoundType::Music),
                          audio->getVolume(AudioManager::SoundType::Effects), resourceBar->getOrder());
    };

    UIEcoModeComponent::start();
    EXPECT_EQ(pace(), std::tuple(0.05, 0.f, 0.f, 31001));
    tap(below);
    EXPECT_EQ(taps, 0);

    const float whole = shown("slideKnob")->getContentSize().width;
    Input::touchBegan(0, onSlide(0.1f));
    Input::touchMoved(0, onSlide(0.6f));
    frames();
    EXPECT_FLOAT_EQ(shown("slideKnob")->getContentSize().width, whole * 0.4f);
    shot("power_save_sliding");
    Input::touchEnded(0, onSlide(0.6f));
    drag(onSlide(0.5f), onSlide(1.1f));
    tap(onSlide(0.999f));
    EXPECT_EQ(shown("slideKnob")->getContentSize().width, whole);

    drag(onSlide(0.1f), onSlide(1.1f));
    EXPECT_EQ(pace(), std::tuple(1.0 / 60, 1.f, 1.f, 26000));
    EXPECT_FALSE(EcoModeController::getInstance()->isOn());
    EXPECT_EQ(mode(), nullptr);
    Events::send("mob.death");
    resources.addUserRes(ItemId::DungeonKey, ItemCategory::DungeonKey, 1);
    tap(below);
    EXPECT_EQ(taps, 1);
}

TEST_F(PowerSave, ShowsTheProgressInTheZone)
{
    UIEcoModeComponent::start();
    const std::tuple<int, int, float> cases[] = {{5, 1, 25}, {5, 5, 100}, {5, 6, 15}, {10, 1, 15}, {0, 1, 25}};
    for (const auto& [waves, wave, percent] : cases) {
        zone.StageCount = waves;
        stage.setWave(wave);
        mode()->setWaveNavi(true);
        EXPECT_EQ(shown<LoadingBar>("waveBar")->getPercent(), percent) << wave << " of " << waves;
    }
    zone.ZoneNum = 13;
    mode()->setStageBoss();
    EXPECT_EQ(shown<LoadingBar>("waveBar")->getPercent(), 100);
    EXPECT_EQ(shown<Text>("zone")->getString(), "Zone 13");
}

TEST_F(PowerSave, ChallengesTheBossesOfTheHighestZoneUnlessToldNotTo)
{
    UIEcoModeComponent::start();
    EXPECT_TRUE(stage.isAutoMode());
    tap("EcoMode_AutoBossMode");
    EXPECT_FALSE(stage.isAutoMode());

    mode()->offEcoMode();
    stage.setStageAutoMode(true, false);
    UIEcoModeComponent::start();
    EXPECT_FALSE(stage.isAutoMode());

    mode()->offEcoMode();
    stage.setPlayStageData(nullptr);
    UIEcoModeComponent::start();
    EXPECT_EQ(shown("EcoMode_AutoBossMode"), nullptr);
}

TEST_F(PowerSave, StartsOnlyOnTheStage)
{
    enter(KorvoSceneController::Tower);
    UIEcoModeComponent::start();
    EXPECT_FALSE(EcoModeController::getInstance()->isOn());
}

TEST_F(PowerSave, ListsOnlyEquipmentThatThePlayerStillOwns)
{
    using DB::Struct::Item::UserData;
    const DB::Struct::Item::BasicData sword;
    UserData first, second;
    first.BasicData = second.BasicData = &sword;
    auto* list = add(EcoDropList::create({400, 80}));
    list->show({&first, &second});
    list->show({&second});

    const auto slots = list->getChildren();
    ASSERT_EQ(slots.size(), 2u);
    EXPECT_EQ(slots[0]->getUserData().as<UserData>(), &second);
    EXPECT_FALSE(slots[1]->isVisible() || slots[1]->getUserData());
}

}  // namespace
