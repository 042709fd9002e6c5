#include "net/CommandHandlers.h"

#include "data/FindData.h"
#include "net/SyncResController.h"

using namespace engine;

namespace GameServer {

const json::Value& commandList(const json::Value& data, std::string_view name)
{
    static const json::Value empty(rapidjson::kArrayType);
    const json::Value& list = json::member(data, name);
    return list.IsNull() ? empty : list;
}

void CommandRow::run(const json::Value& data) const
{
    if (receive) return receive(data);
    const json::Value& list = commandList(data);
    if (sync && data.IsObject() && data.HasMember("Sync"))
        (SyncResController::getInstance()->*sync)(list);
    else
        FindData::syncData(table, operation, list);
}

bool runCommand(std::span<const CommandRow> rows, int id, const json::Value& data)
{
    bool found = false;
    for (const CommandRow& row : rows) {
        if (row.id != id) continue;
        row.run(data);
        found = true;
    }
    return found;
}

void routeCommands(const json::Value& list, std::span<const CommandRow> ownRows)
{
    for (const auto& entry : json::items(list)) {
        const auto pair = json::items(entry);
        if (pair.size() < 2 || !pair[0].IsInt() || !pair[1].IsObject()) continue;
        const int id = pair[0].GetInt();
        if (runCommand(ownRows, id, pair[1])) continue;
        if (id / 1000 == 10) Cmd10Handler::recv(id, pair[1]);
        if (id / 1000 == 11) Cmd11Handler::recv(id, pair[1]);
        if (id / 1000 == 12) Cmd12Handler::recv(id, pair[1]);
    }
}

}  // namespace GameServer
