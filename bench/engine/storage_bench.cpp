#include "bench/Bench.h"
#include "desktop/Folders.h"
#include "engine/storage/Database.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Sqlite.h"
#include "tests/TemporaryFolder.h"

using namespace engine;

namespace {

void saveStage()
{
    static int stage = 0;
    Preferences::setInt("stage", ++stage);
    Preferences::flush();
}

const bench::Figure flush("storage: a preference written and flushed", 30, "µs", [] {
    const TemporaryFolder folder;
    Files::setWritablePath(folder.path());
    return bench::microseconds(saveStage);
});

const bench::Figure hour("storage: an hour's 20,000 flushes", 2, "s", [] {
    const TemporaryFolder folder;
    Files::setWritablePath(folder.path());
    return bench::secondsOnce([] {
        for (int i = 0; i < 20000; ++i) saveStage();
        Preferences::flushToDisk();
    });
});

const bench::Figure stamp("storage: the time stamp of a file in the last of seven search paths", 10, "µs", [] {
    const TemporaryFolder folder;
    Files::setAssetRoot(desktop::contentFolder());
    Files::setSearchPaths({"config", "data", "shader", "res", "lua", "sound", folder.path("Resources")});
    return bench::microseconds([] { Files::stamp("json/en/en_direct.json"); });
});

const bench::Figure tables("storage: 105 encrypted tables of 1,000 rows, opened and read", 200, "ms", [] {
    const TemporaryFolder folder;
    const std::string path = folder.path("content.db"), key(32, 'k');
    std::string script = "BEGIN;";
    for (int table = 0; table < 105; ++table) {
        script += format(
            "CREATE TABLE t%d AS WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 1000) "
            "SELECT i AS Id, i * 0.5 AS Rate, 'name_' || i AS Name FROM n;",
            table);
    }
    sqlite::run(sqlite::open(path.c_str(), SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE).get(), (script + "COMMIT").c_str());
    Database::encrypt(path, key);
    return bench::milliseconds([&] {
        const auto database = Database::open(path, key);
        int rows = 0;
        for (int table = 0; table < 105; ++table) {
            for (Statement row(*database, format("SELECT * FROM t%d", table)); row.next();)
                rows += row.getInt("Id") > 0 && row.getDouble("Rate") > 0 && !row.getText("Name").empty();
        }
        if (rows != 105000) std::abort();
    });
});

}  // namespace
