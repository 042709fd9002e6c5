/*
 * Measures how long the data tables take to load and to search when one of them is very large.
 * Each benchmark builds its own Installation first, as start reads from the folders it sets. The
 * first start is timed once, since it can't be repeated in the same folder.
 */
#include "app/SoundDB.h"
#include "bench/Bench.h"
#include "data/DataHelper.h"
#include "data/Database.h"
#include "data/FindData.h"
#include "data/WorkingCopy.h"
#include "desktop/Folders.h"
#include "engine/storage/Files.h"
#include "tests/ContentDatabase.h"
#include "tests/TemporaryFolder.h"

namespace {

constexpr int kRows = 50'000;

/// An installed game with the sample content's tables, one of which is very large.
struct Installation {
    Installation()
    {
        // The database is copied so that the replacement of its sound table leaves the sample
        // content untouched.
        const std::string shipped = folder.path("assets/data/gamedata.db");
        std::filesystem::create_directories(folder.path("assets/data"));
        std::filesystem::copy_file(desktop::contentFolder() + "/data/gamedata.db", shipped);
        const auto database = engine::sqlite::open(shipped.c_str(), SQLITE_OPEN_READWRITE);
        // The key must be set before the first statement reads the database.
        engine::sqlite::setKey(database.get(), DB::Database::getKey());
        engine::sqlite::run(database.get(), ("DROP TABLE tb_type_sound;" + manySounds(kRows)).c_str());

        engine::Files::setAssetRoot(folder.path("assets"));
        engine::Files::setWritablePath(folder.path("saved"));
    }

    TemporaryFolder folder;
};

void start()
{
    DB::prepareWorkingCopy();
    DB::DataHelper::getInstance()->initialize();
    // Looks for the last row, so a load that failed or stopped short can't pass as a fast one.
    if (!DB::table<DB::SoundDB>().find(kRows)) throw std::runtime_error("the tables did not load");
}

const bench::Figure first("tables: first start, 50,000 rows", 600, "ms", [] {
    const Installation installation;
    return bench::secondsOnce(start) * 1e3;
});

const bench::Figure later("tables: later start, 50,000 rows", 300, "ms", [] {
    const Installation installation;
    // An untimed first start, so that only later ones are measured.
    start();
    return bench::milliseconds(start);
});

const bench::Figure lookup("tables: 1,000 rows by a named operation", 500, "µs", [] {
    const Installation installation;
    start();
    return bench::microseconds([] {
        // The ids run from 50 to 50,000 in steps of 50, which spreads the look-ups over the whole
        // table.
        for (int id = 1; id <= 1000; ++id) FindData::get<DB::Struct::SoundData>(DB::UnitData::Sound, "GetSoundData", {{"Id", id * 50}});
    });
});

}  // namespace
