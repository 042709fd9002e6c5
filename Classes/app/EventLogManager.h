#pragma once

#include "engine/core/Value.h"
#include "foundation/Manager.h"

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

/// For reports about what players do. This build sends them nowhere.
class EventLogManager : public Manager<EventLogManager> {
public:
    enum class LogType : std::int16_t { Analytics = 1, Store = 2, Attribution = 3, All = 5 };

    void send(std::string_view) {}
    void send(std::string_view, const engine::ValueMap&) {}
    void send(LogType, std::string_view, const engine::ValueMap&) {}
    void send(LogType type, std::string_view name, std::string_view members);  ///< members of a JSON object, without its braces

    void sendAppsflyer(std::string_view, std::string_view) {}
    void sendAdjust(std::string_view) {}
    void sendAdjust(std::string_view, const engine::ValueMap&) {}
    void sendAdjustByRevenue(std::string_view, const engine::ValueMap&) {}
    void sendFirebase(std::string_view) {}
    void sendFirebase(std::string_view, const engine::ValueMap&) {}
    std::string getAdjustEventLog(std::string_view name);  ///< the service's token for an event

private:
    engine::ValueMap names_;
};

/// Reports what the player has just done, with its figures: logDeed("act_unlock", {{"unlock", contentId}}).
void logDeed(std::string_view name, std::initializer_list<std::pair<std::string_view, std::int64_t>> figures = {});
