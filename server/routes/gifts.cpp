/*
 * Offers gift calendars and records how far each player has got in them. The tables of gifts are
 * constant; a Programme ties its calendars to the member names that the game expects, so the same
 * functions serve the daily and the event gifts. Progress lies in two places of the player's data:
 * one entry per calendar under the programme's state, with IsUse marking the current one, and the
 * time of the last claim under "Claimed". Reading goes through currentPart(), which can start a
 * calendar, so even a request for the progress may change the player.
 */
#include "server/Staff.h"

/// Login gifts: one programme for every day, and one for events. Each part of a programme is a calendar of gifts.
namespace server {
namespace {

constexpr int kHeroTicket = 33310101, kRelicStone = 30420101, kKaja = 10100402, kIsolde = 10100502;
constexpr int kSpeedBuff = 30130002, kWoodBuff = 30130006, kWispBuff = 30130007;

constexpr Prize kFirstWeek[] = {{Gold, 0, 1000},      {Ruby, 0, 100},  {Ticket, kHeroTicket, 2}, {DungeonKey, 0, 15},
                                {LevelStone, 0, 100}, {KCoin, 0, 500}, {Hero, kKaja, 1}};
constexpr Prize kSecondMonth[] = {{Ruby, 0, 50},   {DungeonKey, 0, 10}, {FunctionBuff, kSpeedBuff, 1},
                                  {KCoin, 0, 600}, {LevelStone, 0, 80}, {Ticket, kHeroTicket, 1},
                                  {Ruby, 0, 300}};
constexpr Prize kLaterMonths[] = {{Ruby, 0, 60},
                                  {DungeonKey, 0, 15},
                                  {FunctionBuff, kWispBuff, 1},
                                  {RelicStone, kRelicStone, 60},
                                  {LevelStone, 0, 100},
                                  {Ticket, kHeroTicket, 1},
                                  {Ruby, 0, 400}};
constexpr Prize kFrostFestival[] = {{Ruby, 0, 100},           {KCoin, 0, 400},      {FunctionBuff, kWoodBuff, 1},  {DungeonKey, 0, 10},
                                    {Ticket, kHeroTicket, 2}, {LevelStone, 0, 100}, {RelicStone, kRelicStone, 50}, {Ruby, 0, 200},
                                    {Ticket, kHeroTicket, 3}, {Hero, kIsolde, 1}};

struct Calendar {
    int days;
    // A span doesn't own its gifts, so they have to be arrays that live as long as the calendar,
    // like the constants above.
    std::span<const Prize> gifts;  // they repeat, and the last one grows by 100 each time
    const char *title = "", *character = "", *background = "";

    Prize giftOf(std::int64_t day) const
    {
        // Days count from 1, so day must be at least 1. In the second calendar, with 7 gifts over
        // 28 days, day 28 has place 27: gift 27 % 7 = 6 is the 300 rubies, and 27 / 7 = 3 earlier
        // rounds add 300, which makes 600. Day 7 has no earlier round and stays at 300.
        const auto place = std::size_t(day - 1);
        Prize gift = gifts[place % gifts.size()];
        if ((place + 1) % gifts.size() == 0) gift.quantity += 100 * int(place / gifts.size());
        return gift;
    }
};

constexpr Calendar kDailyCalendars[] = {{7, kFirstWeek}, {28, kSecondMonth}, {28, kLaterMonths}};
constexpr Calendar kEventCalendars[] = {{10, kFrostFestival, "res/dev/ui/event_gift/img_title_frost.png", "res/dev/ui/hero/cut_isolde.png",
                                         "res/dev/ui/event_gift/img_bg_frost.png"}};

struct Programme {
    const char* state;    // the player's member with the progress
    const char* giftDay;  // the tables' names for a gift's day, the claimed days and the length of the calendar
    const char* claimed;
    const char* length;
    std::span<const Calendar> calendars;  // their ids count from 1
    bool isEndless;

    std::int64_t parts() const { return std::ssize(calendars); }
    const Calendar& calendarOf(const Json& part) const
    {
        // A PartId outside the list gets the nearest calendar instead of reading past the array: 0
        // becomes 1, and 9 becomes 3 for the daily gifts.
        return calendars[std::size_t(std::clamp<std::int64_t>(part.numberAt("PartId"), 1, parts()) - 1)];
    }
    // More claimed days than the calendar has also count as finished, which matters because staff
    // can set any number.
    bool isFinished(const Json& part) const { return part.get(claimed).number() >= calendarOf(part).days; }
};

constexpr Programme kDaily = {"DailyGifts", "DayCount", "DailyCount", "DailyMax", kDailyCalendars, true};
constexpr Programme kEvent = {"EventGifts", "EventCount", "EventCount", "EventMax", kEventCalendars, false};

Json giftList(const Programme& programme)
{
    Json list = Json::list();
    int part = 0;
    for (const Calendar& calendar : programme.calendars) {
        ++part;
        for (int day = 1; day <= calendar.days; ++day) {
            const Prize gift = calendar.giftOf(day);
            // Day 5 of part 2 gets the id 205. The ids stay distinct as long as no calendar is
            // longer than 99 days.
            list.add({{"Id", part * 100 + day},
                      {"PartId", part},
                      {programme.giftDay, day},
                      {"GiftNo", day},
                      {"ItemCategory", gift.category},
                      {"ItemId", gift.item},
                      {"Quantity", gift.quantity}});
        }
    }
    return list;
}

Json partList(const Programme& programme)
{
    // The lambda counts the parts itself, so it relies on being called once for each calendar, in
    // order.
    int part = 0;
    return listOf(programme.calendars, [&](const Calendar& calendar) {
        ++part;
        return Json{{"Id", part},
                    {programme.length, calendar.days},
                    {"Repeatable", part > 1},
                    {"Code", "part" + std::to_string(part)},
                    {"NameKr", ""},
                    {"TitleImage", calendar.title},
                    {"CharImage", calendar.character},
                    {"BGImage", calendar.background},
                    {"PartBegin", "2021-01-01T00:00:00"},
                    {"PartEnd", "2099-12-31T23:59:59"}};
    });
}

/// For gifts, a new day begins at midnight UTC. Setting the clock back past that doesn't give a second gift.
bool hasClaimedToday(const Call& call, const Programme& programme)
{
    // Both times are divided down to whole day numbers, so the hours between two claims don't
    // matter: one just before midnight and the next just after it are both accepted. A last claim
    // on a later day than today still counts as today's.
    return call.player.get("Claimed").get(programme.state).number() / kDay >= call.now() / kDay;
}

Json& begin(Call& call, const Programme& programme, std::int64_t part)
{
    Json& parts = call.player[programme.state];
    // One entry at most may have IsUse set, because currentPart() takes the first that it finds.
    for (const auto& [id, other] : parts.members()) parts[id]["IsUse"] = 0;
    call.player["Claimed"].erase(programme.state);  // the game offers the first day at once
    // This replaces any earlier entry for the same part, so a repeated calendar starts again with
    // 0 claimed days.
    return parts[part] = {{"Id", part}, {"PartId", part}, {programme.claimed, 0}, {"IsUse", 1}, {"UpdatedAt", "2021-01-01T00:00:00"}};
}

/// Everybody begins with the first calendar. The next one follows on the day after its end; the last one repeats.
Json& currentPart(Call& call, const Programme& programme)
{
    Json& parts = call.player[programme.state];
    for (const auto& [id, part] : parts.members()) {
        if (!part.numberAt("IsUse")) continue;
        // An event stays on its calendar even when finished. A finished daily calendar also stays
        // for the rest of the day of its last claim, so that the player still sees it complete.
        if (!programme.isEndless || !programme.isFinished(part) || hasClaimedToday(call, programme)) return parts[id];
        // From part 2 this leads to 3, and from part 3 to min(4, 3) = 3, the same calendar again.
        // begin() changes the entries being looped over, so the loop must end here.
        return begin(call, programme, std::min(part.numberAt("PartId") + 1, programme.parts()));
    }
    return begin(call, programme, 1);
}

Json userList(Call& call, const Programme& programme)
{
    // This has to come before the list is built, since it may add an entry or move IsUse to
    // another one.
    Json& current = currentPart(call, programme);
    if (const Json& claimed = call.player.get("Claimed").get(programme.state); !claimed.isNull())
        current["UpdatedAt"] = timeText(claimed.number());
    return listOf(call.player.get(programme.state).members(), [](const auto& member) { return member.second; });
}

// The number of days and the time belong together: hasClaimedToday() reads the time under
// "Claimed", while the game sees the text in UpdatedAt.
void markClaimed(Call& call, const Programme& programme, Json& part, std::int64_t days, std::int64_t time)
{
    part[programme.claimed] = days;
    part["UpdatedAt"] = timeText(time);
    call.player["Claimed"][programme.state] = time;
}

void claim(Call& call, const Programme& programme)
{
    // The current part is settled first, because starting a calendar erases the time of the last
    // claim, which the next check reads.
    Json& part = currentPart(call, programme);
    if (hasClaimedToday(call, programme)) return call.refuse(AlreadyUsed);
    // The daily programme doesn't get here with a finished calendar, since currentPart() has
    // already moved on to a new one. This ends the events.
    if (programme.isFinished(part)) return call.refuse(OverLimit);
    // The next gift follows from the number of days claimed, not from the date, so a missed day
    // delays the gifts but loses none.
    const std::int64_t day = part.get(programme.claimed).number() + 1;
    markClaimed(call, programme, part, day, call.now());
    call.object = part;
    give(call, programme.calendarOf(part).giftOf(day).entry());
}

const Route dailyGifts("GET api/Resource/Dailygifts", [](Call& call) { call.list = giftList(kDaily); });
const Route dailyParts("GET api/Resource/DailyParts", [](Call& call) { call.list = partList(kDaily); });
const Route dailyProgress("GET api/User/Dailygifts/{player}", [](Call& call) { call.list = userList(call, kDaily); });
const Route dailyClaim("POST api/User/Dailygifts/Do/{player}", signedIn, [](Call& call) { claim(call, kDaily); });
const Route eventGifts("GET api/Resource/Eventgifts", [](Call& call) { call.list = giftList(kEvent); });
const Route eventParts("GET api/Resource/EventParts", [](Call& call) { call.list = partList(kEvent); });
const Route eventProgress("GET api/User/Eventgifts/{player}", [](Call& call) { call.list = userList(call, kEvent); });
const Route eventClaim("POST api/User/Eventgifts/Do/{player}", signedIn, [](Call& call) { claim(call, kEvent); });

/// Any calendar except the beginner's can be left for a later one. Its remaining days are lost.
const Route changePart("POST api/User/Dailygifts/Change/{player}/{part}", signedIn, [](Call& call) {
    const std::int64_t current = currentPart(call, kDaily).numberAt("PartId"), next = call.number("part");
    if (next <= current || next > kDaily.parts()) return call.refuse(NoMatch);
    // With three calendars, the one change that passes both checks is from 2 to 3.
    if (current == 1) return call.refuse(NotFinished);
    call.object = begin(call, kDaily, next);
    // The list is made after begin(), so it shows the new part in use and the old one no longer.
    call.list = userList(call, kDaily);
});

const PlayerData dailyUser(10046, [](Call& call) { return userList(call, kDaily); });
const PlayerData eventUser(10047, [](Call& call) { return userList(call, kEvent); });
const PlayerData dailyGiftData(10114, [](Call&) { return giftList(kDaily); });
const PlayerData dailyPartData(10115, [](Call&) { return partList(kDaily); });
const PlayerData eventGiftData(10116, [](Call&) { return giftList(kEvent); });
const PlayerData eventPartData(10117, [](Call&) { return partList(kEvent); });

/// set_gifts,daily|event,PART,DAYS claimed,DAYS since the last of them.
const StaffCommand setGifts("set_gifts", {10046, 10047}, [](Call& call, const Words& words) {
    // Any first word other than "event" means the daily gifts.
    const Programme& programme = words.text(0) == "event" ? kEvent : kDaily;
    const std::int64_t part = words.number(1, 1), days = words.number(2);
    if (part < 1 || part > programme.parts() || days < 0) return call.refuse(NoMatch);
    Json& progress = begin(call, programme, part);
    // For example, set_gifts,daily,2,28,1 finishes the second calendar as of yesterday, so the
    // next look at the progress starts the third. With 0 claimed days, the time stays erased and
    // the first gift can be claimed at once.
    if (days > 0) markClaimed(call, programme, progress, days, call.now() - words.number(3) * kDay);
});

}  // namespace
}  // namespace server
