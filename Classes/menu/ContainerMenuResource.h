#pragma once

#include "engine/scene/Node.h"
#include "menu/resources/ResourceCounters.h"

/// The strip of counters inside a menu screen, 42 high and 220 wide per counter. Its position is the middle of its bottom edge.
class ContainerMenuResource : public engine::Node {
public:
    static constexpr int kLeagueShop = 81400;

    static ContainerMenuResource* create() { return engine::make<ContainerMenuResource>(); }

    /// Shows the currencies of a screen: the hero list, a hero's screen with that hero's stones, a party tab, or the league's shop.
    void setMenuResource(int menuId, int heroId = 0);

private:
    int menuId_ = 0;
    int heroId_ = 0;
    ResourceCounters counters_;
};
