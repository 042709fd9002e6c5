/*
 * Tests how the shipped database becomes a working copy in the writable folder and when that copy
 * is replaced. A test writes the shipped file or the copy, then calls start, which prepares the
 * copy, loads the tables and counts the sounds. As the databases within a test differ in their
 * number of sounds, the count tells which file was used.
 */
#include "app/SoundDB.h"
#include "engine/storage/Database.h"
#include "tests/data/DataTest.h"

using engine::Files;

namespace {

/// Each database is recognised by its number of sounds.
class WorkingCopy : public DataTest {
protected:
    WorkingCopy()
    {
        Files::setAssetRoot(assets.path());
        // As in the game: the working copy hides the shipped file of the same name.
        Files::setSearchPaths({"data", Files::writablePath() + "Resources"});
        ship(500);
    }

    void ship(int sounds) { writeDatabase(shipped, manySounds(sounds)); }

    /// The number of sounds that a start of the game finds.
    static int start()
    {
        // The copy has to be ready before the tables load from it. A failure of either step gives
        // -1, which cannot be mistaken for a count.
        if (!DB::prepareWorkingCopy() || !registry().initialize()) return -1;
        return int(DB::table<DB::SoundDB>().all().size());
    }

    // Declared before shipped, which is built from its path: members are initialised in this
    // order.
    TemporaryFolder assets;
    const std::string shipped = assets.path("data/gamedata.db");
    const std::string copy = DB::Database::getPath();
};

TEST_F(WorkingCopy, IsMadeOnceAndEncrypted)
{
    assets.write("data/userdata.db", "second file");
    EXPECT_EQ(start(), 500);
    EXPECT_EQ(Files::readText(copy).find("effect_1.ogg"), std::string::npos);
    EXPECT_EQ(Files::readText(Files::writablePath() + "Resources/data/userdata.db"), "second file");

    const auto stamp = Files::stamp(copy);
    EXPECT_EQ(start(), 500);
    EXPECT_EQ(Files::stamp(copy), stamp);
}

TEST_F(WorkingCopy, IsReplacedWhenDamaged)
{
    allowWarning("database");
    ASSERT_EQ(start(), 500);
    const std::string whole = Files::readText(copy);
    const std::string plain = Files::readText(shipped);
    std::string flipped = whole;
    flipped[whole.size() - 500] ^= 1;

    const std::pair<const char*, std::string> cases[] = {
        {"empty", ""},
        {"cut in half", whole.substr(0, whole.size() / 2048 * 1024)},
        {"without its last bytes", whole.substr(0, whole.size() - 10)},
        {"one bit flipped", flipped},
        {"plain and cut", plain.substr(0, plain.size() / 2)},
    };
    for (const auto& [what, content] : cases) {
        Files::write(copy, content);
        EXPECT_EQ(start(), 500) << what;
    }
}

TEST_F(WorkingCopy, IsReplacedWhenItHasAnotherKey)
{
    allowWarning("can't read the database");
    writeDatabase(copy, manySounds(7));
    ASSERT_TRUE(engine::Database::encrypt(copy, "00000000000000000000000000000000"));
    EXPECT_EQ(start(), 500);
}

TEST_F(WorkingCopy, KeepsADownloadUntilAnUpdateShipsANewFile)
{
    writeDatabase(copy, manySounds(7));
    EXPECT_EQ(start(), 7) << "downloaded before the first start";
    EXPECT_EQ(start(), 7);

    ship(20);
    EXPECT_EQ(start(), 20);

    ship(30);
    // Both files are new at this start, and the copy wins over the shipped 30. The start after it
    // must not take those 30 for a later update.
    writeDatabase(copy, manySounds(31));
    EXPECT_EQ(start(), 31) << "downloaded by the updated game";
    EXPECT_EQ(start(), 31);
}

TEST_F(WorkingCopy, OutlastsAShippedFileThatCannotBeRead)
{
    allowWarning("database");
    ASSERT_EQ(start(), 500);
    assets.write("data/gamedata.db", std::string(4096, 'x'));
    EXPECT_EQ(start(), 500);

    Files::remove(copy);
    EXPECT_FALSE(DB::prepareWorkingCopy());
    EXPECT_FALSE(Files::exists(copy));
}

}  // namespace
