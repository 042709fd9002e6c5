#pragma once

namespace engine {
class Database;
}

namespace DB {

/// The open content database, as it is passed to a table that loads.
struct TSqliteConnection {
    const engine::Database* handle = nullptr;
};

}  // namespace DB
