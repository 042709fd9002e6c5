#include "server/Player.h"

#include <cmath>
#include <cstdio>
#include <ctime>

namespace server {
namespace {

constexpr std::int64_t kAheadOfUtc = 8 * 3600;
constexpr std::int64_t kDay = 24 * 3600;

bool isBasic(int category)
{
    return category >= Gold && category <= Wood;
}

std::string key(int category, std::int64_t item)
{
    return std::to_string(isBasic(category) ? 0 : item);
}

std::map<int, std::function<Json(Call&)>>& playerData()
{
    static std::map<int, std::function<Json(Call&)>> lists;
    return lists;
}

/// Everything at once. What holds for all players goes first: the player's own records refer to it.
const Command snapshot(10011, signedIn([](Call& call) {
    constexpr int kFirstCommon = 10100;
    const auto tell = [&](bool common) {
        for (const auto& [command, list] : playerData()) {
            if ((command >= kFirstCommon) == common) call.reply(command, {{"List", list(call)}});
        }
    };
    tell(true);
    tell(false);
}));

const Command selected(10012, signedIn([](Call& call) {
    for (const Json& asked : call.body.get("Cmds").items()) {
        const auto list = playerData().find(int(asked.get("Cmd").number()));
        if (list == playerData().end()) continue;
        Json data = {{"List", list->second(call)}};
        const Json& sync = asked.get("Arg").get("Sync");
        if (!sync.isNull()) data["Sync"] = sync;
        call.reply(list->first, std::move(data));
    }
}));

/// A command that nobody serves in its own way tells what it is about.
const Route command("POST erl/cmd/{player}/{command}", signedIn([](Call& call) {
    const auto list = playerData().find(int(call.number("command")));
    if (list == playerData().end()) return call.refuse(UnknownCall);
    call.reply(list->first, {{"List", list->second(call)}});
}));

}  // namespace

Json reward(int category, std::int64_t item, double quantity)
{
    return {{"Id", 0}, {"ItemCategory", category}, {"ItemId", item}, {"Quantity", amountText(quantity)}};
}

void give(Call& call, Json reward)
{
    const int category = int(reward.get("ItemCategory").number());
    const std::int64_t item = reward.get("ItemId").number();
    const double quantity = amount(reward.get("Quantity"));
    if (category == Equipment) {
        Json& next = call.player["NextRecord"];
        next = next.number(1) + 1;
        reward["Id"] = next;
        call.player["Equipment"][next.number()] = {{"Id", next}, {"ItemId", item}};
    } else {
        setOwned(call.player, category, item, owned(call.player, category, item) + quantity);
    }
    call.list.add(std::move(reward));
}

double owned(const Json& player, int category, std::int64_t item)
{
    return amount(ownedItems(player, category).get(key(category, item)));
}

void setOwned(Json& player, int category, std::int64_t item, double quantity)
{
    player["Owned"][category][key(category, item)] = amountText(quantity);
}

const Json& ownedItems(const Json& player, int category)
{
    return player.get("Owned").get(std::to_string(category));
}

bool pay(Call& call, int category, std::int64_t item, double quantity)
{
    const double left = owned(call.player, category, item) - quantity;
    if (left < 0) {
        call.refuse(NotEnough);
        return false;
    }
    setOwned(call.player, category, item, left);
    return true;
}

Json basicResources(const Json& player)
{
    const auto count = [&](int category) { return std::int64_t(owned(player, category)); };
    return {
        {"Gold", amountText(owned(player, Gold))},
        {"Wood", amountText(owned(player, Wood))},
        {"Ruby", count(Ruby)},
        {"KCoin", count(KCoin)},
        {"KeyCount", count(DungeonKey)},
        {"StoneCount", count(LevelStone)},
        {"AdsCount", count(AdPass)},
        {"ArtifactCount", player.get("ArtifactCount").number()},
        {"GroupId", player.get("GroupId").number()},
        {"Money", player.get("Money").number()},
    };
}

double amount(const Json& text)
{
    return text.string().empty() ? text.real() : std::strtod(text.string().c_str(), nullptr);
}

std::string amountText(double amount)
{
    constexpr double kSevenDigits = 1e7;
    char text[64];
    if (std::abs(amount) < 1e15) {
        std::snprintf(text, sizeof text, "%.0f", std::trunc(amount));
    } else {
        int power = 0;
        for (; std::abs(amount) >= kSevenDigits; ++power) amount /= 10;
        std::snprintf(text, sizeof text, "%.0fE+%d", std::trunc(amount), power);
    }
    return text;
}

std::string timeText(std::int64_t time)
{
    const std::time_t local = time + kAheadOfUtc;
    std::tm date = {};
    gmtime_r(&local, &date);
    char text[32];
    std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%S", &date);
    return text;
}

bool isToday(const Call& call, std::int64_t time)
{
    return (time + kAheadOfUtc) / kDay == (call.now() + kAheadOfUtc) / kDay;
}

Handler signedIn(Handler handler)
{
    return [handler = std::move(handler)](Call& call) {
        if (call.text("userKey").empty()) return call.refuse(SessionEnded);
        const Json& reason = call.player.get("Blocked");
        if (!reason.isNull()) {
            call.reference = reason;
            return call.refuse(Blocked);
        }
        handler(call);
        call.player["Seen"] = call.now();
    };
}

PlayerData::PlayerData(int command, std::function<Json(Call&)> list)
{
    playerData()[command] = std::move(list);
}

}  // namespace server
