#include "app/GameController.h"
#include "battle/characters/CharHpBarObject.h"
#include "battle/characters/CharMotion.h"
#include "battle/characters/CharObject.h"
#include "battle/stage/StageController.h"
#include "engine/skeleton/Skeleton.h"
#include "foundation/KorvoObjectController.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "menu/portraits/UIBottomHero.h"
#include "server/Player.h"
#include "tests/PlayerTest.h"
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

TEST_F(PartyOnStage, DeadHeroesRespawnInvulnerableOnceAllAreDead)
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

TEST_F(PartyOnStage, ATombstoneReplacesTheFigureUntilItRevives)
{
    CharMotion* motion = captain()->getCharMotion();
    PlayHold hold;
    hold.take();
    motion->playMotion(CharCode::Death);
    motion->playMotion(CharCode::Smoke);
    play(0.15);
    shot("smoke");
    motion->playMotion(CharCode::Tombstone);
    play(0.5);
    shot("tombstone");
    const Node* tombstone = captain()->getChild("res/local/spine/character/fx/tombstone/");
    ASSERT_TRUE(tombstone);
    EXPECT_TRUE(tombstone->isVisible());
    EXPECT_FALSE(motion->getTestAnimation()->isVisible());

    motion->playMotion(CharCode::Regen);
    play(1);
    EXPECT_FALSE(tombstone->isVisible());
    EXPECT_FALSE(captain()->getChild("res/local/spine/character/fx/bounce/")->isVisible());
    EXPECT_TRUE(motion->getTestAnimation()->isVisible());
}

using SavedParty = PlayerTest;

TEST_F(SavedParty, AHerosShadowFacesThePartyAndApproachesIt)
{
    startAs("mid", ";set_zone_num,75");
    const auto& field = *KorvoObjectController::getInstance();
    CharObject* shadow = nullptr;
    ASSERT_TRUE(playUntil([&] { return (shadow = field.findCharID(IdentityType::Mob, 10200101)) != nullptr; }));
    EXPECT_LT(shadow->getScaleX(), 0);
    EXPECT_LT(shadow->getHpBar()->getScaleX(), 0) << "mirrored twice, so it is readable";
    EXPECT_TRUE(playUntil([&] {
        return std::ranges::any_of(field.findCharSpawn(IdentityType::Hero),
                                   [&](const CharObject* hero) { return shadow->isInRange(*hero); });
    }));
    shot("shadow");

    shadow->reset();
    EXPECT_EQ(std::pair(shadow->getScaleX(), shadow->getHpBar()->getScaleX()), std::pair(1.f, 1.f));
}

TEST_F(SavedParty, TheWardrobeShowsThatARefusedSkinWasTakenOffAgain)
{
    constexpr int kSecondSkin = 30505011;
    startAs("mid");
    walk("tap btn_menu_hero\ntap hero_10100501\ntap btn_fashion\ntap skin_1");
    server::setOwned(stored(), server::Skin, kSecondSkin, 0);
    walk("tap skin_1/btn_wear\nwait 1\nexpect skin_0/iconEquip\nexpect no skin_1/iconEquip");

    server::setOwned(stored(), server::Skin, kSecondSkin, 1);
    walk("tap skin_1\ntap skin_1/btn_wear\nwait 1\nexpect skin_1/iconEquip\nback\nwait 1\nback\nwait 1\nback\nwait 1");
    shot("new_skin");
}

}  // namespace
