#pragma once

#include "engine/core/TextCodes.h"

#include <sqlcipher/sqlite3.h>

#include <memory>
#include <string>
#include <string_view>

/// Handles for the SQL library that close themselves. For this folder, and for code that writes databases.
namespace engine::sqlite {

struct Close {
    void operator()(sqlite3* connection) const { sqlite3_close_v2(connection); }
    void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
};
using Connection = std::unique_ptr<sqlite3, Close>;
using Prepared = std::unique_ptr<sqlite3_stmt, Close>;

inline Connection open(const char* path, int flags)
{
    sqlite3* connection = nullptr;
    const int result = sqlite3_open_v2(path, &connection, flags, nullptr);
    Connection owner(connection);
    return result == SQLITE_OK ? std::move(owner) : nullptr;
}

inline bool run(sqlite3* connection, const char* sql) { return sqlite3_exec(connection, sql, nullptr, nullptr, nullptr) == SQLITE_OK; }

/// Passes the 32 characters directly as the cipher's key. A password would be hashed every time the file is opened, which is slow.
inline std::string rawKey(std::string_view key) { return "x'" + hexadecimal(key.data(), key.size()) + "'"; }

/// Selects a format that version 3 of the library and all later ones can read, because phones may have another version than this computer.
inline bool keepFormat(sqlite3* connection, const std::string& database = "main")
{
    return run(connection, ("PRAGMA " + database + ".cipher_compatibility = 3").c_str());
}

inline int setKey(sqlite3* connection, std::string_view key)
{
    const std::string raw = rawKey(key);
    const int result = sqlite3_key(connection, raw.data(), int(raw.size()));
    if (result == SQLITE_OK) keepFormat(connection);
    return result;
}

inline Prepared prepare(sqlite3* connection, std::string_view sql)
{
    sqlite3_stmt* statement = nullptr;
    sqlite3_prepare_v2(connection, sql.data(), int(sql.size()), &statement, nullptr);
    return Prepared(statement);
}

inline void bind(sqlite3_stmt* statement, int place, std::string_view text)
{
    sqlite3_bind_text(statement, place, text.data(), int(text.size()), SQLITE_TRANSIENT);
}

inline std::string_view text(sqlite3_stmt* statement, int column)
{
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
    return text ? std::string_view(text, std::size_t(sqlite3_column_bytes(statement, column))) : std::string_view();
}

}  // namespace engine::sqlite
