#pragma once

namespace DB {

/// Puts a sound working copy of the content database in place; called at every start, before the tables load.
///
/// The shipped file is copied when there is no copy, when the copy is damaged or has another key, and when an update has
/// brought a new shipped file. A sound file that a download has put there stays until the next such update.
/// False when there is no usable database at all.
bool prepareWorkingCopy();

}  // namespace DB
