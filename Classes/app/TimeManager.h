#pragma once

#include "app/Renewal.h"
#include "engine/core/Callback.h"
#include "engine/core/Clock.h"
#include "engine/core/Json.h"

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

/// How often a limit is reset.
enum class ResetType : std::int16_t { None, Hourly, Daily, Weekly, Monthly };

/// The game server's clock. All limits in the game depend on it, never on the device's clock.
/// Times are seconds since 1970; the calendar is the server's (UTC+8). A time of 0 means now.
class TimeManager {
public:
    static TimeManager* getInstance();

    std::int64_t getTimeStamp() const;                       ///< now
    std::int64_t getTimeStamp(std::string_view text) const;  ///< of a server's date text "2021-03-04T05:06:07"; −28800 for anything else
    std::string getTimeAt(std::int64_t time) const;          ///< the reverse
    engine::Date getTimeTm(std::int64_t time) const;         ///< the server's calendar at that moment

    bool isResetChecker(ResetType type, std::int64_t time) const;  ///< whether a reset was due between that moment and now

    // Seconds until the last second of the period.
    std::int64_t getAfterHour(std::int64_t time = 0) const;
    std::int64_t getAfterDay(std::int64_t time = 0) const;
    std::int64_t getAfterWeek(std::int64_t time = 0) const;  ///< weeks begin on Monday
    std::int64_t getAfterMonth(std::int64_t time = 0) const;
    std::int64_t getAfter(ResetType type, std::int64_t time = 0) const;
    std::int64_t getAfter(std::int64_t time, int add) const;  ///< from now until that moment plus "add"

    // Texts.
    std::string getTimeString(std::int64_t seconds) const;                           ///< "25:01:01"
    std::string getAfterHourString(std::int64_t time = 0) const;                     ///< "59:59"
    std::string getAfterString(ResetType type, std::int64_t time = 0) const;         ///< days; on the last day, the clock
    std::string getAfterString(std::int64_t seconds, const std::string& key) const;  ///< in words: days, hours or minutes
    std::string getGlobalAfterTime(std::string_view text) const;                     ///< the time since a server's date text, in words
    std::string getStrGMT() const;                                                   ///< until the server's midnight
    std::string getStrTime(std::int64_t seconds) const;                              ///< "5d", "2h" or "1m"
    std::string getStrTimeMin(std::int64_t seconds) const;

    /// How many there have been since the game started, counted after their renewals (app/Renewal.h). Screens use ui::onNewDay().
    int getTurns(Turn turn) const { return turns_[std::size_t(turn)]; }

    // The clock itself.
    void syncTimeGMT(engine::Callback<void()> done = {});                                      ///< requests the server's time
    void parseTimeStamp(const engine::json::Value& answer, std::int64_t secondsUnderWay = 0);  ///< since the request
    bool isSyncAfterTime(float seconds) const;
    void syncAfterTime(float seconds);            ///< requests the time again if the latest request and answer are that old
    void update(float seconds);                   ///< called every frame
    void pretendNewDay() { judgedAt_ -= 86400; }  ///< for staff
    void dailyReset();

private:
    void noticeTurns();

    float checkTimer_ = 0;
    float playLogTimer_ = 0;
    std::int64_t firstServerTime_ = 0;  ///< of the first answer since the start; 0 before it
    std::int64_t serverTime_ = 0;       ///< of the latest answer
    std::int64_t syncedAt_ = 0;         ///< nanoseconds of the steady clock
    std::int64_t askedAt_ = 0;          ///< likewise
    bool wasAsked_ = false;             ///< once the boot has asked, the request is repeated until there is an answer
    bool asking_ = false;
    std::int64_t judgedAt_ = 0;  ///< the player's counts are up to date as of this moment
    std::array<int, 4> turns_{};
};
