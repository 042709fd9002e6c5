#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

/// The pages of help behind the "?" buttons.
class UserTipsController : public Singleton<UserTipsController> {
public:
    void showTips(int /*contentId*/) { PENDING("the pages of tips"); }
};
