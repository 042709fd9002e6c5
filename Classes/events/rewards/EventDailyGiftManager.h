#pragma once

#include "engine/core/Pending.h"
#include "engine/core/Value.h"
#include "foundation/Singleton.h"

/// The gifts for signing in day after day.
class EventDailyGiftManager : public Singleton<EventDailyGiftManager> {
public:
    engine::ValueList rewards;   ///< of the last claim, for the gift popups
};
