#pragma once

#include "engine/scene/Events.h"
#include "foundation/Singleton.h"
#include "partner/DBStructActivity.h"

/// The hundred draws: offers that open with the zones. Of each the player draws up to three boxes of heroes, and keeps one.
/// The server rolls; the activity store holds what it tells.
class HundredDrawController : public Singleton<HundredDrawController> {
public:
    static constexpr int kBoxes = 3;

    struct Box {
        int id = 0;     ///< of its offer
        int index = 0;  ///< from 1; 0 is none
    };

    static const std::vector<DB::Struct::BaseHundredDraw>& getActivities();
    static const DB::Struct::HundredDraw* getDrawInfoById(int id);            ///< null before its first draw
    static const DB::Struct::HundredDrawLog* getDrawList(int id, int index);  ///< good until the next answer
    static bool isReached(const DB::Struct::BaseHundredDraw& activity);       ///< its zone: only then can it be drawn
    static bool isOpen(const DB::Struct::BaseHundredDraw& activity);          ///< reached, or begun
    static bool isClaimed(int id);
    static bool isClaimedAll();
    static bool checkNotice();    ///< whether an offer waits
    static Box getNextFreeBox();  ///< of the first offer that waits

    void send11092(int id, int index);  ///< draws that box
    void send11093(int id, int index);  ///< keeps it

    static void updateMainIcon();
    void reset() { listeners_.clear(); }

private:
    void send(int command, Box box);

    std::vector<engine::Subscription> listeners_;
};
