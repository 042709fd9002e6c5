#pragma once

#include "foundation/DelegateList.h"
#include "foundation/FloatsInteger.h"

/// Is told of every change in what the player owns. `value` is the new total; `change` is 0 if no amount is to be shown.
/// `subId` is the item id again, except for hero stones: there it is the hero's id, or 0 for the stones of all heroes.
class UserResDelegate : public Delegate {
public:
    virtual void update(int itemId, int subId, int value, int change, bool isGain) = 0;
    virtual void update(int itemId, int subId, FloatsInteger value, FloatsInteger change, bool isGain) = 0;  ///< gold, kcoin, wood
    virtual void updateItem(int category, int id) = 0;                                                       ///< a hero or equipment

protected:
    ~UserResDelegate() = default;
};
