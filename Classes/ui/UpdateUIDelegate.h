#pragma once

#include "engine/core/Payload.h"

/// What has happened. The sender defines what the data is; a feature names further kinds itself: `constexpr UpType kHideTabs{11};`
enum class UpType : int {
    Refresh = 0,
    Select = 1,
    BuildUp = 2,
    GradeUp = 3,
    Remove = 5,  ///< also for an extraction
    Make = 6,
    Change = 7,
    BuySlot = 8,
    Skin = 9,
    PartyPassive = 10,
};

/// The owner of a row or a popup, which is told what has changed there. It is an engine object: keep it as an engine::Weak.
class UpdateUIDelegate {
public:
    virtual ~UpdateUIDelegate() = default;
    virtual void updateUI(UpType kind, const engine::Payload& data) = 0;
};
