#include "app/GameEvents.h"
#include "app/power_save/UIEcoModeComponent.h"
#include "battle/stage/StageController.h"
#include "desktop/Workers.h"
#include "tests/PlayerTest.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

/// A phone that is left alone during the fight, for MINUTES=480 or by default for a few.
class Unwatched : public PlayerTest, public testing::WithParamInterface<const char*> {
protected:
    /// Returns the number of kills. Popups are closed, unless the screen is black.
    static int fight(bool savesPower)
    {
        StageController::getInstance()->setStageAutoMode(true, true);
        if (savesPower) UIEcoModeComponent::start();
        int kills = 0;
        const auto killed = Events::listen(event::kMobDeath, [&](const Payload&) { ++kills; });
        const char* wanted = std::getenv("MINUTES");
        for (int second = 0; second < 60 * (wanted ? toInt(wanted) : 5); ++second) {
            for (int frame = 0; frame < 20; ++frame) {
                desktop::waitForWorkers();
                Director::step(1.0 / 20);
            }
            if (!savesPower && second % 10 == 0) UIController::getInstance()->backPopup();
        }
        return kills;
    }
};

TEST_P(Unwatched, PowerSavingEarnsAsMuchAsFighting)
{
    startAs(GetParam());
    const server::Json saved = stored();
    const std::int64_t begin = server().now();
    const int watched = fight(false);
    stored() = saved;
    Clock::setUnixTime(begin);  // so that the buffs last as long as in the first run
    restart();
    const int unwatched = fight(true);
    std::printf("%s: %d %d zone %d\n", GetParam(), watched, unwatched, StageController::getInstance()->getHighZoneNum());
    EXPECT_GT(unwatched, watched * 0.9);
}

INSTANTIATE_TEST_SUITE_P(Players, Unwatched, testing::Values("new", "mid", "late"));

}  // namespace
