#pragma once

namespace engine {
class Database;
}

namespace DB {

/// The open content database, as a table gets it while it loads.
struct TSqliteConnection {
    const engine::Database* handle = nullptr;
};

}  // namespace DB
