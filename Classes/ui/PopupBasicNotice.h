#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Pending.h"

#include <string>

/// A notice with a title, a text and up to two buttons.
class PopupBasicNotice {
public:
    enum ButtonPoint : int { First = 1, Second = 2 };

    void setButton(ButtonPoint point, const std::string& picture, const std::string& caption) { (void)point, (void)picture, (void)caption; PENDING("the notice popup"); }
    void onButton(ButtonPoint point, engine::Callback<void()> tapped) { (void)point, (void)tapped; PENDING("the notice popup"); }
};
