/*
 * Checks how the resource manager counts currencies, items and hero stones, and whom it tells
 * about a change. The observer, the event listeners and a replacement hero table all append a line
 * to the one list of events, so an expectation covers the order between them as well. A test acts,
 * then calls told, which returns the lines so far and empties the list. Amounts come as plain
 * integers or as FloatsInteger, and the text of a line shows which of the two was reported.
 */
#include "app/PlayerPrefs.h"
#include "engine/scene/Events.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "tests/data/DataTest.h"

#include <climits>

using DB::Struct::OwnedItem;
using engine::format;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// All notifications to observers, event listeners and the hero table, in order.
std::vector<std::string> events;

// Writes a plain amount as id/subId and a large one with the word large. The change follows its
// sign, so "+0" is a gain of nothing. Item updates leave no line.
struct Observer final : UserResDelegate {
    void update(int itemId, int subId, int value, int change, bool isGain) override
    {
        events.push_back(format("%d/%d = %d %s%d", itemId, subId, value, isGain ? "+" : "-", change));
        onUpdate();
    }
    void update(int itemId, int, FloatsInteger value, FloatsInteger change, bool isGain) override
    {
        events.push_back(format("%d = large %lld %s%lld", itemId, value.toLong(), isGain ? "+" : "-", change.toLong()));
    }
    void updateItem(int, int) override {}

    // Runs after a plain amount has been noted, not after a large one; a test sets it to act in
    // the middle of a notification.
    engine::Callback<void()> onUpdate;
};

/// A hero's id is its grade; there are only 4 and 5.
class Heroes : public DB::UnitData {
public:
    Heroes()
    {
        add<DB::Op::CallbackData>("NoticeEnabledGradeup", &Heroes::noticeGrades);
        add<DB::Op::CallbackData>("HeroDB.updateHeroNotice2", &Heroes::noticeHero, "Id");
        for (auto& hero : heroes_) KorvoHeroClassManager::getInstance()->addHeroClass(&hero);
    }
    // The manager holds pointers to the heroes inside this object, so they must leave it before
    // the object goes.
    ~Heroes() override { KorvoHeroClassManager::getInstance()->removeAllHeroesClass(); }
    void clear() override {}

private:
    void noticeGrades() { events.push_back("grades"); }
    void noticeHero(int id) { events.push_back(format("hero %d", id)); }

    const DB::Struct::Hero::BasicData common_{.BasicGrade = 4}, rare_{.BasicGrade = 5};
    // These entries point at the two members above, so the object must stay where it was built and
    // not be copied.
    DB::Struct::Hero::UserData heroes_[2] = {{.BasicData = &common_, .HeroId = 4}, {.BasicData = &rare_, .HeroId = 5}};
};

class Resources : public DataTest {
protected:
    Resources()
    {
        // The list is global and may still hold lines from the test before.
        events.clear();
        replaceTable<Heroes>(UnitData::Hero);
        resources.addResDelegate(&observer);
        // Added twice on purpose: the expectations below contain each update once, so a repeated
        // observer must not be told twice.
        resources.addResDelegate(&observer);
        for (const char* name : {"BMHeroBottom.reloadUI", "update.ruby", "update.dungeonkey", "update.kcoin", "HeroStoneUpdated"}) {
            // The name is captured by value, as the loop variable is gone when an event arrives.
            listeners.push_back(engine::Events::listen(name, [name](const engine::Payload&) { events.push_back(name); }));
        }
    }

    static std::vector<std::string> told() { return std::exchange(events, {}); }

    UserResourceManager& resources = *UserResourceManager::getInstance();
    Observer observer;
    std::vector<engine::Subscription> listeners;
};

TEST_F(Resources, ExistOnlyFromTheLoginUntilARestart)
{
    // Before initUserRes a resource does not exist: setting and adding are silently ignored, and
    // even spending 0 fails.
    resources.setBasicRes(ItemCategory::Gold, FloatsInteger(5), 0, true);
    resources.addUserRes(ItemId::Ruby, 0, 5);
    EXPECT_FALSE(resources.subUserRes(ItemId::Ruby, 0, 0));
    EXPECT_THAT(told(), IsEmpty());

    resources.initUserRes(ItemCategory::Gold, FloatsInteger("1500"));
    // A second start value is ignored, so gold stays at 1500.
    resources.initUserRes(ItemCategory::Gold, FloatsInteger("9"));
    // KCoin is reported as a large amount although it is given as an integer. The skin two lines
    // down is no counter and leaves no line.
    resources.initUserRes(ItemCategory::KCoin, 7);
    resources.initUserRes(ItemCategory::DungeonKey, 3);
    resources.initUserRes(ItemCategory::Skin, 3);
    EXPECT_THAT(told(), ElementsAre("30100002 = large 1500 +0", "BMHeroBottom.reloadUI", "30100007 = large 7 +0", "update.kcoin",
                                    "30100004/30100004 = 3 +0", "update.dungeonkey"));
    // The category alone decides here; the id 12345 belongs to nothing.
    EXPECT_EQ(resources.getUserResCnt(12345, ItemCategory::Gold), 1500);

    resources.dailyReset();
    EXPECT_TRUE(resources.getUserResCnt(ItemId::Gold, 0, FloatsInteger::ZERO).isZero());
    // After the reset, not even a new start value reaches the observer.
    resources.initUserRes(ItemCategory::Wood, 1);
    EXPECT_THAT(told(), IsEmpty());
}

TEST_F(Resources, AreSpentOnlyIfThereIsEnough)
{
    resources.initUserRes(ItemCategory::Ruby, 123'456'789);
    told();
    // One more than there is: the call fails, takes nothing and tells nobody.
    EXPECT_FALSE(resources.subUserRes(ItemId::Ruby, 0, 123'456'790));
    EXPECT_THAT(told(), IsEmpty());

    // Ruby stays a plain amount even when a FloatsInteger is spent. The numbers are above
    // 16777216, where a float can no longer hold every integer, so a detour through one would show
    // in the last digits.
    EXPECT_TRUE(resources.subUserRes(ItemId::Ruby, 0, FloatsInteger(1)));
    EXPECT_TRUE(resources.subUserRes(ItemId::Ruby, 0, 123'456'788));
    EXPECT_THAT(told(), ElementsAre("30100003/30100003 = 123456788 -1", "update.ruby", "30100003/30100003 = 0 -123456788", "update.ruby"));
}

TEST_F(Resources, KeepLargeAmountsLargeAndNeverWrapAround)
{
    // The second argument is a power of ten, so this is 5000000000, more than an int can hold.
    // Taking a million leaves 4999000000, adding 1 and ten zeros gives 14999000000, and 2 with ten
    // zeros is then too much to spend.
    resources.initUserRes(ItemCategory::Wood, FloatsInteger(5, 9));
    resources.initUserRes(ItemCategory::AdCount, INT_MAX - 1);
    told();
    EXPECT_TRUE(resources.subUserRes(0, ItemCategory::Wood, 1'000'000));
    resources.addUserRes(0, ItemCategory::Wood, FloatsInteger(1, 10), true);
    EXPECT_FALSE(resources.subUserRes(0, ItemCategory::Wood, FloatsInteger(2, 10)));
    EXPECT_THAT(told(), ElementsAre("30100008 = large 4999000000 -1000000", "30100008 = large 14999000000 +10000000000"));

    // The sum stops at the largest int. The reported change is still the full million, not the 1
    // that fitted.
    resources.addUserRes(0, ItemCategory::AdCount, 1'000'000, true);
    EXPECT_THAT(told(), ElementsAre("30100006/30100006 = 2147483647 +1000000"));
}

TEST_F(Resources, RefreshTheHeroesMarksWhenLevelStonesChange)
{
    resources.initUserRes(ItemCategory::LevelStone, 1);
    resources.addUserRes(ItemId::LevelStone, 0, FloatsInteger(2));
    // The start value does not refresh the marks; the later gain does, after the observer has been
    // told.
    EXPECT_THAT(told(), ElementsAre("30100005/30100005 = 1 +0", "30100005/30100005 = 3 +2", "grades"));
}

TEST_F(Resources, CountItemsInTheRecordsOfTheirTables)
{
    OwnedItem sword{30410101, ItemCategory::Stone, 0, 1};
    OwnedItem shield{30410102, ItemCategory::Stone, 4, 2};
    resources.initUserRes(ItemCategory::Stone, &sword);
    resources.initUserRes(ItemCategory::Stone, &shield);
    // The shield's record says Stone, so offering it as Equipment is ignored.
    resources.initUserRes(ItemCategory::Equipment, &shield);
    EXPECT_THAT(told(), ElementsAre("30410101/30410101 = 0 +0", "30410102/30410102 = 4 +0"));
    // The second argument selects by the last field of the record, which is 2 for the shield and 1
    // for the sword.
    EXPECT_THAT(resources.getUserResList(ItemCategory::Stone, 2), ElementsAre(&shield));

    resources.setRes(sword.Id, 0, 5);
    resources.addUserRes(sword.Id, 0, 2);
    EXPECT_TRUE(resources.subUserRes(shield.Id, 0, FloatsInteger(4)));
    EXPECT_FALSE(resources.subUserRes(sword.Id, 0, 8));
    // No record was given for this id, so there is nothing to count in and no line appears.
    resources.addUserRes(30410103, 0, 2);
    // Item updates report a change of +0 even when 2 are added or 4 are spent; the new quantity is
    // what counts.
    EXPECT_THAT(told(), ElementsAre("30410101/30410101 = 5 +0", "30410101/30410101 = 7 +0", "30410102/30410102 = 0 +0"));
    // The manager counts in the caller's own record and not in a copy, so the record has to live
    // as long as it is in use.
    EXPECT_EQ(sword.Quantity, 7);
}

TEST_F(Resources, SkipAnObserverThatLeavesDuringANotification)
{
    auto second = std::make_unique<Observer>();
    Observer third;
    resources.addResDelegate(second.get());
    resources.addResDelegate(&third);
    // The first observer removes itself and destroys the second while the round is still running.
    // The manager must not call the freed one, and must not skip the third either: two lines, from
    // the first and the third.
    observer.onUpdate = [&] {
        resources.removeResDelegate(&observer);
        resources.removeResDelegate(second.get());
        second.reset();
    };
    resources.initUserRes(ItemCategory::AdCount, 1);
    EXPECT_EQ(told().size(), 2u);
}

TEST_F(Resources, KeepTheStonesOfEachHero)
{
    resources.setHeroStoneQuantity(9, 1);
    told();
    // The answer replaces all stones, so hero 9 from above is gone and the change of -3 below has
    // no effect. Of two records for hero 4 the first counts, with 3.
    resources.handle10074(engine::json::parse(R"([{"HeroStoneId": 4, "Quantity": 3}, {"HeroStoneId": 4, "Quantity": 8}, {"HeroStoneId": 2},
                                                  {"HeroStoneId": 5, "Quantity": 1}, {"HeroStoneId": 1, "Quantity": 1}])"));
    resources.addHeroStoneQuantity(9, -3);
    EXPECT_THAT(told(), ElementsAre("HeroStoneUpdated"));

    resources.addHeroStoneQuantity(4, 2);
    // Hero 4 now has 3 + 2 = 5. The total under 30120002 is 6 and not 7, so not every stored stone
    // counts towards it.
    EXPECT_THAT(told(), ElementsAre("hero 4", "BMHeroBottom.reloadUI", "30120001/4 = 5 +0", "30120002/0 = 6 +0"));

    resources.cleanHeroStoneGradeLte4();
    EXPECT_THAT(told(), testing::Contains("30120001/4 = 0 +0"));
    // Hero 4 has grade 4 and loses its stones. Hero 5 is above the limit, and 1 keeps its stone
    // because the hero table has no such hero.
    EXPECT_THAT(resources.getAllHeroStones(), ElementsAre(testing::Key(1), testing::Key(5)));
}

TEST_F(Resources, RememberTheCountersOfTheTopBar)
{
    // Nothing has been saved yet, so this is the default choice.
    EXPECT_THAT(resources.getLocalUserUIResourceList(), ElementsAre(30100002, 30100003, 30100004, 30100007, 30100008));

    // Several ids are stored with a comma after each, a single one without. An empty choice must
    // be read back as empty, not as the default.
    const std::pair<std::vector<int>, std::string> cases[] = {{{7, 3}, "7,3,"}, {{7}, "7"}, {{}, ""}};
    for (const auto& [itemIds, stored] : cases) {
        resources.saveLocalUserUIResourceList(itemIds);
        EXPECT_EQ(PlayerPrefs::getInstance()->getForKey("local.save.ui.userresource.list", "missing"), stored);
        EXPECT_EQ(resources.getLocalUserUIResourceList(), itemIds);
    }
}

TEST_F(Resources, HaveAPictureForEveryItem)
{
    // An unknown item gives a placeholder with this name instead of null, so callers can read the
    // result directly.
    EXPECT_EQ(resources.getItemViewData(0, ItemId::Ruby)->Name, "QMV_ERROR") << "before the load";
    loadTables();
    // The id without a category and the category without an id lead to the same record. If both
    // are given and do not match, the result is the placeholder.
    EXPECT_EQ(resources.getItemViewData(0, ItemId::Ruby), resources.getItemViewData(ItemCategory::Ruby, 0));
    EXPECT_EQ(resources.getItemViewData(ItemCategory::Hero, ItemId::Ruby)->Name, "QMV_ERROR");

    for (const int itemId :
         {30100002, 30100003, 30100004, 30100005, 30100006, 30100007, 30100008, 30120002, 30420101, 33310101, 33330101}) {
        EXPECT_EQ(resources.getItemViewData(0, itemId)->Id, itemId);
        EXPECT_TRUE(engine::Files::exists(resources.getItemIconPath(0, itemId))) << itemId;
    }
}

}  // namespace
