#pragma once

#include "engine/core/Pending.h"

#include <string>

/// A line of text that shows for a moment.
class SimpleNotification {
public:
    static void showNoti(const std::string& text) { (void)text; PENDING("the toast"); }
};
