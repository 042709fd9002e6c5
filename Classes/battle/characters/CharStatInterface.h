#pragma once

#include "battle/characters/CharBaseComponent.h"

#include <map>

/// One of a character's three layers of stats. Changes are passed on: from base and battle to result, from result to the character.
class CharStatInterface : public CharBaseComponent, public STAT::SetStatDelegate {
public:
    using Stats = std::map<int, FloatsInteger>;  ///< by STAT::Type

    FloatsInteger getStatValue(int type) const
    {
        const auto found = values_.find(type);
        return found == values_.end() ? FloatsInteger() : found->second;
    }
    const Stats& getStatValueList() const { return values_; }
    STAT::Group getGroup() const { return group_; }

    virtual void resetStatValue() { values_.clear(); }  ///< without notifying anybody
    void onRemove() override { resetStatValue(); }

protected:
    explicit CharStatInterface(STAT::Group group) : group_(group) {}

    void setStatValue(int type, FloatsInteger value)
    {
        values_[type] = value;
        passStatOn(group_, type, value);
    }

    /// Buffs multiply these stats, and add to the others used in a fight.
    static constexpr bool isMultiplied(int type)
    {
        return type >= STAT::Attack && type <= STAT::SkillDamage && type != STAT::CriticalChance;
    }
    static constexpr bool isSummed(int type)
    {
        return type == STAT::CriticalChance || (type >= STAT::HealthDrain && type <= STAT::Resistance);
    }

private:
    STAT::Group group_;
    Stats values_;
};
