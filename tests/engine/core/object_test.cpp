/*
 * Checks the lifetime of objects: who keeps them alive, when Object::sweep destroys them, and what
 * weak references and callbacks see afterwards. Losing the last Hold does not destroy an object at
 * once; the next sweep does, unless something holds it again by then. The fixture compares the
 * number of living objects before and after each test, so a leak fails even where the test does
 * not look for it.
 */
#include "engine/core/Object.h"

#include "engine/core/Callback.h"

using namespace engine;

namespace {

struct Listener {
    virtual ~Listener() = default;
    virtual int hear() = 0;
};

struct Thing : Object {
    static Thing* create() { return make<Thing>(); }
    bool init() { return true; }
    bool init(bool works) { return works; }
    ~Thing() override { onEnd(); }
    void aboutToGo() override { onAboutToGo(); }

    Hold<Object> held;
    std::function<void()> onEnd = [] {};
    std::function<void()> onAboutToGo = [] {};
};

struct Hearer : Thing, Listener {
    int hear() override { return 7; }
};

class Objects : public testing::Test {
protected:
    void TearDown() override
    {
        // A destructor may create objects that wait for the next sweep, so one sweep is not
        // enough.
        Object::sweep();
        Object::sweep();
        EXPECT_EQ(Object::living(), before_);
    }

private:
    // The comma makes the sweep run before the count, so that leftovers of an earlier test are not
    // included.
    std::size_t before_ = (Object::sweep(), Object::living());
};

}  // namespace

TEST_F(Objects, SurviveTheSweepWhileSomethingHoldsThem)
{
    const Weak<Thing> loose = Thing::create();
    Hold<Thing> held = Thing::create();
    const Weak<Thing> moved = Thing::create();
    {
        const Hold<Thing> first = moved.get();
    }
    // The object had no holder after the block above, but it is taken up again before the sweep
    // and therefore survives.
    const Hold<Thing> second = moved.get();
    EXPECT_EQ(make<Thing>(false), nullptr);

    Object::sweep();
    EXPECT_FALSE(loose);
    EXPECT_TRUE(moved);
    const Weak<Thing> look = held.get();
    held = nullptr;
    EXPECT_TRUE(look);
    Object::sweep();
    EXPECT_FALSE(look);
}

TEST_F(Objects, AreDestroyedInOneSweepWithEverythingThatOnlyTheyHeld)
{
    // Long enough that recursion would overflow the stack.
    Hold<Thing> first = Thing::create();
    Thing* last = first;
    for (int i = 0; i < 200000; ++i) {
        auto* next = Thing::create();
        // Each object is held by the one before it alone, so letting go of the first makes the
        // whole chain due in one sweep.
        last->held = next;
        last = next;
    }
    const Weak<Thing> end = last;
    Object::sweep();
    EXPECT_TRUE(end);
    first = nullptr;
    Object::sweep();
    EXPECT_FALSE(end);
}

TEST_F(Objects, AreDestroyedOnceEvenIfTheirDestructorPassesThemOn)
{
    int ends = 0;
    Weak<Thing> born;
    bool wasWhole = false;
    auto* thing = Thing::create();
    const Weak<Thing> weak = thing;
    // The object is still complete here and weak references find it, but holding it for a moment
    // does not save it.
    thing->onAboutToGo = [&] {
        wasWhole = weak.get() == thing;
        const Hold<Thing> again = thing;
    };
    // By now weak references are empty, even new ones, and releasing a Hold must not start the
    // destruction a second time.
    thing->onEnd = [&, thing] {
        ++ends;
        EXPECT_FALSE(weak);
        EXPECT_FALSE(Weak<Object>(thing));
        {
            const Hold<Object> again = thing;
        }
        born = Thing::create();
    };
    Object::sweep();
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(wasWhole);
    EXPECT_TRUE(born) << "objects created by a destructor wait for the next sweep";
    Object::sweep();
    EXPECT_FALSE(born);
}

TEST_F(Objects, AreFoundThroughTheirInterfaces)
{
    Hold<Hearer> hearer = make<Hearer>();
    const Weak<Listener> listener = hearer.get();
    const Weak<Thing> thing = hearer;
    Hold<Listener> held = hearer.get();
    // The two point to different base parts of one object, whose addresses may differ, and must
    // still compare equal.
    EXPECT_TRUE(listener == thing);
    EXPECT_EQ(listener->hear(), 7);
    hearer = nullptr;
    Object::sweep();
    EXPECT_EQ(held->hear(), 7);
    held = nullptr;
    Object::sweep();
    EXPECT_FALSE(listener);
}

TEST_F(Objects, WhoseConstructorThrowsLeaveNoTrace)
{
    struct Thrower : Object {
        Thrower() { throw std::runtime_error("no"); }
        bool init() { return true; }
    };
    EXPECT_THROW(make<Thrower>(), std::runtime_error);
}

TEST_F(Objects, IgnoreLateAnswersOnceTheyAreDestroyed)
{
    int calls = 0;
    Callback<int(int)> answer = ifAlive(Thing::create(), [&](int code) { return ++calls, code; });
    EXPECT_EQ(answer(5), 5);
    Object::sweep();
    // The function is no longer called, and the caller gets the default value of the result type.
    EXPECT_EQ(answer(5), 0);
    EXPECT_EQ(calls, 1);
}

TEST(Callback, LivesUntilItReturnsEvenIfItClearsItself)
{
    Callback<std::string()> callback;
    callback = [&callback, text = std::string(100, 'x')] {
        // This clears the callback while its function is running; the captured text must last
        // until the return has copied it.
        callback = nullptr;
        return text;
    };
    EXPECT_EQ(callback(), std::string(100, 'x'));
    EXPECT_FALSE(callback);
    EXPECT_EQ(callback(), "");
    EXPECT_FALSE(Callback<void()>(std::function<void()>()));
}
