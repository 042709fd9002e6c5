/*
 * Encrypts a small SQLite file in place and reads it back through the engine's classes. Each test
 * starts with a new unencrypted file, made with SQLite directly, and has to encrypt it before
 * opening it. Failures show as null, false or empty values, and a count of the logged lines checks
 * that they are reported without repetition.
 */
#include "engine/storage/Database.h"

#include "engine/core/Log.h"
#include "tests/TemporaryFolder.h"

#include <sqlcipher/sqlite3.h>

using namespace engine;

namespace {

constexpr char kKey[] = "0123456789abcdef0123456789abcdef";

// The second hero is all NULL but for the Id, and the first one's gold doesn't fit into 32 bits.
// The log handler counts in this object, so the destructor takes it away again.
struct DatabaseTest : testing::Test {
    DatabaseTest()
    {
        log::capture([this](log::Level, const std::string&) { ++lines; });
        sqlite3* plain = nullptr;
        sqlite3_open(path.c_str(), &plain);
        sqlite3_exec(plain,
                     "CREATE TABLE Hero(Id INTEGER, Name TEXT, Rate REAL, Gold INTEGER);"
                     "INSERT INTO Hero VALUES(1, 'Ro''na', 0.25, 5000000000), (2, NULL, NULL, NULL);",
                     nullptr, nullptr, nullptr);
        sqlite3_close(plain);
    }
    ~DatabaseTest() override { log::capture(nullptr); }

    // An unencrypted SQLite file begins with these 15 characters. If less can be read, the rest
    // stays zero and the comparison fails.
    std::string firstBytes() const
    {
        std::string bytes(15, '\0');
        std::ifstream(path, std::ios::binary).read(bytes.data(), 15);
        return bytes;
    }

    TemporaryFolder folder;
    // Must stay below the folder, from which it is initialized.
    std::string path = folder.path("gamedata.db");
    int lines = 0;
};

TEST_F(DatabaseTest, AnUnencryptedFileIsEncryptedOnce)
{
    // A file already lying at the temporary name must not hinder the encryption, and it is gone
    // afterwards.
    folder.write("gamedata.db.encrypting", "left over from an earlier try");
    ASSERT_EQ(firstBytes(), "SQLite format 3");
    ASSERT_TRUE(Database::encrypt(path, kKey));
    ASSERT_NE(firstBytes(), "SQLite format 3");
    ASSERT_TRUE(Database::encrypt(path, kKey)) << "an encrypted file isn't changed";
    EXPECT_FALSE(Database::encrypt(folder.path("missing.db"), kKey));
    EXPECT_FALSE(std::filesystem::exists(folder.path("gamedata.db.encrypting")));

    const auto database = Database::open(path, kKey);
    ASSERT_TRUE(database);
    Statement heroes(*database, "SELECT * FROM Hero ORDER BY Id");
    ASSERT_TRUE(heroes.next());
    EXPECT_EQ(heroes.getText("Name"), "Ro'na");
    EXPECT_EQ(heroes.getDouble("Rate"), 0.25);
    EXPECT_EQ(heroes.getInt64("Gold"), 5000000000);
    // The value is limited to the largest int instead of losing its upper bits.
    EXPECT_EQ(heroes.getInt("Gold"), 2147483647);
    EXPECT_EQ(heroes.column("Gold"), 3);
    // Names of columns are compared with their case, unlike in SQL. A column that isn't there
    // reads as empty, just like NULL.
    EXPECT_EQ(heroes.column("gold"), -1);
    EXPECT_EQ(heroes.getText("SortNo"), "");
    ASSERT_TRUE(heroes.next());
    EXPECT_EQ(heroes.getText("Name"), "");
    EXPECT_EQ(heroes.getInt("Rate"), 0);
    EXPECT_FALSE(heroes.next());
    // SQLite itself would start the query over when stepped past its end.
    EXPECT_FALSE(heroes.next()) << "it doesn't begin again";
}

TEST_F(DatabaseTest, IsNullWhenItCantBeRead)
{
    ASSERT_TRUE(Database::encrypt(path, kKey));
    EXPECT_FALSE(Database::open(path, "fedcba9876543210fedcba9876543210"));
    EXPECT_FALSE(Database::open(folder.path("missing.db"), kKey));
    // Opening must not create the file, which SQLite does by default.
    EXPECT_FALSE(std::filesystem::exists(folder.path("missing.db")));
    // One line for each failed opening; the successful encryption logs nothing.
    EXPECT_EQ(lines, 2);
}

TEST_F(DatabaseTest, AMissingTableGivesNoRows)
{
    ASSERT_TRUE(Database::encrypt(path, kKey));
    const auto database = Database::open(path, kKey);
    ASSERT_TRUE(database);
    Statement none(*database, "SELECT * FROM Villain");
    EXPECT_FALSE(none.ok());
    EXPECT_FALSE(none.next());
    EXPECT_EQ(none.getInt("Id"), 0);
    // Only preparing the statement logs. Stepping and reading afterwards stay silent and give
    // false and 0.
    EXPECT_EQ(lines, 1);

    Statement write(*database, "DELETE FROM Hero");
    EXPECT_FALSE(write.next());
    // The row is still there, so the deletion above changed nothing.
    EXPECT_TRUE(Statement(*database, "SELECT * FROM Hero").next()) << "read-only";
}

}  // namespace
