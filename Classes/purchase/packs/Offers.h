#pragma once

#include "engine/core/Json.h"
#include "engine/core/Payload.h"
#include "engine/scene/Events.h"
#include "items/data/RewardList.h"
#include "menu/MenuIds.h"

/// What the chain, the login packs and the funds share: each gets its offers with the login, and asks for the player's state by a command.
namespace offers {

using Rewards = std::vector<RewardList::Entry>;
Rewards readRewards(const engine::json::Value& offer);  ///< its "Reward": triples of category, item and quantity

enum class Wait { InBackground, UnderOverlay };
void ask(int command, Wait wait = Wait::InBackground);

/// Hears the data of that command's answers.
[[nodiscard]] engine::Subscription onAnswer(int command, engine::Callback<void(const engine::json::Value& data)> listener);
void grantClaimed(const engine::json::Value& data);  ///< shows and grants its "Reward"; nothing else does
void removeButton(SideMenu button);

inline constexpr const char* kLateOrderEvent = "order.granted.late";  ///< goods have come that no buyer waited for
inline constexpr const char* kBuyInfoEvent = "on_rec_buy_info";       ///< of the chain and of the funds

}  // namespace offers
