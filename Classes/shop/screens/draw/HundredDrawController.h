#pragma once

#include "engine/scene/Events.h"
#include "foundation/Singleton.h"
#include "partner/DBStructActivity.h"

/// The hundred draws: offers that open along the zones. In each, the player draws up to three boxes of heroes, and keeps one.
/// The server draws the heroes; the activity store has the results.
class HundredDrawController : public Singleton<HundredDrawController> {
public:
    static constexpr int kBoxes = 3;

    struct Box {
        int id = 0;     ///< of its offer
        int index = 0;  ///< from 1; 0 means none
    };

    static const std::vector<DB::Struct::BaseHundredDraw>& getActivities();
    static const DB::Struct::HundredDraw* getDrawInfoById(int id);            ///< null before its first draw
    static const DB::Struct::HundredDrawLog* getDrawList(int id, int index);  ///< valid until the next answer
    static bool isReached(const DB::Struct::BaseHundredDraw& activity);       ///< its zone was reached, so it can be drawn
    static bool isOpen(const DB::Struct::BaseHundredDraw& activity);          ///< its zone was reached, or it was begun
    static bool isClaimed(int id);
    static bool isClaimedAll();
    static bool checkNotice();    ///< whether an offer is waiting
    static Box getNextFreeBox();  ///< of the first offer that is waiting

    void send11092(int id, int index);  ///< draws this box
    void send11093(int id, int index);  ///< keeps this box

    static void updateMainIcon();
    void reset() { listeners_.clear(); }

private:
    void send(int command, Box box);

    std::vector<engine::Subscription> listeners_;
};
