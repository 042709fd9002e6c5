#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

struct sqlite3;
struct sqlite3_stmt;

namespace engine {

/// The encrypted content database, read-only.
class Database {
public:
    static std::unique_ptr<Database> open(const std::string& path,
                                          std::string_view key);  ///< null if it can't be read or the key is wrong
    static bool encrypt(const std::string& path,
                        std::string_view key);  ///< encrypts an unencrypted file; doesn't change an encrypted one
    ~Database();

private:
    friend class Statement;
    explicit Database(sqlite3* handle) : handle_(handle) {}
    sqlite3* handle_;
};

/// A prepared statement. A missing table gives no rows, and a missing column 0 or "".
class Statement {
public:
    Statement(const Database& database, std::string_view sql);
    ~Statement();
    Statement(const Statement&) = delete;
    Statement& operator=(const Statement&) = delete;

    bool ok() const { return handle_ != nullptr; }
    bool next();  ///< moves to the next row
    int columns() const;
    int column(std::string_view name) const;  ///< case-sensitive; −1 if it is missing
    int getInt(int column) const;
    std::int64_t getInt64(int column) const;
    double getDouble(int column) const;
    std::string getText(int column) const;
    int getInt(std::string_view name) const { return getInt(column(name)); }
    std::int64_t getInt64(std::string_view name) const { return getInt64(column(name)); }
    double getDouble(std::string_view name) const { return getDouble(column(name)); }
    std::string getText(std::string_view name) const { return getText(column(name)); }

private:
    sqlite3_stmt* handle_ = nullptr;
    std::map<std::string, int, std::less<>> names_;
    bool ended_ = false;
};

}  // namespace engine
