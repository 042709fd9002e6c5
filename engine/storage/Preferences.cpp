#include "engine/storage/Preferences.h"

#include "engine/core/Log.h"
#include "engine/core/Value.h"
#include "engine/storage/Files.h"
#include "engine/storage/Settings.h"
#include "engine/storage/Slate.h"
#include "engine/storage/Sqlite.h"

#include <algorithm>
#include <cstdio>
#include <future>
#include <random>

namespace engine {

namespace {

// The types, as numbered in the file.
enum Kind { Int = 0, Float = 1, Bool = 2, Text = 3 };

using Keys = Slate::Keys;

constexpr std::string_view kStateKey = "";  // can't be the key of a value
constexpr int kFullLog = 4000;              // pages in the write-ahead log from which it is copied to the file

/// Older versions of the game don't know the state and wouldn't change it. So every change deletes it, and write() adds the new one last.
constexpr const char* kTables =
    "CREATE TABLE IF NOT EXISTS preferences(key TEXT PRIMARY KEY, kind INTEGER, value) WITHOUT ROWID;"
    "CREATE TRIGGER IF NOT EXISTS value_written AFTER INSERT ON preferences WHEN NEW.key <> '' "
    "BEGIN DELETE FROM preferences WHERE key = ''; END;"
    "CREATE TRIGGER IF NOT EXISTS value_removed AFTER DELETE ON preferences WHEN OLD.key <> '' "
    "BEGIN DELETE FROM preferences WHERE key = ''; END";

std::string newState()
{
    static std::random_device chance;
    return format("%08x%08x", chance(), chance());
}

/// The file with the values. Changes are appended to its log, which a separate thread copies to the file. Each change gives the file a new
/// random state text, so that the notes on the slate only count until they have been saved in the file.
class Store {
public:
    explicit Store(std::string path) : path_(std::move(path)), slate_(path_ + "-slate") {}

    /// Opens the file and reads all values. If it fails, `values` still has those that could be read.
    bool open(ValueMap& values)
    {
        if (prepare() ? load(values) : fail()) return true;
        if (failure_ != SQLITE_IOERR) return false;
        connection_.reset();
        readWithoutRoom(values);
        return false;
    }

    /// Whether the last failure may be caused by the file itself. Some damage is reported as a full disk.
    bool mayBeDamaged() const
    {
        constexpr int kOfTheFile[] = {SQLITE_CORRUPT,    SQLITE_NOTADB, SQLITE_READONLY, SQLITE_ERROR,
                                      SQLITE_CONSTRAINT, SQLITE_TOOBIG, SQLITE_FULL};
        return std::ranges::count(kOfTheFile, failure_) > 0;
    }

    bool isBusy() const { return failure_ == SQLITE_BUSY; }

    ~Store()
    {
        if (moving_.valid()) moving_.wait();
    }

    bool write(const ValueMap& values, const Keys& keys)
    {
        noted_.insert(keys.begin(), keys.end());
        const std::string state = newState();
        if (!step(begin_)) return fail();
        for (const std::string& key : noted_) {
            const Value* value = find(values, key);
            if (!(value ? put(key, *value) : drop(key))) return abandon();
        }
        if (!put(kStateKey, state) || !step(commit_)) return abandon();
        state_ = state;
        noted_.clear();
        if (pagesInLog_ >= kFullLog && !isMoving()) {
            moving_ = std::async(std::launch::async, [path = path_] { moveLog(path); });
        }
        return true;
    }

    /// False if these can't be noted on the slate, and must be written to the file.
    bool note(const ValueMap& values, const Keys& keys)
    {
        noted_.insert(keys.begin(), keys.end());
        return !state_.empty() && slate_.write(state_, values, noted_);
    }

    bool hasNotes() const { return !noted_.empty(); }

    bool waitForDisk()
    {
        if (moving_.valid()) moving_.wait();
        return sqlite3_wal_checkpoint_v2(connection_.get(), nullptr, SQLITE_CHECKPOINT_TRUNCATE, nullptr, nullptr) == SQLITE_OK;
    }

private:
    static sqlite::Connection connect(const std::string& path)
    {
        auto connection = sqlite::open(path.c_str(), SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
        if (connection) sqlite3_busy_timeout(connection.get(), 1000);
        return connection;
    }

    static void moveLog(const std::string& path)
    {
        // Uses a pragma, because a connection that hasn't read anything yet doesn't know the log.
        if (const auto connection = connect(path)) sqlite::run(connection.get(), "PRAGMA wal_checkpoint(PASSIVE)");
    }

    /// To share the log, the library creates another file, for which a full disk has no space. With exclusive access, it doesn't need that.
    void readWithoutRoom(ValueMap& values) const
    {
        Store alone(path_);
        alone.connection_ = connect(path_);
        if (alone.connection_ && sqlite::run(alone.connection_.get(), "PRAGMA locking_mode=EXCLUSIVE")) alone.load(values);
    }

    bool isMoving() const { return moving_.valid() && moving_.wait_for(std::chrono::seconds(0)) != std::future_status::ready; }

    bool prepare()
    {
        connection_ = connect(path_);
        if (!connection_) return false;
        auto* c = connection_.get();
        if (!sqlite::run(c, "PRAGMA page_size=1024; PRAGMA journal_mode=WAL; PRAGMA synchronous=NORMAL") || !sqlite::run(c, kTables))
            return false;
        sqlite3_wal_hook(
            c, [](void* store, sqlite3*, const char*, int pages) { return static_cast<Store*>(store)->pagesInLog_ = pages, SQLITE_OK; },
            this);
        const auto make = [c](sqlite::Prepared& statement, std::string_view sql) { return bool(statement = sqlite::prepare(c, sql)); };
        return make(begin_, "BEGIN IMMEDIATE") && make(commit_, "COMMIT") &&
               make(put_, "INSERT OR REPLACE INTO preferences VALUES(?1, ?2, ?3)") && make(drop_, "DELETE FROM preferences WHERE key = ?1");
    }

    bool load(ValueMap& values)
    {
        const auto rows = sqlite::prepare(connection_.get(), "SELECT key, kind, value FROM preferences");
        int result = SQLITE_ERROR;
        while (rows && (result = sqlite3_step(rows.get())) == SQLITE_ROW) {
            const bool isText = sqlite3_column_type(rows.get(), 0) == SQLITE_TEXT;
            const std::string_view key = sqlite::text(rows.get(), 0);
            if (isText && key == kStateKey) {
                state_ = sqlite::text(rows.get(), 2);
                continue;
            }
            // If keys are out of order, a new value wouldn't replace the old one, and would be lost.
            if (!isText || (!values.empty() && key <= values.rbegin()->first)) failure_ = SQLITE_CORRUPT;
            if (isText) values.emplace(key, read(rows.get()));
        }
        if (!state_.empty()) noted_ = slate_.read(state_, values);
        if (result != SQLITE_DONE) return fail();
        if (!hasSoundPages()) failure_ = SQLITE_CORRUPT;
        return failure_ == SQLITE_OK;
    }

    bool hasSoundPages() const
    {
        const auto check = sqlite::prepare(connection_.get(), "PRAGMA quick_check(1)");
        return !check || sqlite3_step(check.get()) != SQLITE_ROW || sqlite::text(check.get(), 0) == "ok";
    }

    static Value read(sqlite3_stmt* row)
    {
        switch (sqlite3_column_int(row, 1)) {
            case Int:
                return sqlite3_column_int(row, 2);
            case Float:
                return float(sqlite3_column_double(row, 2));
            case Bool:
                return sqlite3_column_int(row, 2) != 0;
            default:
                return sqlite::text(row, 2);
        }
    }

    static bool step(const sqlite::Prepared& statement)
    {
        const bool done = sqlite3_step(statement.get()) == SQLITE_DONE;
        sqlite3_reset(statement.get());
        return done;
    }

    bool fail()
    {
        failure_ = sqlite3_errcode(connection_.get());
        return false;
    }

    bool abandon()
    {
        fail();
        sqlite::run(connection_.get(), "ROLLBACK");
        return false;
    }

    bool put(std::string_view key, const Value& value)
    {
        auto* row = put_.get();
        sqlite::bind(row, 1, key);
        sqlite3_bind_int(row, 2, value.isInt() ? Int : value.isFloat() ? Float : value.isBool() ? Bool : Text);
        if (value.isFloat())
            sqlite3_bind_double(row, 3, value.getFloat());
        else if (value.isText())
            sqlite::bind(row, 3, value.getText());
        else
            sqlite3_bind_int(row, 3, value.asInt());
        return step(put_);
    }

    bool drop(const std::string& key)
    {
        sqlite::bind(drop_.get(), 1, key);
        return step(drop_);
    }

    std::string path_;
    Slate slate_;
    std::string state_;  // empty if the file has none
    Keys noted_;         // keys of the values that are on the slate, but not in the file
    sqlite::Connection connection_;
    sqlite::Prepared begin_, commit_, put_, drop_;
    int failure_ = SQLITE_OK;
    int pagesInLog_ = 0;
    std::future<void> moving_;
};

struct State {
    bool isOpen = false;
    std::string path;  // empty without a writable path; the values are then lost when the process ends
    ValueMap values;
    Keys changed;
    std::unique_ptr<Store> store;  // null while the file can't be opened
};

constexpr const char* kNew = ".new";
constexpr const char* kDamaged = ".damaged";

void removeWithLog(const std::string& path)
{
    for (const char* ending : {"", "-wal", "-shm"}) std::remove((path + ending).c_str());
}

bool writeWhole(const std::string& path, const ValueMap& values)
{
    Keys all;
    for (const auto& [key, value] : values) all.insert(key);
    Store store(path);
    ValueMap none;
    return store.open(none) && store.write(values, all) && store.waitForDisk();
}

/// The last step of a move. If the process is killed before it, the next start does it.
bool finishMove(const std::string& path)
{
    if (Files::exists(path) || !Files::exists(path + kNew)) return true;
    removeWithLog(path);
    return std::rename((path + kNew).c_str(), path.c_str()) == 0;
}

/// The file stays unchanged until the next start, and new values are lost when the process ends.
bool stopSaving(State& state)
{
    log::warn("can't replace the preferences %s; continuing without saving", std::exchange(state.path, ""));
    state.store.reset();
    return false;
}

/// Writes the known values to a new file, and only then renames the old one. So nothing changes if the disk is really full.
bool moveToNewFile(State& state)
{
    const std::string path = state.path;
    removeWithLog(path + kNew);
    if (!writeWhole(path + kNew, state.values)) {
        removeWithLog(path + kNew);
        return false;
    }
    state.store.reset();
    if (std::rename(path.c_str(), (path + kDamaged).c_str()) != 0) {
        removeWithLog(path + kNew);
        return stopSaving(state);
    }
    if (!finishMove(path)) return stopSaving(state);
    log::warn("damaged preferences, kept as %s%s; continuing with a new file", path, kDamaged);
    state.store = std::make_unique<Store>(path);
    if (ValueMap same; !state.store->open(same)) state.store.reset();
    return true;
}

/// Values that have changed since the start override those in the file.
bool openFile(State& state)
{
    Files::makeFolder("");
    const bool isMoved = finishMove(state.path);
    ValueMap stored;
    state.store = std::make_unique<Store>(state.path + (isMoved ? "" : kNew));
    const bool opened = state.store->open(stored);
    for (const std::string& key : state.changed) stored.erase(key);
    state.values.merge(stored);
    if (!isMoved) return stopSaving(state);
    if (opened) return true;

    const bool mayBeDamaged = state.store->mayBeDamaged();
    state.store.reset();
    if (mayBeDamaged && moveToNewFile(state)) return state.store != nullptr;
    if (!state.path.empty()) log::once("can't open the preferences %s", state.path);
    return false;
}

/// Some damage to a file is only noticed when it is written.
bool save(State& state)
{
    if (!state.store && !openFile(state)) return false;
    return state.store->write(state.values, state.changed) || (!state.store->isBusy() && moveToNewFile(state));
}

void write(State& state)
{
    if (!state.path.empty() && !save(state)) {
        log::once("could not save the preferences");
        return;  // changed values stay marked for the next time
    }
    state.changed.clear();
}

State& state()
{
    static auto* state = new State;
    if (!std::exchange(state->isOpen, true) && !Files::writablePath().empty()) {
        state->path = Files::writablePath() + "preferences.db";
        openFile(*state);
    }
    return *state;
}

void set(std::string_view key, Value value)
{
    if (key.empty()) return;
    auto& s = state();
    auto entry = s.values.find(key);
    if (entry == s.values.end()) {
        s.values.emplace(key, std::move(value));
    } else {
        if (entry->second == value) return;
        entry->second = std::move(value);
    }
    s.changed.emplace(key);
}

}  // namespace

bool Preferences::has(std::string_view key) { return find(state().values, key) != nullptr; }
int Preferences::getInt(std::string_view key, int fallback) { return settings::getInt(state().values, key, fallback); }
float Preferences::getFloat(std::string_view key, float fallback) { return settings::getFloat(state().values, key, fallback); }
bool Preferences::getBool(std::string_view key, bool fallback) { return settings::getBool(state().values, key, fallback); }
std::string Preferences::getText(std::string_view key, std::string_view fallback)
{
    return settings::getText(state().values, key, fallback);
}

void Preferences::setInt(std::string_view key, int value) { set(key, value); }
void Preferences::setFloat(std::string_view key, float value) { set(key, value); }
void Preferences::setBool(std::string_view key, bool value) { set(key, value); }
void Preferences::setText(std::string_view key, std::string_view value) { set(key, value); }

void Preferences::remove(std::string_view key)
{
    auto& s = state();
    const auto entry = s.values.find(key);
    if (entry == s.values.end()) return;
    s.changed.insert(entry->first);
    s.values.erase(entry);
}

void Preferences::removePrefix(std::string_view prefix)
{
    auto& s = state();
    auto entry = s.values.lower_bound(prefix);
    while (entry != s.values.end() && entry->first.starts_with(prefix)) {
        s.changed.insert(entry->first);
        entry = s.values.erase(entry);
    }
}

void Preferences::flush()
{
    if (!state().changed.empty()) write(state());
}

void Preferences::flushCounts()
{
    auto& s = state();
    if (!s.changed.empty() && s.store && s.store->note(s.values, s.changed)) s.changed.clear();
    flush();
}

void Preferences::flushToDisk()
{
    flush();
    auto& s = state();
    if (s.store && s.store->hasNotes()) write(s);
    if (s.store) s.store->waitForDisk();
}

void Preferences::close()
{
    auto& s = state();
    flush();
    s = {};
}

}  // namespace engine
