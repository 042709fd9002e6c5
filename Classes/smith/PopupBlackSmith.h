#pragma once

#include "ui/popups/PopupInterface.h"

/// Where equipment is crafted.
class PopupBlackSmith : public PopupInterface {
public:
    int returnInventoryType = 0;  ///< the tab of the bag that opens again when it closes; 0 for none
};
