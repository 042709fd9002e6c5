#pragma once

#include "engine/ui/Layout.h"

#include <array>

class CustomUI;

/// The current zone and the next three, each with its reward. A tap opens the list of zones there.
class ContainerZoneNavi : public engine::Layout {
public:
    static ContainerZoneNavi* create() { return engine::make<ContainerZoneNavi>(); }
    bool init() override;

    void reloadZoneNavi();

    static std::string getRewardIcon(int zoneNumber);  ///< loaded for the menu layer; empty for a zone without a reward

private:
    CustomUI* createZoneNaviSlot(bool isCurrent);
    void addArrow(bool isAnimated, float x);

    std::array<CustomUI*, 4> slots_ = {};
};
