#pragma once

#include "engine/core/Pending.h"
#include "engine/ui/Layout.h"

/// A side button, by the number of the content that it opens.
enum class SideMenu : int { StageAuto = -1, UserInventory = 150000 };

/// A button at the side of the play screen.
class UISideMenuBase : public engine::Layout {};

/// The one that opens the inventory. Gained equipment flies into it.
class UISideMenuUserInven : public UISideMenuBase {
public:
    void setCollectAnimation(bool) { PENDING("the side buttons"); }
};

class UISideMenuFactory {
public:
    static constexpr int kNoSide = -1;

    /// Null for a number that has no button.
    static UISideMenuBase* create(SideMenu, [[maybe_unused]] int side)
    {
        PENDING("the side buttons");
        return nullptr;
    }
};
