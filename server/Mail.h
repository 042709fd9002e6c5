#pragma once

#include "server/Player.h"

namespace server {

/// Puts a message with rewards into a player's mailbox and tells the game about it.
void sendMail(Server& server, std::int64_t playerId, std::string subject, std::string body, std::vector<Json> rewards = {});

/// Whether a message is unread or still holds rewards.
bool mailWaits(const Json& player);

}  // namespace server
