#include "net/V2ErlHttp.h"

#include "engine/core/JsonText.h"
#include "engine/scene/Events.h"
#include "foundation/VMHelper.h"
#include "net/CommandHandlers.h"
#include "net/V2SM.h"

#include <algorithm>

using namespace engine;

namespace GameServer {

V2ErlHttp::V2ErlHttp() : V2HttpData(Post, "erl/cmd/{PlayerId}/{Id}?userKey={UserKey}") {}

std::string V2ErlHttp::body(const ValueMap& parameters) { return VMHelper::getString(parameters, "Params", "{}"); }

bool V2ErlHttp::isChange() const
{
    constexpr int kReads[] = {10001, 10003, 10013, 10074, 10077, 10079, 11001, 11003, 11004, 11031, 11041, 11061, 11071, 11091};
    return std::ranges::count(kReads, VMHelper::getInt(parameters(), "Id")) == 0;
}

bool V2ErlHttp::isOrdered() const
{
    constexpr int kService = 10001;  // the title asks whether the server is open, while the last run's changes may still be on their way
    return VMHelper::getInt(parameters(), "Id") != kService;
}

bool V2ErlHttp::isSnapshot() const
{
    constexpr int kSnapshots[] = {10012, 10038, 10074, 10079};
    return std::ranges::count(kSnapshots, VMHelper::getInt(parameters(), "Id")) > 0;
}

int V2ErlHttp::onParseResponseObject(const json::Value&) { return -1; }

int V2ErlHttp::onParseResponseList(const json::Value& list)
{
    routeCmdsByResponseList(list);

    constexpr int kPublished[] = {10003, 11001, 11002, 11003, 11004, 11005, 11012, 11021, 11022, 11023, 12003};
    const int id = VMHelper::getInt(parameters(), "Id");
    if (std::ranges::find(kPublished, id) != std::end(kPublished)) Events::send(format("rec.http.msg.list%d", id), json::text(list));
    return 0;
}

const json::Value& V2ErlHttp::firstData(const json::Value& list)
{
    static const json::Value none;
    const auto commands = json::items(list);
    return commands.empty() || json::items(commands[0]).size() < 2 ? none : commands[0][1];
}

void V2ErlHttp::routeCmdsByResponseList(const json::Value& list) { routeCommands(list); }

void Cmd10Send::send10012(std::span<const int> commands, Done done)
{
    std::vector<json::Part> list;
    for (const int command : commands) list.push_back(json::object({{"Cmd", command}}));
    send10012(json::object({{"Cmds", json::list(list)}}), std::move(done));
}

void Cmd10Send::send10012(const std::string& parameters, Done done)
{
    V2SM::getInstance()->sendCommand(10012, parameters, std::move(done));
}

}  // namespace GameServer
