#pragma once

#include "battle/characters/CharStatInterface.h"

/// The stats with which a character fights: its own, combined with its buffs.
class CharResultStat : public CharStatInterface {
public:
    CharResultStat() : CharStatInterface(STAT::Group::Result) {}

    void changeStat(STAT::Group group, int type, FloatsInteger value, bool add) override;

private:
    static FloatsInteger resultValue(int type, FloatsInteger base, FloatsInteger battle);
};
