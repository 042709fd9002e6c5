#include "events/rewards/TimeRewardManager.h"

#include "app/Reset.h"
#include "app/TimeManager.h"
#include "data/Columns.h"
#include "menu/UIMenuNoticeController.h"
#include "ui/Request.h"

#include <algorithm>

using namespace engine;
using DB::Column;

namespace {

const ResetAtRestart reset(Reset::Managers, [] { TimeRewardManager::getInstance()->dailyReset(); });

constexpr Column<TimeRewardData> kColumns[] = {
    {"Id", &TimeRewardData::Id},           {"EventDayType", &TimeRewardData::EventDayType}, {"BeginHour", &TimeRewardData::BeginHour},
    {"EndHour", &TimeRewardData::EndHour}, {"EventTitle", &TimeRewardData::EventTitle},
};

Date now() { return TimeManager::getInstance()->getTimeTm(0); }

}  // namespace

bool TimeRewardData::isToday() const { return EventDayType == now().weekday; }

bool TimeRewardData::isCollected() const { return !TimeManager::getInstance()->isResetChecker(ResetType::Daily, collectedAt); }

TimeRewardData* TimeRewardManager::getUserData()
{
    const int hour = now().hour;
    for (auto& [id, window] : windows_) {
        if (window.isToday() && window.BeginHour <= hour && hour <= window.EndHour) return &window;
    }
    return nullptr;
}

void TimeRewardManager::checkTimeReward()
{
    const auto waits = [hour = now().hour](const auto& entry) {
        const TimeRewardData& window = entry.second;
        return window.isToday() && window.BeginHour <= hour && hour < window.EndHour && !window.isCollected();
    };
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
