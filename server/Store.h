#pragma once

#include "server/Json.h"

#include <optional>

struct sqlite3;

namespace server {

/// Saves the server's state: a database with a row for each player, and the latest answers to requests that changed something.
/// Only one server can use it at a time. Without a file name, it is lost when the program ends.
class Store {
public:
    using Rows = std::map<std::int64_t, Json>;

    /// The answer to a request that changed something, in case the same request comes again.
    struct Answer {
        std::int64_t player;
        std::string key;
        std::string body;
    };

    Store() = default;
    Store(const Store&) = delete;
    Store& operator=(const Store&) = delete;
    ~Store();

    /// Creates a new state only if the file is missing. If it is damaged, unreadable or in use, this prints an error, returns nothing and
    /// leaves the file alone.
    std::optional<Rows> open(const std::string& file);

    /// Copies the changes from the log beside the file into the file itself, so that little is lost with the log.
    void emptyLog();

    /// All or nothing, even if the power fails.
    bool write(const std::map<std::int64_t, const Json*>& rows, const Answer* answer = nullptr);
    std::optional<std::string> findAnswer(std::int64_t player, const std::string& key) const;

private:
    std::optional<Rows> read();
    void checkLog(const std::string& file);
    void close();

    sqlite3* database_ = nullptr;
};

}  // namespace server
