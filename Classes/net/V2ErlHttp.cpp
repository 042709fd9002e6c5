/*
 * Sends one numbered command and carries out the commands that come back. A table gives the id its
 * Kind, which decides whether the request waits its turn and how an outdated answer is treated.
 * The returned list is routed first and only then published as an event, so listeners find the
 * data already applied. Cmd10Send packs several ids into one request with the id 10012.
 */
#include "net/V2ErlHttp.h"

#include "engine/core/JsonText.h"
#include "engine/scene/Events.h"
#include "foundation/VMHelper.h"
#include "net/CommandHandlers.h"
#include "net/V2SM.h"

#include <algorithm>

using namespace engine;

namespace GameServer {

namespace {

using Kind = ServerRequest::Kind;

struct Command {
    int id;
    Kind kind;
    bool isPublished = false;  // as an event with the answer's whole list
};

constexpr Command kCommands[] = {
    {10001, Kind::Free},  // whether the server is open: the title screen asks while the last run's changes may still be on their way
    {10003, Kind::Read, true},   {10012, Kind::Snapshot},     {10013, Kind::Read},         {10038, Kind::Snapshot},
    {10074, Kind::Snapshot},     {10077, Kind::Read},         {10079, Kind::Snapshot},     {11001, Kind::Read, true},
    {11002, Kind::Change, true}, {11003, Kind::Read, true},   {11004, Kind::Read, true},   {11005, Kind::Change, true},
    {11012, Kind::Change, true}, {11021, Kind::Change, true}, {11022, Kind::Change, true}, {11023, Kind::Change, true},
    {11031, Kind::Read},         {11041, Kind::Read},         {11061, Kind::Read},         {11071, Kind::Read},
    {11091, Kind::Read},         {12003, Kind::Change, true},
};

/// Commands that aren't listed may change something.
Command find(int id)
{
    const auto* known = std::ranges::find(kCommands, id, &Command::id);
    // The id 10054, for example, becomes a Change that isn't published.
    return known == std::end(kCommands) ? Command{id, Kind::Change} : *known;
}

}  // namespace

V2ErlHttp::V2ErlHttp() : V2HttpData(Post, "erl/cmd/{PlayerId}/{Id}?userKey={UserKey}") {}

std::string V2ErlHttp::body(const ValueMap& parameters) { return VMHelper::getString(parameters, "Params", "{}"); }

ServerRequest::Kind V2ErlHttp::kind() const { return find(VMHelper::getInt(parameters(), "Id")).kind; }

// Commands are answered with a list. If an object comes as well, the list is still carried out,
// but the sender gets -1.
int V2ErlHttp::onParseResponseObject(const json::Value&) { return -1; }

int V2ErlHttp::onParseResponseList(const json::Value& list)
{
    routeCmdsByResponseList(list);

    const Command command = find(VMHelper::getInt(parameters(), "Id"));
    if (command.isPublished) Events::send(format("rec.http.msg.list%d", command.id), json::text(list));
    return 0;
}

const json::Value& V2ErlHttp::firstData(const json::Value& list)
{
    static const json::Value none;
    const auto commands = json::items(list);
    // An entry needs both id and data: [[10054]] gives the null value. That value is static, so
    // the reference to it outlives the call; otherwise the result points into the list, which has
    // to be kept.
    return commands.empty() || json::items(commands[0]).size() < 2 ? none : commands[0][1];
}

void V2ErlHttp::routeCmdsByResponseList(const json::Value& list) { routeCommands(list); }

void Cmd10Send::send10012(std::span<const int> commands, Done done)
{
    std::vector<json::Part> list;
    // The ids 10077 and 11031 become {"Cmds":[{"Cmd":10077},{"Cmd":11031}]}.
    for (const int command : commands) list.push_back(json::object({{"Cmd", command}}));
    send10012(json::object({{"Cmds", json::list(list)}}), std::move(done));
}

void Cmd10Send::send10012(const std::string& parameters, Done done)
{
    V2SM::getInstance()->sendCommand(10012, parameters, std::move(done));
}

}  // namespace GameServer
