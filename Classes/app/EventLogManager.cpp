#include "app/EventLogManager.h"

#include "engine/core/Format.h"
#include "engine/storage/PropertyList.h"

void EventLogManager::send(LogType type, std::string_view name, std::string_view members)
{
    if (type == LogType::Attribution) sendAppsflyer(name, members);
}

void logDeed(std::string_view name, std::initializer_list<std::pair<std::string_view, std::int64_t>> figures)
{
    std::string members;
    for (const auto& [figure, value] : figures) members += engine::format(R"(%s"%s":"%d")", members.empty() ? "" : ",", figure, value);
    EventLogManager::getInstance()->send(EventLogManager::LogType::Attribution, name, members);
}

std::string EventLogManager::getAdjustEventLog(std::string_view name)
{
    if (names_.empty()) names_ = engine::PropertyList::read("event_log/Global_Event_LOG.plist");
    const auto* tokens = engine::find(names_, "adjust");
    const auto* token = tokens ? engine::find(tokens->getMap(), name) : nullptr;
    return token ? token->asText() : std::string();
}
