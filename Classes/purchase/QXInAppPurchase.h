#pragma once

#include "net/GateRequests.h"

/// Sends a store's "receipt" and "signature" to the gate server. Purchases reach the game server through their orders instead.
/// Nothing sends it yet.
class QXInAppPurchase : public QXHttpData {
protected:
    engine::HttpRequest build(const engine::ValueMap& parameters) override;
};
