#include "server/Player.h"

/// The gifts for signing in: one programme for every day, one for events. Each part is a calendar of gifts.
namespace server {
namespace {

struct Programme {
    const char* state;    // where the player's progress is kept
    const char* giftDay;  // what the tables call a gift's day, the days claimed, and the length of the calendar
    const char* claimed;
    const char* length;
    int parts;
    int days;
};

constexpr Programme kDaily = {"DailyGifts", "DayCount", "DailyCount", "DailyMax", 3, 28};
constexpr Programme kEvent = {"EventGifts", "EventCount", "EventCount", "EventMax", 1, 7};

/// Small gifts that grow over the week, and a large one at its end.
Json giftOf(int part, int day)
{
    const int week = (day - 1) / 7 + 1;
    if (day % 7 == 0) return reward(Ruby, 0, 100 * week + 50 * part);
    if (day % 7 == 3) return reward(DungeonKey, 0, 5 * week);
    if (day % 7 == 5) return reward(LevelStone, 0, 20 * week);
    return reward(Gold, 0, 1000.0 * day * part);
}

Json giftList(const Programme& programme)
{
    Json list = Json::list();
    for (int part = 1; part <= programme.parts; ++part) {
        for (int day = 1; day <= programme.days; ++day) {
            Json gift = giftOf(part, day);
            gift["Id"] = part * 100 + day;
            gift["PartId"] = part;
            gift[programme.giftDay] = day;
            gift["GiftNo"] = day;
            gift["Quantity"] = std::int64_t(amount(gift.get("Quantity")));
            list.add(std::move(gift));
        }
    }
    return list;
}

Json partList(const Programme& programme)
{
    Json list = Json::list();
    for (int part = 1; part <= programme.parts; ++part) {
        list.add({{"Id", part},
                  {programme.length, programme.days},
                  {"Repeatable", part > 1},
                  {"Code", "part" + std::to_string(part)},
                  {"NameKr", ""},
                  {"TitleImage", ""},
                  {"CharImage", ""},
                  {"BGImage", ""},
                  {"PartBegin", "2021-01-01T00:00:00"},
                  {"PartEnd", "2099-12-31T23:59:59"}});
    }
    return list;
}

/// The player's progress; everybody begins with the first part.
Json& progress(Call& call, const Programme& programme)
{
    Json& parts = call.player[programme.state];
    if (parts.isNull()) parts["1"] = {{"Id", 1}, {"PartId", 1}, {programme.claimed, 0}, {"IsUse", 1}, {"UpdatedAt", "2021-01-01T00:00:00"}};
    return parts;
}

Json& currentPart(Call& call, const Programme& programme)
{
    Json& parts = progress(call, programme);
    for (const auto& [id, part] : parts.members()) {
        if (part.get("IsUse").number()) return parts[id];
    }
    return parts["1"];
}

Json userList(Call& call, const Programme& programme)
{
    Json list = Json::list();
    for (const auto& [id, part] : progress(call, programme).members()) list.add(part);
    return list;
}

void claim(Call& call, const Programme& programme)
{
    // Gifts change at midnight in UTC.
    Json& part = currentPart(call, programme);
    const std::int64_t day = part.get(programme.claimed).number(), last = call.player.get("Claimed").get(programme.state).number();
    if (day >= programme.days) return call.refuse(OverLimit);
    if (last / kDay == call.now() / kDay) return call.refuse(AlreadyUsed);

    part[programme.claimed] = day + 1;
    part["UpdatedAt"] = timeText(call.now());
    call.player["Claimed"][programme.state] = call.now();
    call.object = part;
    give(call, giftOf(int(part.get("PartId").number()), int(day) + 1));
}

const Route dailyGifts("GET api/Resource/Dailygifts", [](Call& call) { call.list = giftList(kDaily); });
const Route dailyParts("GET api/Resource/DailyParts", [](Call& call) { call.list = partList(kDaily); });
const Route dailyProgress("GET api/User/Dailygifts/{player}", [](Call& call) { call.list = userList(call, kDaily); });
const Route dailyClaim("POST api/User/Dailygifts/Do/{player}", signedIn, [](Call& call) { claim(call, kDaily); });
const Route eventGifts("GET api/Resource/Eventgifts", [](Call& call) { call.list = giftList(kEvent); });
const Route eventParts("GET api/Resource/EventParts", [](Call& call) { call.list = partList(kEvent); });
const Route eventProgress("GET api/User/Eventgifts/{player}", [](Call& call) { call.list = userList(call, kEvent); });
const Route eventClaim("POST api/User/Eventgifts/Do/{player}", signedIn, [](Call& call) { claim(call, kEvent); });

/// Only a finished calendar makes room for the next one.
const Route changePart("POST api/User/Dailygifts/Change/{player}/{part}", signedIn, [](Call& call) {
    const std::int64_t next = call.number("part");
    Json& current = currentPart(call, kDaily);
    if (next <= current.get("PartId").number() || next > kDaily.parts) return call.refuse(NoMatch);
    if (current.get(kDaily.claimed).number() < kDaily.days) return call.refuse(NotFinished);

    current["IsUse"] = 0;
    Json& part = call.player[kDaily.state][next];
    part = {{"Id", next}, {"PartId", next}, {kDaily.claimed, 0}, {"IsUse", 1}, {"UpdatedAt", current.get("UpdatedAt")}};
    call.object = part;
    call.list = userList(call, kDaily);
});

const PlayerData dailyUser(10046, [](Call& call) { return userList(call, kDaily); });
const PlayerData eventUser(10047, [](Call& call) { return userList(call, kEvent); });
const PlayerData dailyGiftData(10114, [](Call&) { return giftList(kDaily); });
const PlayerData dailyPartData(10115, [](Call&) { return partList(kDaily); });
const PlayerData eventGiftData(10116, [](Call&) { return giftList(kEvent); });
const PlayerData eventPartData(10117, [](Call&) { return partList(kEvent); });

}  // namespace
}  // namespace server
