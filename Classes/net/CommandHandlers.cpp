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
    if (sync && data.IsObject() && data.HasMember("Sync")) (SyncResController::getInstance()->*sync)(list);
    else FindData::syncData(table, operation, list);
}

void receiveCommand(int id, const json::Value& data)
{
    for (const auto& rows : {Cmd10Handler, Cmd11Handler, Cmd12Handler}) {
        const auto row = std::ranges::find(rows, id, &CommandRow::id);
        if (row != rows.end()) return row->run(data);
    }
}

}  // namespace GameServer
