#pragma once

#include "hero/model/HeroData.h"

#include <map>

class HeroPassiveSlot;
class PLoadingBar;
namespace engine {
class ScrollView;
}

/// A hero's skills in a row, one for each grade, on a bar that is filled up to the next one to be unlocked.
class PassiveTrack {
public:
    void createIn(engine::ScrollView* view);
    void show(const DB::Struct::Hero::UserData& hero);

    const std::map<int, HeroPassiveSlot*>& getSlots() const { return slots_; }  ///< by grade

private:
    engine::ScrollView* view_ = nullptr;
    PLoadingBar* bar_ = nullptr;
    std::map<int, HeroPassiveSlot*> slots_;
};
