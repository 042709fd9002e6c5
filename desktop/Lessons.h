#pragma once

/// The prologue, the guides and the tutorials stop a new player. Whoever plays by program leaves them, unless they are the subject.
namespace desktop::lessons {

void attend(bool on);
bool areAttended();

void skipPrologue();
void leave();  ///< the guide or tutorial that is shown: it stays due, and pays nothing

}  // namespace desktop::lessons
