#pragma once

#include "server/Player.h"

namespace server {

/// Puts a message with rewards into a player's mailbox and tells the game about it.
void sendMail(Server& server, std::int64_t playerId, std::string subject, std::string body, std::vector<Json> rewards = {});

/// Whether any message is unread or still has rewards.
bool mailWaits(const Json& player);

}  // namespace server
