/*
 * Opens a SQLite database with a key, encrypts a plain one in place, and steps through the rows of
 * statements. A file that is still plain has to go through Database::encrypt before
 * Database::open, which sets the key and then reads with it. A Statement prepares its SQL on the
 * connection of a Database, and finds columns by number or through a map of names that its
 * constructor fills.
 */
#include "engine/storage/Database.h"

#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/storage/Sqlite.h"

#include <cstdio>
#include <cstring>

namespace engine {

namespace {

enum class FileKind { Missing, Plain, Other };

FileKind kindOf(const std::string& path)
{
    // With its final zero, this array has 16 bytes, and an unencrypted SQLite file begins with
    // exactly these, so the comparison includes the zero.
    constexpr char kPlain[] = "SQLite format 3";
    char begin[sizeof kPlain] = {};
    const std::unique_ptr<FILE, int (*)(FILE*)> file(fopen(path.c_str(), "rb"), fclose);
    if (!file) return FileKind::Missing;
    // A file with fewer than 16 bytes, even an empty one, counts as Other.
    return fread(begin, 1, sizeof begin, file.get()) == sizeof begin && std::memcmp(begin, kPlain, sizeof begin) == 0 ? FileKind::Plain
                                                                                                                      : FileKind::Other;
}

/// Copies the content to a new file, because setting a key for an unencrypted one reports success but changes nothing.
bool exportEncrypted(const std::string& from, const std::string& to, std::string_view key)
{
    // The flag to create a file is for the attached one.
    const auto plain = sqlite::open(from.c_str(), SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
    if (!plain) return false;
    const auto attach = sqlite::prepare(plain.get(), "ATTACH ?1 AS encrypted KEY ?2");
    if (!attach) return false;
    sqlite::bind(attach.get(), 1, to);
    sqlite::bind(attach.get(), 2, sqlite::rawKey(key));
    return sqlite3_step(attach.get()) == SQLITE_DONE && sqlite::keepFormat(plain.get(), "encrypted") &&
           sqlite::run(plain.get(), "SELECT sqlcipher_export('encrypted')") && sqlite::run(plain.get(), "DETACH encrypted");
}

}  // namespace

std::unique_ptr<Database> Database::open(const std::string& path, std::string_view key)
{
    auto connection = sqlite::open(path.c_str(), SQLITE_OPEN_READONLY);
    // A wrong key is only noticed when something is read.
    if (!connection || sqlite::setKey(connection.get(), key) != SQLITE_OK ||
        !sqlite::run(connection.get(), "SELECT name FROM sqlite_master LIMIT 1")) {
        log::warn("can't read the database %s", path);
        return nullptr;
    }
    sqlite::run(connection.get(), "PRAGMA cache_size = 128");  // pages; tables are read only once, from beginning to end
    // The connection now belongs to the Database, whose destructor closes it.
    return std::unique_ptr<Database>(new Database(connection.release()));
}

bool Database::encrypt(const std::string& path, std::string_view key)
{
    const FileKind kind = kindOf(path);
    // Other is taken as already encrypted and counts as success, so only a missing file gives
    // false here.
    if (kind != FileKind::Plain) return kind != FileKind::Missing;

    const std::string beside = path + ".encrypting";
    // What an interrupted attempt left behind would otherwise be attached as an existing database,
    // and the export would run into its tables.
    std::remove(beside.c_str());
    std::remove((beside + "-journal").c_str());
    // The rename replaces the plain file in one step, so a failure before it leaves the old
    // content in place.
    if (exportEncrypted(path, beside, key) && std::rename(beside.c_str(), path.c_str()) == 0) return true;
    log::warn("could not encrypt the database %s", path);
    std::remove(beside.c_str());
    return false;
}

// SQLite keeps a connection that is closed in this way until its last statement is finalized, so a
// Statement may outlive its Database.
Database::~Database() { sqlite3_close_v2(handle_); }

Statement::Statement(const Database& database, std::string_view sql)
{
    handle_ = sqlite::prepare(database.handle_, sql).release();
    if (!handle_) log::warn("database: %s in: %s", sqlite3_errmsg(database.handle_), sql);
    // If two columns have the same name, the first one keeps it. After a failed preparation
    // columns() is 0, and the map stays empty.
    for (int i = 0; i < columns(); ++i) names_.emplace(sqlite3_column_name(handle_, i), i);
}

Statement::~Statement() { sqlite3_finalize(handle_); }

bool Statement::next()
{
    if (!handle_ || ended_) return false;
    const int result = sqlite3_step(handle_);
    if (result == SQLITE_ROW) return true;
    // Another step after the end would run the statement again from its first row, so the end is
    // remembered, also after an error.
    ended_ = true;
    if (result != SQLITE_DONE) log::warn("database: %s in: %s", sqlite3_errmsg(sqlite3_db_handle(handle_)), sqlite3_sql(handle_));
    return false;
}

int Statement::columns() const { return handle_ ? sqlite3_column_count(handle_) : 0; }

int Statement::column(std::string_view name) const
{
    const auto found = names_.find(name);
    return found == names_.end() ? -1 : found->second;
}

int Statement::getInt(int column) const { return clampTo<int>(getInt64(column)); }
std::int64_t Statement::getInt64(int column) const { return handle_ ? sqlite3_column_int64(handle_, column) : 0; }
double Statement::getDouble(int column) const { return handle_ ? sqlite3_column_double(handle_, column) : 0; }
std::string Statement::getText(int column) const { return handle_ ? std::string(sqlite::text(handle_, column)) : std::string(); }

}  // namespace engine
