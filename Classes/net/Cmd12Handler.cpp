#include "items/data/KorvoItemController.h"
#include "net/Answers.h"
#include "net/CommandHandlers.h"

using namespace engine;

namespace GameServer {
namespace {

void showUpgradeRewards(const json::Value& data) { KorvoItemController::getInstance()->handle12002(commandList(data, "Reward")); }

constexpr CommandRow rows[] = {
    {12001, DB::UnitData::Equipment, "DB::Query::Item::SyncAutoItemUpgrade"},
    {12002, showUpgradeRewards},
};

}  // namespace

void Cmd12Handler::recv(int id, const json::Value& data) { runCommand(rows, id, data); }

}  // namespace GameServer
