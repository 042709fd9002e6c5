#pragma once

#include "engine/core/Json.h"
#include "foundation/Singleton.h"
#include "items/data/OwedRewards.h"
#include "partner/ActivityData.h"

#include <optional>

/// Events sent when the player's progress in an activity arrives.
namespace ActivityEvent {
inline constexpr const char* SevenDayGift = "recv11031";
inline constexpr const char* Wheel = "recv11041";
inline constexpr const char* WheelSpun = "recv11042";  ///< with a WheelSpin
inline constexpr const char* Exploration = "recv11061";
inline constexpr const char* TaskBoard = "recv11071";
inline constexpr const char* HundredDraws = "recv11091";
inline constexpr const char* HundredDrawRolled = "recv11092";
inline constexpr const char* HundredDrawClaimed = "recv11093";
}  // namespace ActivityEvent

/// The result of a spin of the prize wheel. The receiver takes what was won and shows it once the wheel has stopped.
struct WheelSpin {
    int prizeId = 0;  ///< 0 if the answer has none
    OwedRewards won = {};
};

/// The client's copy of the server's activities: the partner's events and the shop's hundred draws. Every message replaces the data
/// that it has, so keep ids, not pointers.
class DBStructActivity : public Singleton<DBStructActivity> {
public:
    enum ActivityType : int { SevenDayGift = 1, NewPresent = 2, BlockAdventure = 4, ForgeTask = 5 };
    using List = const engine::json::Value&;

    // The tables, sorted by id; the board's by Sort.
    void handle10200(List list);
    void handle10201(List list);
    void handle10202(List list);
    void handle10203(List list);
    void handle10204(List list);
    void handle10205(List list);
    void handle10206(List list);

    // The player's progress. Anything missing from a message stays as it was.
    void handle11031(List list);
    void handle11041(List list, bool isSpin);  ///< a spin has only the prize that was drawn
    void handle11061(List list);
    void handle11071(List list);
    void handle11091(List list);
    void handle11092(List list);
    void handle11093(List list);

    void reset() { *this = {}; }

    std::vector<DB::Struct::BaseActivity> baseActivityArray;
    std::vector<DB::Struct::BaseActivitySevenDayGift> baseActivitySevenDayGiftArray;
    std::vector<DB::Struct::BaseActivityNewPresent> baseActivityNewPresentArray;
    std::vector<DB::Struct::BaseActivityLimitTimeGift> baseActivityLimitTimeGiftArray;
    std::vector<DB::Struct::BaseActivityBlockAdventure> baseActivityBlockAdventureArray;
    std::vector<DB::Struct::BaseActivityForgeTask> baseActivityForgeTaskArray;
    std::vector<DB::Struct::BaseHundredDraw> baseHundredDrawArray;

    std::optional<DB::Struct::SevenDayGiftUserData> sevenDayGiftUserData;
    std::optional<DB::Struct::NewPresentUserData> newPresentUserData;
    std::optional<DB::Struct::BlockAdventureUserData> blockAdventureUserData;
    std::optional<DB::Struct::ForgeTaskUserData> forgeTaskUserData;
    std::vector<DB::Struct::HundredDraw> hundredDrawArray;
};
