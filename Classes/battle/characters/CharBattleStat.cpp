/*
 * Combines the bonuses of buff containers and loose bonuses into one value per stat. Each change
 * updates the lists first and then has recompute() rebuild the affected stats from everything
 * left. The icons follow the containers; loose bonuses have none.
 */
#include "battle/characters/CharBattleStat.h"

#include "stats/BTSContainer.h"

#include <set>

using STAT::kFullRate;

void CharBattleStat::reloadStat(STAT::Container* container)
{
    auto* buff = dynamic_cast<BTSContainer*>(container);
    if (!buff) return;
    Bonuses bonuses;
    for (const BTSClass* stat : buff->getStatList()) bonuses.emplace_back(STAT::typeOf(stat->getStatType()), stat->getStatValue());

    // Holds the old and the new bonuses, so a stat that the container no longer has is
    // recalculated too.
    Bonuses changed = bonuses;
    if (const auto known = std::ranges::find(applied_, buff, &Applied::container); known != applied_.end()) {
        changed.insert(changed.end(), known->bonuses.begin(), known->bonuses.end());
        known->bonuses = std::move(bonuses);
        if (icons_) icons_->removeBuffUI(buff);
    } else {
        applied_.push_back({buff, std::move(bonuses)});
    }
    recompute(changed);
    if (icons_) icons_->addBuffUI(buff);
}

void CharBattleStat::releaseStat(STAT::Container* container)
{
    const auto known = std::ranges::find_if(applied_, [container](const Applied& each) { return each.container == container; });
    if (known == applied_.end()) return;
    // Taken out before the erase, because recompute() needs the released types but must no longer
    // count their values.
    const Applied released = std::move(*known);
    applied_.erase(known);
    recompute(released.bonuses);
    if (icons_) icons_->removeBuffUI(released.container);
}

void CharBattleStat::changeStat(STAT::Group group, int type, FloatsInteger value, bool add)
{
    if (group != getGroup()) return;
    const std::pair bonus(type, value);
    // Equal bonuses are kept as separate entries, and a removal takes out just one of them.
    if (add)
        loose_.push_back(bonus);
    else if (const auto known = std::ranges::find(loose_, bonus); known != loose_.end())
        loose_.erase(known);
    recompute({bonus});
}

// Always calculated from all bonuses: undoing one by division or subtraction would drift, and fail once a limit was reached.
void CharBattleStat::recompute(const Bonuses& changed)
{
    std::set<int> done;
    for (const auto& change : changed) {
        const int type = change.first;
        if ((!isMultiplied(type) && !isSummed(type)) || !done.insert(type).second) continue;

        std::optional<FloatsInteger> total;
        const auto count = [&](const Bonuses& bonuses) {
            for (const auto& [stat, value] : bonuses) {
                if (stat != type) continue;
                // Sums start at 0 and factors at 1: two multiplied bonuses of a fifth of kFullRate
                // give 1.2 * 1.2 = 1.44. The lower bound keeps a reduction beyond kFullRate from
                // making the factor negative.
                total = isSummed(type) ? total.value_or(0) + value
                                       : total.value_or(1) * std::max(value + kFullRate, FloatsInteger::ZERO) / kFullRate;
            }
        };
        for (const Applied& buff : applied_) count(buff.bonuses);
        count(loose_);
        setStatValue(type, total.value_or(0) > FloatsInteger(1, -4) ? *total : 0);
    }
}

void CharBattleStat::setUIBTSDelegate(HeroBTSUIDelegate* icons)
{
    icons_ = icons;
    if (!icons) return;
    for (const Applied& buff : applied_) icons->addBuffUI(buff.container);
}

void CharBattleStat::resetStatValue()
{
    // The list is emptied before the loop, so a releaseStat() arriving during it finds nothing and
    // cannot disturb the iteration.
    for (const Applied& buff : std::exchange(applied_, {})) {
        if (icons_) icons_->removeBuffUI(buff.container);
        buff.container->removeReloadDelegate(this);
    }
    loose_.clear();
    icons_ = nullptr;
    CharStatInterface::resetStatValue();
}
