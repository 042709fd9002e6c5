#pragma once

namespace DB {

/// Puts a valid working copy of the content database in place. Called at every start, before the tables load.
///
/// The shipped file is copied if there is no copy, if the copy is damaged or has another key, and if an update has brought a new shipped
/// file. A valid file from a download stays until the next such update.
/// False if there is no usable database at all.
bool prepareWorkingCopy();

}  // namespace DB
