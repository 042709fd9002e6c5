#include "items/data/KorvoItemController.h"
#include "net/Answers.h"
#include "net/CommandHandlers.h"

using namespace engine;

namespace GameServer {
namespace {

void showUpgradeRewards(const json::Value& data)
{
    ValueList rewards;
    for (const auto& entry : json::items(commandList(data, "Reward"))) rewards.push_back(Reward(entry).toMap());
    KorvoItemController::getInstance()->handle12002(rewards);
}

constexpr CommandRow rows[] = {
    {12001, DB::UnitData::Equipment, "DB::Query::Item::SyncAutoItemUpgrade"},
    {12002, showUpgradeRewards},
};

}  // namespace

const std::span<const CommandRow> Cmd12Handler = rows;

}  // namespace GameServer
