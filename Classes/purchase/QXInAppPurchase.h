#pragma once

#include "net/GateRequests.h"

/// Hands a store's "receipt" and its "signature" to the gate server. Purchases reach the game server by their orders instead.
/// Nothing here sends it yet.
class QXInAppPurchase : public QXHttpData {
protected:
    engine::HttpRequest build(const engine::ValueMap& parameters) override;
};
