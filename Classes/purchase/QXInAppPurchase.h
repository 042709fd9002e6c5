#pragma once

#include "engine/core/Pending.h"
#include "engine/net/Http.h"
#include "net/GateRequests.h"

/// Hands a purchase's receipt to the gate server.
class QXInAppPurchase : public QXHttpData {
protected:
    engine::HttpRequest build(const engine::ValueMap&) override
    {
        PENDING("the receipt request");
        return {};
    }
};
