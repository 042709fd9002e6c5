#include "stats/BTSContainer.h"

#include "app/TimeEventManager.h"
#include "data/DataHelper.h"
#include "stats/BTSManager.h"

#include <cmath>

using DB::Struct::StatData;
using STAT::Category;

BTSContainer::BTSContainer(Category category, engine::ValueMap parameters)
    : Container(STAT::Group::Battle, category, 0), parameters_(std::move(parameters))
{
    id_ = parameter("ContainerId");
    rebuild();
}

int BTSContainer::parameter(std::string_view key) const { return VMHelper::getInt(parameters_, key, 0); }

void BTSContainer::setParam(engine::ValueMap parameters)
{
    if (!parameters.empty()) parameters_ = std::move(parameters);
}

std::vector<const BTSClass*> BTSContainer::getStatList() const
{
    std::vector<const BTSClass*> stats;
    for (const BTSClass& stat : stats_) stats.push_back(&stat);
    return stats;
}

FloatsInteger BTSContainer::valueOf(const StatData& row) const
{
    const int level = parameter("Build");
    if (category_ == Category::Skill) return row.getSkillRate(level);
    if (category_ != Category::Support) return row.getRate(level);
    return row.getRate(level) * DB::table<DB::StatDB>().getFactors(parameter("Grade")).SupportRate / STAT::kFullRate;
}

void BTSContainer::rebuild()
{
    stats_.clear();
    const auto& rows = DB::table<DB::StatDB>().getStatList(parameter("StatGroupGrouping"));
    for (const StatData* row : DB::sortedBy(rows, &StatData::Sort)) stats_.emplace_back(row, valueOf(*row));

    duration_ = parameter("DurationTime") / 100.0;
    if (getIsDurationTime()) TimeEventManager::getInstance()->setDelegate(this);
}

void BTSContainer::buildup()
{
    rebuild();
    tellReloaded();
}

void BTSContainer::reload()
{
    elapsed_ = 0;
    buildup();
}

void BTSContainer::timeUpdate(float seconds)
{
    if (!getIsDurationTime()) return;
    elapsed_ += seconds;
    const auto percent = float(std::min(std::ceil(elapsed_ / duration_ * 100), 100.0));

    // Copied first, because an icon may end the buff.
    const bool isOver = elapsed_ > duration_;
    const Category category = category_;
    const int id = id_;

    icons_.tell([percent](BTSProgressDelegate& icon) { icon.timeUpdate(percent); });
    if (isOver) BTSManager::getInstance()->removeContainer(category, id);
}
