#pragma once

#include "engine/ui/Layout.h"
#include "menu/UINoticeDelegate.h"

namespace engine {
class Sprite;
}

/// The lobby's tabs, and the views inside two of them.
enum class PvPMenu : int {
    Main = 0,
    Ranking,
    Log,
    Party,
    Shop,
    RankAll = 6,
    RankLevel,
    RankPrevSeason,
    ShopHonor,
    ShopLimited,
    ShopStones
};

/// The button of a tab or a view: icon, caption and the red dot of its content.
class PvPMenuButton : public engine::Layout, public UINoticeDelegate {
public:
    bool init(PvPMenu menu, engine::Size size);

    PvPMenu getMenu() const { return menu_; }
    void selectedMenuButton(bool selected, bool open);  ///< ignores touches if it isn't open

    void onState(UINoticeState state) override;

private:
    PvPMenu menu_ = {};
    engine::Sprite* face_ = nullptr;
    engine::Sprite* icon_ = nullptr;
};
