#include "events/rewards/TimeRewardManager.h"

#include "app/Renewal.h"
#include "app/Reset.h"
#include "app/TimeManager.h"
#include "data/Columns.h"
#include "menu/UIMenuNoticeController.h"
#include "net/V2Type.h"
#include "ui/Request.h"

#include <algorithm>

using namespace engine;
using DB::Column;

namespace {

const ResetAtRestart reset(Reset::Managers, [] { TimeRewardManager::getInstance()->dailyReset(); });

const RenewAt renewal(Turn::Hour, [] { TimeRewardManager::getInstance()->checkTimeReward(); });

constexpr Column<TimeRewardData> kColumns[] = {
    {"Id", &TimeRewardData::Id},           {"EventDayType", &TimeRewardData::EventDayType}, {"BeginHour", &TimeRewardData::BeginHour},
    {"EndHour", &TimeRewardData::EndHour}, {"EventTitle", &TimeRewardData::EventTitle},
};

Date now() { return TimeManager::getInstance()->getTimeTm(0); }

}  // namespace

bool TimeRewardData::isToday() const { return EventDayType == now().weekday; }

bool TimeRewardData::isWaiting() const
{
    const int hour = now().hour;
    return isToday() && BeginHour <= hour && hour < EndHour && !isCollected();
}

bool TimeRewardData::isCollected() const { return !TimeManager::getInstance()->isResetChecker(ResetType::Daily, collectedAt); }

TimeRewardData* TimeRewardManager::getUserData()
{
    TimeRewardData* ending = nullptr;
    for (auto& [id, window] : windows_) {
        if (window.isWaiting()) return &window;
        if (!ending && window.isToday() && window.BeginHour <= now().hour && now().hour <= window.EndHour) ending = &window;
    }
    return ending;
}

void TimeRewardManager::checkTimeReward()
{
    const auto waits = [](const auto& entry) { return entry.second.isWaiting(); };
    UIMenuNoticeController::getInstance()->setNotice(kContentId, std::ranges::any_of(windows_, waits));
}

void TimeRewardManager::collectReward(int, Callback<void(int)> done)
{
    ui::request(nullptr, GameServer::V2Type::DoUserTimeReward, {}, std::move(done));
}

void TimeRewardManager::syncTimeRewardList(const json::Value& list)
{
    for (const auto& record : json::items(list)) {
        TimeRewardData window;
        DB::readRecord<TimeRewardData>(record, kColumns, window);
        windows_.emplace(window.Id, window);
    }
}

void TimeRewardManager::syncUserTimeRewardList(const json::Value& list)
{
    for (const auto& record : json::items(list)) syncUserTimeRewardData(record);
}

int TimeRewardManager::syncUserTimeRewardData(const json::Value& record)
{
    const auto window = windows_.find(json::getInt(record, "EventId"));
    if (window != windows_.end())
        window->second.collectedAt = TimeManager::getInstance()->getTimeStamp(json::getText(record, "TimeUpdate"));
    return 0;
}
