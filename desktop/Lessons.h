#pragma once

/// The prologue, the guides and the tutorials interrupt a new player. Automatic runs skip them, unless they are what is tested.
namespace desktop::lessons {

void attend(bool on);
bool areAttended();

void skipPrologue();
void leave();  ///< closes the open guide or tutorial; it will appear again, and gives no reward

}  // namespace desktop::lessons
