/*
 * Tests the data tables through a small one whose rows and operations are known in full. The toy
 * table registers its methods under a name and a form of call; the tests ask by name, either at
 * the table itself or through FindData with the table's type, and check what came back. Rows come
 * from SQL, from a server's JSON record or straight from a test. The later tests load the
 * registered tables from a database file and follow progress, failure and the count of open
 * connections.
 */
#include "app/SoundDB.h"
#include "data/DataFactory.h"
#include "engine/scene/Director.h"
#include "tests/data/DataTest.h"

using namespace DB;
using engine::ValueMap;
using testing::ElementsAre;

namespace {

// The defaults are values that a read should not leave behind: a null text reads as empty and a
// missing number as 0, so a leftover "unread" or -1 shows that the reader skipped the member.
struct Toy {
    int Id = -1;
    std::int64_t Wide = -1;
    bool Flag = false;
    float Rate = -1;
    std::string Name = "unread";
    FloatsInteger Price;
};

constexpr Column<Toy> kColumns[] = {
    {"Id", &Toy::Id}, {"Wide", &Toy::Wide}, {"Flag", &Toy::Flag}, {"Rate", &Toy::Rate}, {"Name", &Toy::Name}, {"Price", &Toy::Price},
};

/// Has an operation of every form.
class ToyDB : public UnitData {
public:
    ToyDB()
    {
        // A name is looked up within its form, so All, Length and Pages can each stand under two
        // forms. The texts after the method name the parameters that fill its arguments, in order:
        // Length takes Id as its number and Name as its text.
        add<Op::GetData>("Find", &ToyDB::find, "Id");
        // The name is taken already, so this has no effect: a request with only Other looks for an
        // absent Id and finds nothing.
        add<Op::GetData>("Find", &ToyDB::find, "Other");
        add<Op::GetList>("All", &ToyDB::all);
        add<Op::GetCnt>("Length", &ToyDB::length, "Id", "Name");
        add<Op::SetData>("Keep", &ToyDB::keep);
        add<Op::CreateData>("Create", &ToyDB::keep);
        add<Op::PreloadData>("Preload", &ToyDB::length, "Id", "Name");
        add<Op::CallbackData>("Later", &ToyDB::later, "Id");
        add<Op::CallbackList>("All", &ToyDB::answerAll);
        add<Op::Sync>("Sync", &ToyDB::sync);
        add<Op::IsData>("Has", &ToyDB::has, "Id");
        add<Op::GetMap>("Kept", &ToyDB::getKept);
        add<Op::GetMaps>("Pages", &ToyDB::getPages);
        add<Op::SetMap>("Length", &ToyDB::length, "Id", "Name");
        add<Op::CallbackMap>("Echo", &ToyDB::echo);
        add<Op::CallbackMaps>("Pages", &ToyDB::answerPages);
        add<Op::SetList>("KeepAll", &ToyDB::keepAll);
        add<Op::CallbackRows>("Last", &ToyDB::last);
    }

    void clear() override { toys.clear(); }

    Rows<Toy> toys;
    ValueMap kept;
    Maps pages{{{"Page", 1}}};
    // The postponed reply of Later, called by a test when the answer should arrive. It is empty
    // until the first such request, and calling it then would throw.
    std::function<void()> answer;

private:
    void load(const TSqliteConnection& connection) override { toys.load(connection, "SELECT * FROM toys", kColumns); }

    Toy* find(int id) const { return toys.find(id); }
    std::vector<Toy*> all() { return toys.all(); }
    int length(int id, const std::string& name) const { return id + int(name.size()); }
    // Stores a copy, so the caller's toy may go away. A toy whose Id is present already is dropped
    // silently, since the result of add is ignored.
    void keep(const Toy* toy) { toys.add(*toy); }
    void answerAll(const engine::Callback<void(std::vector<Toy*>)>& done) { done(all()); }
    bool has(int id) const { return find(id); }
    const ValueMap& getKept() const { return kept; }
    const Maps& getPages() const { return pages; }
    void echo(const ValueMap& map, const MapCallback& done) { done(map); }
    void answerPages(const MapsCallback& done) { done(pages); }
    void last(const std::vector<Toy*>& rows, const engine::Callback<void(Toy*)>& done) { done(rows.back()); }

    void keepAll(const std::vector<Toy*>& rows)
    {
        for (const Toy* toy : rows) keep(toy);
    }

    // Takes the callback by value and copies it into the closure with the id, because both are
    // used after this call returns. The search runs only when the answer is called, so a row added
    // in between is found.
    void later(int id, const ValueMap& parameters, engine::Callback<void(Toy*)> done)
    {
        kept = parameters;
        answer = [=, this] { done(find(id)); };
    }

    int sync(const engine::json::Value& record)
    {
        Toy toy;
        readRecord(record, kColumns, toy);
        return toys.add(toy) ? 0 : -1;
    }
};

class Tables : public DataTest {
protected:
    static constexpr auto kToys = UnitData::Wagon;

    Toy* addToy(int id)
    {
        Toy toy;
        toy.Id = id;
        return table.toys.add(toy);
    }

    // gtest builds a new fixture for each test, so every test begins with a toy table of its own.
    ToyDB& table = replaceTable<ToyDB>(kToys);
};

// Keeps the percentages in the order they come and, separately, those that came once the sound
// table had rows.
struct Progress final : DataHelperLoadListener {
    void onDataHelperProgress(int percent) override
    {
        reports.push_back(percent);
        if (!DB::table<SoundDB>().all().empty()) reportsAfterSounds.push_back(percent);
    }

    std::vector<int> reports;
    std::vector<int> reportsAfterSounds;
};

TEST_F(Tables, ReadColumnsByNameAndKeepTheFirstRowOfAKey)
{
    load(
        "CREATE TABLE toys(Price, Name, Id, Flag, Wide, rate);"
        "INSERT INTO toys VALUES ('12E+30', 'top', 7, 2, 5000000000, 0.5), (40, NULL, 3, 0, NULL, 0.5), (1, 'again', 7, 0, 0, 0)");

    EXPECT_THAT(each(table.toys.all(), &Toy::Id), ElementsAre(7, 3));
    const Toy& top = *table.toys.find(7);
    EXPECT_EQ(top.Name, "top");
    EXPECT_EQ(top.Wide, 5'000'000'000);
    EXPECT_TRUE(top.Flag);
    EXPECT_EQ(top.Price, FloatsInteger(12, 30));
    EXPECT_EQ(top.Rate, 0) << "no such column: names are exact in case";
    EXPECT_EQ(table.toys.find(3)->Name, "");
    EXPECT_EQ(table.toys.find(3)->Price, 40);
}

TEST_F(Tables, ReadAServersRecordThroughTheSameColumns)
{
    const auto record = engine::json::parse(R"({"Id": 4, "Name": 9, "Rate": 0.25, "Price": "5E+20"})");
    EXPECT_EQ(table.setData("Sync", record), 0);
    EXPECT_EQ(FindData::syncData(kToys, "Sync", record), -1);
    sync(kToys, "Sync", R"({"Id": 5, "Price": 70})");

    EXPECT_EQ(table.toys.find(4)->Name, "");
    EXPECT_EQ(table.toys.find(4)->Rate, 0.25f);
    EXPECT_EQ(table.toys.find(4)->Price, FloatsInteger(5, 20));
    EXPECT_EQ(table.toys.find(5)->Price, 70);
}

TEST_F(Tables, TakeTheirArgumentsFromTheParameterMap)
{
    Toy* toy = addToy(7);
    EXPECT_EQ(FindData::get<Toy>(kToys, "Find", {{"Id", 7}}), toy);
    EXPECT_EQ(FindData::getData(kToys, "Find", ValueMap{{"Other", 7}}), nullptr) << "the first registration holds";
    EXPECT_EQ(FindData::getCnt(kToys, "Length", ValueMap{{"Id", 10}, {"Name", "abc"}}), 13);
    EXPECT_EQ(table.setData("Length", ValueMap{{"Id", 1}, {"Name", "ab"}}), 3);
    EXPECT_TRUE(table.isData("Has", {{"Id", 7}}));
    EXPECT_EQ(table.getData("Find", nullptr), nullptr);

    // A missing number is passed as ABSENT and a missing text as empty, so the result is ABSENT +
    // 0. The map is handed over by pointer, and the lookup leaves the absent Id in it.
    ValueMap incomplete;
    EXPECT_EQ(table.preloadData("Preload", &incomplete), VMHelper::ABSENT);
    EXPECT_EQ(incomplete.at("Id").getInt(), VMHelper::ABSENT);
}

TEST_F(Tables, PassRecordsListsAndMapsBothWays)
{
    Toy toys[4];
    for (int i = 0; i < 4; ++i) toys[i].Id = i;
    table.setData("Keep", &toys[0]);
    table.createData("Create", &toys[1]);
    table.setList("KeepAll", {&toys[2], &toys[3]});
    EXPECT_THAT(each(FindData::list<Toy>(kToys, "All"), &Toy::Id), ElementsAre(0, 1, 2, 3));
    EXPECT_EQ(&table.getList("Pages", ValueMap()), &table.pages);

    Pointers rows;
    FindData::callbackList(kToys, "All", nullptr, [&](Pointers& list) { rows = list; });
    ASSERT_EQ(rows.size(), 4u);
    void* last = nullptr;
    table.callbackData("Last", rows, [&](void* row) { last = row; });
    EXPECT_EQ(last, table.toys.find(3));

    Maps maps;
    table.callbackList("Pages", ValueMap(), [&](Maps& pages) { maps = pages; });
    table.callbackData("Echo", ValueMap{{"Page", 2}}, [&](ValueMap map) { maps.push_back(map); });
    EXPECT_THAT(maps, ElementsAre(ValueMap{{"Page", 1}}, ValueMap{{"Page", 2}}));

    // The reference outlasts the reset, and the list behind it is emptied along with the rows it
    // points to.
    const Pointers& held = table.getList("All", nullptr);
    table.reset();
    EXPECT_TRUE(held.empty()) << "no freed row stays listed";
}

TEST_F(Tables, MayAnswerAfterTheCallersMapAndCallbackAreGone)
{
    void* answered = nullptr;
    FindData::callbackData(kToys, "Later", ValueMap{{"Id", 7}}, [&](void* row) { answered = row; });
    Toy* toy = addToy(7);
    table.answer();
    EXPECT_EQ(answered, toy);
    EXPECT_EQ(table.getData("Kept", ValueMap()), (ValueMap{{"Id", 7}}));

    FindData::callbackData(kToys, "Later", nullptr);
    table.answer();
}

TEST_F(Tables, IgnoreANameThatTheFormDoesNotHave)
{
    addToy(7);
    const ValueMap parameters{{"Id", 7}};
    EXPECT_TRUE(table.getData("Find", parameters).empty());
    EXPECT_EQ(FindData::getData(kToys, "Kept", parameters), nullptr);
    EXPECT_EQ(FindData::getData(kToys, "find", parameters), nullptr);
    EXPECT_TRUE(FindData::getList(kToys, "Pages", parameters).empty());
    EXPECT_FALSE(table.isData("Find", parameters));
    EXPECT_EQ(sync(kToys, "Find", "{}"), 0);
    // An operation that is not there leaves the callback uncalled, unlike a table that is not
    // there, which answers with null or an empty list.
    FindData::callbackData(kToys, "Echo", parameters, [](void*) { ADD_FAILURE(); });
    FindData::callbackList(kToys, "Later", parameters, [](Pointers&) { ADD_FAILURE(); });
    // Three requests above miss Find, each under another form, yet the warning appears once.
    EXPECT_THAT(warnings(), testing::Contains(testing::HasSubstr("lacks the operation Find ")).Times(1));
}

TEST_F(Tables, ExistForEveryTypeButFive)
{
    for (int number = -1; number <= 40; ++number) {
        const auto type = UnitData::Type(number);
        EXPECT_EQ(registry().getUnitData(type) != nullptr, number >= 0 && number < 40 && number != 5) << number;
    }

    const auto none = UnitData::Type(5);
    EXPECT_EQ(FindData::getData(none, "Find", nullptr), nullptr);
    EXPECT_EQ(FindData::getCnt(none, "Length", nullptr), 0);
    EXPECT_EQ(sync(none, "Sync", "{}"), 0);
    int answers = 0;
    FindData::callbackData(none, "Later", nullptr, [&](void* row) { answers += row == nullptr; });
    FindData::callbackList(none, "All", nullptr, [&](Pointers& rows) {
        // Counted before the push. The pushed pointer must not turn up in the empty list that
        // getList returns below, as it would if both shared one.
        answers += rows.empty();
        rows.push_back(&answers);
    });
    EXPECT_EQ(answers, 2);
    EXPECT_TRUE(FindData::getList(none, "All", nullptr).empty());
}

TEST_F(Tables, LoadInOrderWithProgressAndAgainAfterARestart)
{
    writeDatabase(Database::getPath(), manySounds(3));
    Progress progress;
    ASSERT_TRUE(registry().initialize(&progress));

    // 39 tables report, but the share is taken of 40: the first gives 100 / 40 = 2, the third 300
    // / 40 = 7 and the last 3900 / 40 = 97, so 100 is never reported.
    EXPECT_THAT(progress.reports, ElementsAre(2, 5, 7, 10, 12, 15, 17, 20, 22, 25, 27, 30, 32, 35, 37, 40, 42, 45, 47, 50, 52, 55, 57, 60,
                                              62, 65, 67, 70, 72, 75, 77, 80, 82, 85, 87, 90, 92, 95, 97));
    EXPECT_THAT(DataFactory::getLoadOrder(), ElementsAre(12, 11, 6, 22, 0, 1, 3, 2, 21, 4, 24, 7, 9, 10, 8, 13, 14, 15, 16, 17, 18, 19, 20,
                                                         25, 23, 26, 27, 28, 29, 30, 31, 32, 33, 34, 35, 36, 37, 38, 39));
    EXPECT_EQ(progress.reportsAfterSounds.front(), 65);
    EXPECT_EQ(Database::getInstance()->getReferenceCount(), 0);

    registry().clearDataBase();
    EXPECT_TRUE(FindData::getList(UnitData::Sound, "GetSoundList", nullptr).empty());
    ASSERT_TRUE(registry().initialize());
    EXPECT_EQ(FindData::get<Struct::SoundData>(UnitData::Sound, "GetSoundData", {{"Id", 3}})->Sound, "sound/effect/effect_3.ogg");
}

TEST_F(Tables, StopLoadingAtOneThatFails)
{
    struct Failing : ToyDB {
        bool init(TSqliteConnection*) override { return false; }
    };
    replaceTable<Failing>(UnitData::Stat);
    writeDatabase(Database::getPath(), manySounds(3));

    Progress progress;
    EXPECT_FALSE(registry().initialize(&progress));
    EXPECT_THAT(progress.reports, ElementsAre(2, 5, 7));
    EXPECT_EQ(Database::getInstance()->getReferenceCount(), 0);
}

TEST_F(Tables, EndTheGameWhenTheDatabaseCannotBeRead)
{
    allowWarning("can't read the database");
    engine::Files::write(Database::getPath(), std::string(4096, 'x'));
    Progress progress;
    EXPECT_FALSE(registry().initialize(&progress));
    EXPECT_TRUE(progress.reports.empty());
    frames();
    EXPECT_TRUE(engine::Director::isEnding());
}

TEST_F(Tables, ShareOneConnectionUntilTheLastClose)
{
    load(manySounds(1));
    Database& database = *Database::getInstance();
    const auto* handle = database.openGameDB();
    // While a database is open the argument plays no part; the call only raises the count to 2.
    EXPECT_EQ(database.openGameDB("anything"), handle);
    database.closeGameDB();
    EXPECT_TRUE(engine::Statement(*handle, "SELECT * FROM tb_type_sound").next());
    database.closeGameDB();
    // One close more than there were opens: the count stays at 0 and does not become negative.
    database.closeGameDB();
    EXPECT_EQ(database.getReferenceCount(), 0);
}

TEST(TextLists, AreJoinedAndSplitAtCommas)
{
    const std::string texts[] = {"a", "", "c"};
    EXPECT_EQ(serialize_array(texts, 3), "a,,c");
    EXPECT_EQ(serialize_array(texts, 0), "");
    // A comma at the end closes the last text and starts no empty one, while the empty text in the
    // middle is kept.
    EXPECT_THAT(deserialize_array("a,,b,"), ElementsAre("a", "", "b"));
    EXPECT_TRUE(deserialize_array("").empty());
}

}  // namespace
