#pragma once

#include "engine/core/Pending.h"
#include "engine/core/Value.h"
#include "foundation/Singleton.h"

namespace DB::Struct::Event {

/// How far the player is in one part of a gift programme.
struct UserData {
    int PartId = 0;
    int DailyCount = 0;
};

}  // namespace DB::Struct::Event

/// The gifts for signing in day after day.
class EventDailyGiftManager : public Singleton<EventDailyGiftManager> {
public:
    enum GiftType : int { Daily = 1, Event = 2 };

    /// The current part; null when there is none.
    const DB::Struct::Event::UserData* getUseUserPartData(GiftType /*type*/) const
    {
        PENDING("the gift tables");
        return nullptr;
    }

    engine::ValueList rewards;  ///< of the last claim, for the gift popups
};
