#include "battle/characters/CharHpBarObject.h"
#include "battle/characters/CharObject.h"
#include "battle/stage/StageController.h"
#include "foundation/KorvoObjectController.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "menu/portraits/UIBottomHero.h"
#include "tests/scenes/BootTest.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

constexpr int kCaptain = 10100501;

/// A new player's party, in its first wave.
class PartyOnStage : public StageTest {
protected:
    void SetUp() override
    {
        StageTest::SetUp();
        play(1);
        UIController::getInstance()->allDirectClosePopup();
        ASSERT_TRUE(playUntil([this] { return holds() == 0 && captain(); }));
    }

    CharObject* captain() const { return field.findCharID(IdentityType::Hero, kCaptain); }

    KorvoObjectController& field = *KorvoObjectController::getInstance();
};

TEST_F(PartyOnStage, ANewLevelReachesTheFighter)
{
    const FloatsInteger attack = captain()->getPlayAd();
    const FloatsInteger health = captain()->getHpBar()->getBaseHp();
    KorvoHeroClassManager::getInstance()->heroLevelUp(kCaptain, 1);
    play(1);
    EXPECT_GT(captain()->getPlayAd(), attack);
    EXPECT_GT(captain()->getHpBar()->getBaseHp(), health);
}

TEST_F(PartyOnStage, AnEmptyPlaceKeepsItsSkillSlot)
{
    auto* portrait = scene()->getChild<UIBottomHero>("portrait_4");
    portrait->setData(0);
    EXPECT_TRUE(portrait->getChild("heroSkillSlot")->isVisible());
    EXPECT_FALSE(portrait->getChild("heroElementType")->isVisible());
}

TEST_F(PartyOnStage, TheFallenStayDownUntilAllHaveFallenAndThenComeBackInvulnerable)
{
    const auto* portrait = scene()->getChild<UIBottomHero>("portrait_4");
    captain()->death();
    play(2);
    EXPECT_FALSE(captain());
    EXPECT_TRUE(portrait->isDead());

    ASSERT_TRUE(playUntil([] { return holds() == 0; }));
    for (CharObject* hero : field.findCharSpawn(IdentityType::Hero)) hero->death();
    ASSERT_TRUE(playUntil([this] { return captain() != nullptr; }));
    EXPECT_EQ(field.getCharSpawnCount(IdentityType::Hero), 3);
    EXPECT_EQ(StageController::getInstance()->getWave(), 1);
    EXPECT_TRUE(captain()->isHoly());
    EXPECT_FALSE(portrait->isDead());
}

}  // namespace
