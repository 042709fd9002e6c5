#pragma once

#include "engine/scene/Node.h"
#include "hero/screens/HeroStatList.h"
#include "stats/Stat.h"

/// A titled frame with a hero's stats, five at a time, and arrows that show where there are more. For ContainerHeroBasic.
class ContainerHeroStat : public engine::Node {
public:
    static ContainerHeroStat* create(engine::Size size);

    void setHeroID(int heroId) { list_.show(heroId); }
    void updateStat(STAT::Group, int statType, FloatsInteger value, bool) { list_.setValue(statType, value); }

private:
    void createUI();

    HeroStatList list_;
};
