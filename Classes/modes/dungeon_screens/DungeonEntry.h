#pragma once

#include "battle/stage/PlayMode.h"

namespace DB::Struct::Renew {
struct DungeonFightData;
}
namespace engine {
class Node;
}
class CustomButton;

/// The way from a dungeon's screen into its run. Nothing is called back once the screen has gone.
namespace DungeonEntry {

/// Calls back when the mode has a party; one without is offered the stage's. whenReady() also wants room in the bag.
void withParty(engine::Node* screen, ModeType mode, const DB::Struct::Renew::DungeonFightData* level, engine::Callback<void()> ready);
void whenReady(engine::Node* screen, ModeType mode, const DB::Struct::Renew::DungeonFightData* level, engine::Callback<void()> ready);

/// Calls back at once, or tells that the bag is full: what a run pays would be lost.
void whenBagHasRoom(const engine::Callback<void()>& ready);

void showTickets(CustomButton* button, int left, int limit);  ///< on a button that takes one of them

/// Ends the stage's play, begins the mode's by `begin`, and changes to its scene. A refusal shows the notice that leads to the stage.
/// `refused` is called after that, and also when no answer ever comes.
void start(engine::Node* screen, ModeType mode, engine::Callback<void(PlayMode::Done)> begin, engine::Callback<void()> refused = {});

}  // namespace DungeonEntry
