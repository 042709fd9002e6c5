/*
 * Creates players, opens their sessions, logs them in, renames them and removes them. The server's
 * common state links them: "Accounts" leads from an account to a player's id, "Nicknames" from a
 * name to the id, and "LastPlayer" holds the last id given. A device first asks for a session; if
 * its account is unknown, the refusal makes the game create a player and the session can then be
 * opened. Whatever changes a player's account or name must change these maps as well, or names
 * stay taken and accounts lead nowhere.
 */
#include "server/Away.h"
#include "server/Content.h"
#include "server/Heroes.h"
#include "server/Letters.h"
#include "server/Mail.h"
#include "server/Plays.h"
#include "server/Staff.h"

#include <rapidjson/encodings.h>
#include <rapidjson/memorystream.h>
#include <algorithm>
#include <chrono>
#include <utility>

namespace server {
namespace {

constexpr int kNoSuchPlayer = 3;          // the game then creates one
constexpr std::size_t kLongestName = 36;  // bytes

/// The purse of a new player.
void fillPurse(Json& player)
{
    setOwned(player, Gold, 0, 1000);
    setOwned(player, Ruby, 0, 300);
    setOwned(player, DungeonKey, 0, 10);
}

void tellNickname(Call& call)
{
    call.object = {{"Nickname", call.player.get("Nickname")}, {"ChangeCount", call.player.numberAt("NicknameChanges")}};
}

/// Valid UTF-8 without invisible characters, with which a name could look like another one, or empty.
bool isVisible(const std::string& text)
{
    // Both ends of a range belong to it. The plain space, 0x20, isn't in the table, so a name may
    // have blanks between its words.
    constexpr std::pair<unsigned, unsigned> kUnseen[] = {
        {0, 0x1F},        {0x7F, 0xA0},     {0xAD, 0xAD},     {0x34F, 0x34F},   {0x61C, 0x61C},     {0x115F, 0x1160}, {0x17B4, 0x17B5},
        {0x180B, 0x180F}, {0x2000, 0x200F}, {0x2028, 0x202F}, {0x205F, 0x206F}, {0x2800, 0x2800},   {0x3000, 0x3000}, {0x3164, 0x3164},
        {0xFE00, 0xFE0F}, {0xFEFF, 0xFEFF}, {0xFFA0, 0xFFA0}, {0xFFF0, 0xFFFF}, {0xE0000, 0xE0FFF},
    };
    rapidjson::MemoryStream from(text.data(), text.size());
    for (unsigned letter; from.Tell() < text.size();) {
        // A letter cut off at the end of the text fails here, too: the stream then gives 0, which
        // can't continue a UTF-8 sequence.
        if (!rapidjson::UTF8<>::Decode(from, &letter)) return false;
        if (std::ranges::any_of(kUnseen, [&](const auto& range) { return range.first <= letter && letter <= range.second; })) return false;
    }
    return true;
}

std::string withoutBlanksAround(const std::string& text)
{
    // " Bo " gives first 1 and a length of 2 + 1 - 1 = 2. Text of blanks alone has no first
    // letter, so first becomes its size and the result is empty, whatever the length wraps to.
    const auto first = std::min(text.find_first_not_of(' '), text.size());
    return text.substr(first, text.find_last_not_of(' ') + 1 - first);
}

Json& names(Call& call) { return call.server.common()["Nicknames"]; }

/// The default name, changed if somebody has it already.
std::string freeName(Call& call, std::int64_t id)
{
    // If another player has chosen "Player1001", this gives "Player1001_", and then
    // "Player1001__".
    std::string name = "Player" + std::to_string(id);
    while (!names(call).get(name).isNull()) name += "_";
    return name;
}

/// Replaces times in the future by now: they were saved while the computer's clock was ahead. Apart from times, only the total of a goal
/// can be as large.
void forgetFuture(Json& value, std::int64_t now)
{
    if (value.number() > now) value = now;
    for (const auto& [name, member] : value.members()) {
        // The member exists already, so value[name] changes it without adding one during the loop.
        if (name != "Total") forgetFuture(value[name], now);
    }
    if (std::as_const(value).items().empty()) return;
    for (Json& item : value.items()) forgetFuture(item, now);
}

/// A computer whose date is before this one has lost it, and can't tell which times are in the future. Update this with each release
/// (docs/release.md).
constexpr std::chrono::sys_seconds kReleased = std::chrono::sys_days(std::chrono::year(2026) / 12 / 26);

/// Only buffs may end in the future. Those that began under a wrong date keep the time that was left when the player was last seen.
void forgetWrongDate(Json& player, std::int64_t now)
{
    if (now < kReleased.time_since_epoch().count()) return;
    const std::int64_t seen = player.get("Seen").number(now);
    // A copy, because forgetFuture() below would also cut the ends of buffs that are still
    // running.
    Json buffs = player.get("Buffs");
    for (const auto& [id, end] : buffs.members()) {
        Json& begun = player["BuffsBegun"][id];
        if (begun.isNull()) begun = seen;  // or earlier
        // If seen is 3000 seconds ahead of now and a buff ends 1800 seconds after seen, its new
        // end is 1800 seconds after now. A buff that began by now keeps its end.
        if (seen > now && begun.number() > now) buffs[id] = end.number() - (seen - now);
    }
    forgetFuture(player, now);
    // Has to follow forgetFuture(), which would otherwise end the running buffs now.
    if (!buffs.isNull()) player["Buffs"] = std::move(buffs);
}

const Route openSession("POST api/User/Infos/Session/2/{account}", [](Call& call) {
    if (call.body.get("sessionType").string().empty()) return call.refuse(NoInput);
    const std::int64_t id = call.server.lookAtCommon().get("Accounts").get(call.text("account")).number();
    // createPlayer gives ids from 1001 on, so 0 means that the account is unknown.
    if (!id) return call.refuse(kNoSuchPlayer);
    Json& player = call.server.player(id);
    if (!player.get("Blocked").isNull()) {
        call.reference = player.get("Blocked");
        return call.refuse(Blocked);
    }
    player.erase("NoticeWaits");
    // Comes before noteReturn(), so that the return is worked out from corrected times.
    forgetWrongDate(player, call.now());
    call.list = Json::list({id, call.server.openSession(id), timeText(noteReturn(call, player))});
});

/// There is no login service, so the code identifies the device that sends it.
const Command loginToken(10003, [](Call& call) {
    const std::string device = call.body.get("DeviceId").string();
    if (device.empty() || call.body.get("AuthCode").string().empty()) return call.refuse(NoInput);
    // The same device gets the same id again: "abc" becomes "union-abc".
    call.reply(10003, {{"UnionId", "union-" + device}, {"AccessToken", "local"}});
});

const Route createPlayer("POST api/User/Infos/Create/2/{account}", [](Call& call) {
    const std::string account = call.text("account");
    Json& accounts = call.server.common()["Accounts"];
    if (!accounts.get(account).isNull()) return call.refuse(AlreadyUsed);
    Json& last = call.server.common()["LastPlayer"];
    // The first player gets 1001, the next 1002. optOut leaves this number alone, so the id of a
    // removed player isn't given to another.
    last = last.number(1000) + 1;
    accounts[account] = last;

    Json& player = call.server.player(last.number());
    player["Account"] = account;
    player["CreatedAt"] = call.now();
    player["Language"] = call.number("languageId");
    player["Nickname"] = freeName(call, last.number());
    names(call)[player.get("Nickname").string()] = last;
    fillPurse(player);
    giveFirstParty(player);
    using namespace letters;
    sendMail(call.server, last.number(), to(player, kWelcome), to(player, kForTheRoad), {reward(Ruby, 0, 100)});

    // The commands need a call that belongs to the new player. Its code is separate from that of
    // the outer call, so a refusal has to be handed on below.
    Call newcomer{call.server, last.number(), player, {}, true};
    runStaffCommands(newcomer, call.server.getWelcome().commands);
    if (newcomer.code != 0) return call.refuse(newcomer.code);
    call.object = {{"DeviceId", account}};
});

const Route login("POST api/User/Infos/Login/{player}", signedIn, [](Call& call) {
    Json& player = call.player;
    player["LoginCount"] = player.numberAt("LoginCount") + 1;
    player["Login"] = call.now();
    player["Device"] = call.text("device");
    countLoginDay(call);
    settleCutOffPlays(call);

    // Replaces the whole object, so the single fields can only be added after it. It also follows
    // the steps above, so that the answer includes what they changed.
    call.object = basicResources(call);
    call.object["UserState"] = 1;
    call.object["UserBlock"] = 0;
    call.object["UserStaff"] = int(isStaff(call));
    call.object["KeyId"] = std::to_string(call.playerId);
    call.object["UserLogin"] = timeText(call.now());
    // A player without a saved logoff is told the present time.
    call.object["UserLogoff"] = timeText(player.get("Logoff").number(call.now()));
    call.object["CreatedAt"] = timeText(player.numberAt("CreatedAt"));
    call.object["LoginCount"] = player.get("LoginCount");
    call.object["WalletSet"] = false;
    call.object["TermsAgreed"] = true;
    call.object["IsAutoZone"] = player.numberAt("AutoZone");
    call.object["Reviewed"] = player.numberAt("Reviewed");
});

const Route offTime("GET api/User/Infos/Offtime/{player}", [](Call& call) {
    // This route isn't wrapped in signedIn, so it checks the session itself. It answers like
    // openSession, but with an empty text in place of the new session.
    if (!call.hasSession) return call.refuse(SessionEnded);
    call.list = Json::list({call.playerId, "", timeText(noteReturn(call, call.player))});
});

const Route release("POST api/User/Infos/Release/{player}", signedIn, [](Call& call) {
    call.player.erase("NoticeWaits");
    call.eventState = 0;
});

const Route optOut("POST api/User/Infos/optout/{player}", signedIn, [](Call& call) {
    // Both entries are found through the player's own data, so they must go before the player is
    // emptied. Afterwards the account can create a new player, and the name is free.
    call.server.common()["Accounts"].erase(call.player.get("Account").string());
    names(call).erase(call.player.get("Nickname").string());
    call.player = Json::object();
});

const Route reviewed("POST api/User/Infos/Reviewed/{player}", signedIn, [](Call& call) { call.player["Reviewed"] = 1; });

const Route nickname("GET api/User/Nicknames/{player}", tellNickname);

const Route changeNickname("POST api/User/Nicknames/Change/{player}", signedIn, [](Call& call) {
    constexpr int kChangeRequest = 4;  // its row has the price
    const std::string name = withoutBlanksAround(call.text("nickname")), old = call.player.get("Nickname").string();
    if (name.empty()) return call.refuse(NoInput);
    if (!isVisible(name)) return call.refuse(NoMatch);
    // Counts bytes, not letters: 36 bytes hold 36 Latin letters, but only 12 Korean ones of 3
    // bytes each.
    if (name.size() > kLongestName) return call.refuse(OverLimit);
    // Tested before the search for the name, which would find the player's own entry and call it
    // used.
    if (name == old) return call.refuse(NoChange);
    if (!names(call).get(name).isNull()) return call.refuse(AlreadyUsed);

    Json& changes = call.player["NicknameChanges"];
    const Json& price = contentRow("tb_item_convenient", "RequestType", kChangeRequest);
    // The first change is free, and so are later ones if the content has no price row. Nothing has
    // been written yet, so a failed payment leaves the old name in place.
    if (changes.number() > 0 && !price.isNull() && !pay(call, int(price.numberAt("ItemCategory")), 0, price.get("Price").real())) return;
    changes = changes.number() + 1;
    names(call).erase(old);
    names(call)[name] = call.playerId;
    call.player["Nickname"] = name;
    tellNickname(call);
});

}  // namespace
}  // namespace server
