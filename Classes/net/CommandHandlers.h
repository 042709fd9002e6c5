#pragma once

#include "engine/core/Json.h"

#include <span>

/// Commands are the game server's second language: pairs of a number and data, in answers and pushes alike.
namespace GameServer {

/// What the game does with the data of one command.
struct CommandRow {
    int id;
    void (*receive)(const engine::json::Value& data);
};

extern const std::span<const CommandRow> Cmd10Handler;   ///< the player's state: lists, currencies, notices
extern const std::span<const CommandRow> Cmd11Handler;   ///< the partner's activities and the hundred draws
extern const std::span<const CommandRow> Cmd12Handler;   ///< automatic item upgrades

void receiveCommand(int id, const engine::json::Value& data);   ///< does nothing for an unknown one

}  // namespace GameServer
