#include "battle/hud/BossHPBar.h"
#include "battle/hud/UIModeExit.h"
#include "battle/hud/UIModeStartComponent.h"
#include "battle/hud/UIScoreComponent.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/Text.h"
#include "foundation/FindComponent.h"
#include "tests/InterfaceTest.h"

using namespace engine;

namespace {

using BattlePanels = InterfaceTest;

TEST_F(BattlePanels, TheStartOverlayHoldsPlayOnceUntilItIsTapped)
{
    int starts = 0;
    auto* overlay = FindComponent::find<UIModeStartComponent>(root()->getMenuUI(), "UIModeStartComponent");
    overlay->reloadUI();
    overlay->exitCallback([&] { ++starts; });
    EXPECT_EQ(holds(), 1);
    for (int taps = 0; taps < 2; ++taps) {
        tap(Vec2{360, 640});
        settle();
    }
    EXPECT_EQ(std::pair(starts, holds()), std::pair(1, 0));
}

TEST_F(BattlePanels, TheExitButtonStaysIfTheModeAsksFirst)
{
    auto* score = FindComponent::find<UIScoreComponent>(root()->getMenuUI(), "UIScoreComponent");
    score->start();
    score->addScore(1234567);
    settle();
    shot("score");
    auto* exit = shown<UIModeExit>("UIModeExit");
    tap(exit);
    EXPECT_FALSE(exit->isVisible());

    int exits = 0;
    exit->exitCallback = [&] { ++exits; };
    exit->show();
    settle();
    tap(exit);
    EXPECT_EQ(exits, 1);
    EXPECT_TRUE(exit->isVisible());
}

TEST_F(BattlePanels, TheBossBarShowsTheCurrentLine)
{
    auto* bar = add(BossHPBar::create());
    const struct {
        int health;
        float percent;
        bool hasCounter;
    } kCases[] = {{1000, 100, true}, {955, 55, true}, {900, 100, true}, {40, 40, false}, {0, 0, false}, {-5, 0, false}};
    for (const auto& [health, percent, hasCounter] : kCases) {
        bar->update(BossHPBar::HPType::HP, health, 1000);
        EXPECT_EQ(shown<LoadingBar>("bar_hp")->getPercent(), percent) << health;
        EXPECT_EQ(shown<Text>("lbl_lines")->getString().empty(), !hasCounter) << health;
    }
    for (int hit = 0; hit < 2; ++hit) {
        bar->playAction(BossHPBar::HPActionType::Damage, 7);
        EXPECT_TRUE(shown("lbl_damage")) << hit;
        play(1);
        EXPECT_FALSE(shown("lbl_damage"));
    }
}

}  // namespace
