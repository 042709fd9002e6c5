#pragma once

#include "data/UnitData.h"
#include "engine/core/Json.h"

#include <span>

class SyncResController;

/// Commands are the game server's second language: pairs of a number and data, in answers and pushes alike.
namespace GameServer {

/// What the game does with the data of one command. Most pass their "List" to a data table.
struct CommandRow {
    using Receive = void (*)(const engine::json::Value& data);
    using Sync = void (SyncResController::*)(const engine::json::Value& list);

    constexpr CommandRow(int id, DB::UnitData::Type table, const char* operation, Sync sync = nullptr)
        : id(id), table(table), operation(operation), sync(sync)
    {
    }
    constexpr CommandRow(int id, Receive receive) : id(id), receive(receive) {}

    void run(const engine::json::Value& data) const;

    int id;
    DB::UnitData::Type table = {};
    const char* operation = nullptr;
    Sync sync = nullptr;        ///< takes the list if the resource sync has requested it
    Receive receive = nullptr;  ///< instead of all that
};

/// The player's state: lists, currencies, notices.
struct Cmd10Handler {
    static void recv(int id, const engine::json::Value& data);
};

/// The partner's activities and the hundred draws.
struct Cmd11Handler {
    static void recv(int id, const engine::json::Value& data);
};

/// Actions on many pieces of equipment at once.
struct Cmd12Handler {
    static void recv(int id, const engine::json::Value& data);
};

/// Runs the rows with this id, in their order. False if there is none.
bool runCommand(std::span<const CommandRow> rows, int id, const engine::json::Value& data);

/// Carries out a list of [id, data], in its order. The given rows come before those of the three handlers.
/// Unknown commands and malformed entries are ignored.
void routeCommands(const engine::json::Value& list, std::span<const CommandRow> ownRows = {});

/// A list in the data of a command; empty if it is missing.
const engine::json::Value& commandList(const engine::json::Value& data, std::string_view name = "List");

/// For managers that read the list themselves.
template <class Manager, void (Manager::*handle)(const engine::json::Value&)>
void give(const engine::json::Value& data)
{
    (Manager::getInstance()->*handle)(commandList(data));
}

}  // namespace GameServer
