#pragma once

#include "engine/core/Payload.h"

/// Notified when a purchase has ended. Must be an engine object: keep it as an engine::Weak.
class ShopUpdateDelegate {
public:
    virtual ~ShopUpdateDelegate() = default;
    virtual void updateShop(const engine::Payload& result) = 0;  ///< 0 if it was completed, 1 if it failed
};
