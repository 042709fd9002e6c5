#pragma once

#include <cstdint>
#include <map>
#include <string>

/// The two programmes of login gifts.
enum class GiftType : std::int16_t { None = 0, Daily = 1, Event = 2 };

namespace DB::Struct::Event {

/// The gift of one day.
struct GiftData {
    int Id = 0;
    int PartId = 0;
    int DayCount = 0;  ///< its day, from 1
    int GiftNo = 0;
    int ItemCategory = 0;
    int ItemId = 0;
    int Quantity = 0;
};

/// One calendar of a programme.
struct PartData {
    int Id = 0;
    int DailyMax = 0;         ///< its days
    bool Repeatable = false;  ///< the player may switch to it
    std::string Code;
    std::string NameKr;
    std::string TitleImage;
    std::string CharImage;
    std::string BGImage;
    std::string PartBegin;
    std::string PartEnd;
    std::map<int, GiftData*> DayGifts;
};

/// The player's progress in one calendar.
struct UserData {
    int Id = 0;
    int PartId = 0;
    int DailyCount = 0;  ///< days claimed
    int IsUse = 0;       ///< not 0 for the player's present calendar
    std::string UpdatedAt = "2021-01-01T00:00:00";

    bool CanReceive = false;
    ::GiftType GiftType = ::GiftType::None;
    PartData* Part = nullptr;

    PartData* getPartData() const { return Part; }
};

}  // namespace DB::Struct::Event
