#include "server/Letters.h"
#include "server/Mail.h"

#include <algorithm>

/// Announcements and gift codes, which are for all players.
namespace server {
namespace {

struct Announcement {
    int id;
    std::string_view name;  // of its picture and texts
    int firstDay;           // since the player began, from 0
    int days;               // from one showing to the next
    const char* link;
};

constexpr int kOnce = 36500;
constexpr Announcement kAnnouncements[] = {
    {1, "community", 5, 84, "https://www.brask.example/community"},
    {2, "gift", 1, 7, ""},
    {3, "welcome", 0, kOnce, ""},
    {4, "league", 3, 28, ""},
};

/// The board opens whenever the game starts while there is news. To keep that rare, each announcement is shown for one day, and never two
/// on the same day.
const PlayerData announcements(10131, [](Call& call) {
    return listOf(kAnnouncements, [&](const Announcement& row) {
        const std::int64_t first = call.player.get("CreatedAt").number(call.now()) + row.firstDay * kDay;
        const std::int64_t round = row.days * kDay;
        const std::int64_t begin = first + (call.now() - first + round - kDay) / round * round;  // today's or the next
        const std::string name = "banner_" + std::string(row.name);
        return Json{{"Id", row.id},
                    {"BannerId", row.id},
                    {"ImageRes", "banner/" + name + ".png"},
                    {"TextTitle", name + "_title"},
                    {"TextBody", name + "_body"},
                    {"BeginTime", timeText(begin)},
                    {"EndTime", timeText(begin + kDay)},
                    {"URL", row.link}};
    });
});

struct GiftCode {
    int id;
    std::string_view code;
    Prize prize;
};

constexpr GiftCode kGiftCodes[] = {
    {1, "WELCOME", {Ruby, 0, 500}},
    {2, "GOLDRUSH", {Item, kGoldBag, 3}},
};

constexpr int kNoSuchCode = 2101;
constexpr int kRedeemedAlready = 2102;

/// Players type codes in upper or lower case, and paste them with spaces around them.
std::string plainCode(std::string code)
{
    std::erase_if(code, [](unsigned char letter) { return letter <= ' '; });
    for (char& letter : code) letter = char(std::toupper(static_cast<unsigned char>(letter)));
    return code;
}

const Command redeem(11012, signedIn, [](Call& call) {
    const std::string code = plainCode(call.body.get("Code").string());
    const GiftCode* gift = std::ranges::find(kGiftCodes, code, &GiftCode::code);
    if (gift == std::end(kGiftCodes)) return call.refuse(kNoSuchCode);
    if (!finishOnce(call, "GiftCodes", gift->id)) return call.refuse(kRedeemedAlready);
    using namespace letters;
    sendMail(call.server, call.playerId, to(call.player, kGiftCode) + " " + code, to(call.player, kHereItIs), {gift->prize.entry()});
    call.reply(11012, {{"Code", code}});
});

}  // namespace
}  // namespace server
