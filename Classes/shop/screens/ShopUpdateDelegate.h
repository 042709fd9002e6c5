#pragma once

#include "engine/core/Payload.h"

/// Hears that a purchase has ended. An engine object; keep it as an engine::Weak.
class ShopUpdateDelegate {
public:
    virtual ~ShopUpdateDelegate() = default;
    virtual void updateShop(const engine::Payload& result) = 0;  ///< 0 when it was completed, 1 when it failed
};
