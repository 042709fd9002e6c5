#include "app/AudioManager.h"
#include "app/TimeEventManager.h"
#include "app/TimeManager.h"
#include "purchase/ads/AdPButton.h"
#include "tests/net/ConnectionTest.h"
#include "ui/Screen.h"

namespace {

class Ads : public ConnectionTest {
public:
    Ads()
    {
        loadTables();
        signIn();
        enterPlay();
    }

    void show(int adType, int platform = AdPlatform::Host)
    {
        ads.showAd(platform, adType, [this](int reward) { heard.push_back(reward); });
    }
    static void waitForReward()
    {
        play(0.8);
        settle();
    }
    static bool isMusicOn() { return AudioManager::getInstance()->getSoundOnOff(AudioManager::SoundType::Music); }

    AdController& ads = *AdController::getInstance();
};

}  // namespace

TEST_F(Ads, AnAdPaysEvenAfterAChangeOfSceneAndRestoresMusicAndHolds)
{
    show(AdType::Wagon);
    EXPECT_FALSE(isMusicOn());
    showScene(engine::Scene::create());
    GameController::getInstance()->holdPlay();
    waitForReward();

    EXPECT_EQ(heard, Codes{AdType::Wagon});
    EXPECT_EQ(server::goalCount(player(), server::AdsWatched), 1);
    EXPECT_TRUE(isMusicOn());
    EXPECT_EQ(GameController::getInstance()->getGameState(GameState::Held), 1);
    EXPECT_FALSE(ads.isReady(AdPlatform::Host, true));
    EXPECT_TRUE(ads.isReady(AdPlatform::Host, false));
}

TEST_F(Ads, EveryCallerIsAnsweredOnce)
{
    show(AdType::Wagon, 7);
    ads.showAd(AdPlatform::Host, AdType::StageResult, [this](int reward) {
        heard.push_back(reward);
        show(AdType::OfflineReward);
    });
    show(AdType::Wagon);
    waitForReward();
    waitForReward();
    show(AdType::None);
    waitForReward();
    EXPECT_EQ(heard, (Codes{0, 0, AdType::StageResult, AdType::OfflineReward, 0}));
    EXPECT_EQ(server::goalCount(player(), server::AdsWatched), 2);
}

TEST_F(Ads, TwoPassesReplaceTheAd)
{
    auto* purse = UserResourceManager::getInstance();
    purse->addUserRes(ItemId::AdCount, ItemCategory::AdCount, 1);
    EXPECT_FALSE(ads.isAdvertiseSkip());
    purse->addUserRes(ItemId::AdCount, ItemCategory::AdCount, 1);
    show(AdType::Wagon);
    EXPECT_TRUE(isMusicOn());
    waitForReward();
    EXPECT_EQ(heard, Codes{AdType::Wagon});
}

TEST_F(Ads, TheButtonWaitsOutTheCoolTimeAndTheDaysLimit)
{
    auto* button = ui::add(UIController::getInstance()->getMenuUI(), AdPButton::create());
    button->initButtonTexture(ButtonLook::Green + ButtonLook::Big);
    button->setAdButton(AdType::Wagon);
    EXPECT_TRUE(button->isTouchEnabled());
    shot("ad_ready");

    show(AdType::Wagon);
    waitForReward();
    ASSERT_EQ(ask(V2Type::UserAdvertiseList), 0);
    button->setAdButton(AdType::Wagon);
    auto* ad = ads.getAdDataByType(AdType::Wagon);
    EXPECT_EQ(ad->RewardCount, 1);
    EXPECT_FALSE(button->isTouchEnabled());
    shot("ad_cooling");
    engine::Clock::advance(60.0 * ad->LimitTime);
    for (int pass = 0; pass < 2; ++pass) TimeEventManager::getInstance()->basicUpdate(0.1f);  // the first pass after a new delegate is lost
    EXPECT_TRUE(button->isTouchEnabled());

    for (int view = ad->RewardCount; view < ad->RewardLimit; ++view) ads.noteView(AdType::Wagon);
    engine::Clock::advance(60.0 * ad->LimitTime);
    button->reloadUI();
    EXPECT_FALSE(button->isTouchEnabled());
    ad->TimeUpdate -= 24 * 3600;
    button->reloadUI();
    EXPECT_TRUE(button->isTouchEnabled());
}
