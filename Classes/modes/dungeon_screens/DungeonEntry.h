#pragma once

#include "battle/stage/PlayMode.h"

namespace DB::Struct::Renew {
struct DungeonFightData;
}
namespace engine {
class Node;
}
class CustomButton;

/// The way from a dungeon's screen into a run. Callbacks don't run once the screen is gone.
namespace DungeonEntry {

/// Calls back if the mode has a party; otherwise it offers the stage's. whenReady() also requires room in the bag.
void withParty(engine::Node* screen, ModeType mode, const DB::Struct::Renew::DungeonFightData* level, engine::Callback<void()> ready);
void whenReady(engine::Node* screen, ModeType mode, const DB::Struct::Renew::DungeonFightData* level, engine::Callback<void()> ready);

/// Calls back at once, or says that the bag is full, because the run's rewards would be lost.
void whenBagHasRoom(const engine::Callback<void()>& ready);

void showTickets(CustomButton* button, int left, int limit);  ///< on a button that spends one of them

/// Ends the stage's play, begins the mode's with `begin`, and changes to its scene. After a refusal, a notice returns to the stage.
/// `refused` is called after that, and also if there is no answer.
void start(engine::Node* screen, ModeType mode, engine::Callback<void(PlayMode::Done)> begin, engine::Callback<void()> refused = {});

}  // namespace DungeonEntry
