// tablec SOURCES TARGET LIST KEY: makes the encrypted content database, from the CSV files and scripts of a folder.
#include "tools/common/Main.h"
#include "engine/core/FromChars.h"
#include "engine/storage/Sqlite.h"
#include "tools/common/Output.h"
#include "tools/common/Tables.h"

#include <charconv>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

// Table and column names can't be bound as parameters, so they go into the SQL itself. A quote
// inside a name is doubled: a"b becomes "a""b".
std::string quoted(const std::string& name)
{
    std::string result = "\"";
    for (const char c : name) result += c == '"' ? "\"\"" : std::string(1, c);
    return result + '"';
}

/// Whether a number reads back exactly as it was written. "007", "1.50" and "12E+10" stay texts.
template <class T>
bool readsBack(const std::string& cell, T& number)
{
    const char* end = cell.data() + cell.size();
    // The number must take up the whole cell: "12a" stops at the a and is refused.
    if (cell.empty() || engine::fromChars(cell.data(), end, number).ptr != end) return false;
    char written[64];
    return std::string_view(written, std::to_chars(written, written + sizeof written, number).ptr) == cell;
}

// Everything between the constructor and finish() is one transaction. If an exception comes first,
// nothing is committed.
class Database {
public:
    Database(const fs::path& path, const std::string& key)
    {
        check(sqlite3_open(path.c_str(), &handle_));
        // The key must be set before the first statement touches the file.
        check(engine::sqlite::setKey(handle_, key));
        run("BEGIN");
    }
    ~Database() { sqlite3_close(handle_); }

    void finish() { run("COMMIT"); }

    void addTable(const std::string& name, const tools::Table& table)
    {
        std::string columns, places;
        // The columns get no types, so SQLite keeps each value as bind() chose it. Columns id and
        // name give ("id","name") and VALUES(?,?).
        for (const std::string& column : table.columns) {
            columns += (columns.empty() ? "" : ",") + quoted(column);
            places += places.empty() ? "?" : ",?";
        }
        run("CREATE TABLE " + quoted(name) + "(" + columns + ")");
        sqlite3_stmt* insert = nullptr;
        check(sqlite3_prepare_v2(handle_, ("INSERT INTO " + quoted(name) + " VALUES(" + places + ")").c_str(), -1, &insert, nullptr));
        for (const tools::Table::Row& row : table.rows) {
            // SQLite counts parameters from 1. A row needs as many cells as the table has columns,
            // because sqlite3_reset keeps the old values bound.
            for (std::size_t cell = 0; cell < row.cells.size(); ++cell) bind(insert, static_cast<int>(cell) + 1, row.cells[cell]);
            // A finished step returns SQLITE_DONE, which check() would take for an error, so only
            // other results are passed on.
            if (sqlite3_step(insert) != SQLITE_DONE) check(SQLITE_ERROR);
            sqlite3_reset(insert);
        }
        sqlite3_finalize(insert);
    }

private:
    // "12" is stored as an integer, "1.5" as a real number and "1.50" as text. The list of
    // characters keeps "inf", "nan" and "1e+05" as texts, though they could read back exactly. An
    // empty cell becomes an empty text, not NULL.
    static void bind(sqlite3_stmt* statement, int place, const std::string& cell)
    {
        sqlite3_int64 whole = 0;
        double real = 0;
        if (readsBack(cell, whole))
            sqlite3_bind_int64(statement, place, whole);
        else if (cell.find_first_not_of("-.0123456789") == std::string::npos && readsBack(cell, real))
            sqlite3_bind_double(statement, place, real);
        else
            sqlite3_bind_text(statement, place, cell.data(), static_cast<int>(cell.size()), SQLITE_TRANSIENT);
    }

    void run(const std::string& sql) { check(sqlite3_exec(handle_, sql.c_str(), nullptr, nullptr, nullptr)); }
    // The message is that of the latest call on the handle, so call this directly after the call
    // it checks.
    void check(int result)
    {
        if (result != SQLITE_OK) throw std::runtime_error(sqlite3_errmsg(handle_));
    }

    sqlite3* handle_ = nullptr;
};

}  // namespace

int main(int count, char** arguments)
{
    return tools::run(count, "tablec SOURCES TARGET LIST KEY", [&] {
        tools::Output output(arguments[2], arguments[3]);
        const fs::path path = output.place("data/gamedata.db", 0);
        const fs::path unfinished = path.string() + ".new";
        // A failed run can leave this file behind, and its tables would clash with the new ones.
        fs::remove(unfinished);
        {
            // The block closes the database before the rename, so the finished file replaces the
            // old one in one step.
            Database database(unfinished, arguments[4]);
            for (const auto& [name, table] : tools::readTables(arguments[1])) {
                try {
                    database.addTable(name, table);
                } catch (const std::exception& error) {
                    throw std::runtime_error(name + ": " + error.what());
                }
            }
            database.finish();
        }
        fs::rename(unfinished, path);
        output.finish();
    });
}
