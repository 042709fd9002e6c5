#pragma once

#include "server/Json.h"

#include <optional>

struct sqlite3;

namespace server {

/// Where the server's state lasts: a database with a row for each player, and the last answers that went with changes.
/// It belongs to one server at a time. Without a file's name it goes with the program.
class Store {
public:
    using Rows = std::map<std::int64_t, Json>;

    /// The answer to a request that changed something, for when the same request comes again.
    struct Answer {
        std::int64_t player;
        std::string key;
        std::string body;
    };

    Store() = default;
    Store(const Store&) = delete;
    Store& operator=(const Store&) = delete;
    ~Store();

    /// Only a missing file means a new state. For one that is damaged, unreadable or in use, it says so, gives nothing and never writes.
    std::optional<Rows> open(const std::string& file);

    /// Copies what the log beside the file has gathered into the file itself, so that little hangs on the log.
    void emptyLog();

    /// All or nothing, also over a power cut.
    bool write(const std::map<std::int64_t, const Json*>& rows, const Answer* answer = nullptr);
    std::optional<std::string> findAnswer(std::int64_t player, const std::string& key) const;

private:
    std::optional<Rows> read();
    void checkLog(const std::string& file);
    void close();

    sqlite3* database_ = nullptr;
};

}  // namespace server
