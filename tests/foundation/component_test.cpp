/*
 * Checks that components can be found or created from a class name, and that events reach them
 * only while they are attached. A creator passed along is told when its component is complete,
 * which the tests read from a counter. Two listening components append to one shared log, so its
 * text shows the order of delivery.
 */
#include "battle/characters/AtlasComponent.h"
#include "foundation/FindComponent.h"
#include "foundation/GameComponent.h"
#include "foundation/UIComponentBase.h"
#include "tests/PlayScreenTest.h"

using namespace engine;

namespace {

struct Composer : Component, UICreateDelegate {
    void complete() override { ++completed; }
    int completed = 0;
};

struct Logic : GameComponent {
    explicit Logic(std::string& log)
    {
        addComponentEventListener("ping", [&log] { log += "logic "; });
    }
};

struct Interface : UIComponentBase {
    explicit Interface(std::string& log)
    {
        addListener("ping", [&log] { log += "interface "; });
    }
    void createUI() override {}
};

using Components = PlayScreenTest;

// Starting at 5381, the hash multiplies by 33 and then XORs one character, going from the last to
// the first. For "abc" it passes through 177606 (c) and 5861092 (b) to 193415941 (a).
static_assert(hashClassName("") == 5381 && hashClassName("abc") == 193415941);
// A byte above 127 counts as a negative char and is sign-extended, so it also flips the upper 24
// bits. The hash must not depend on whether the platform's char is signed.
static_assert(hashClassName("\xE9") == (5381u * 33 ^ 0xFFFFFFE9u));

TEST_F(Components, AreCreatedOnceByNameAndReportToTheirCreator)
{
    const Hold<Composer> first = make<Composer>();
    const Hold<Composer> second = make<Composer>();
    // With true the call only searches, so nothing is created yet.
    EXPECT_EQ(FindComponent::find(scene(), "UIScreenTouch", true, first), nullptr);

    auto* made = FindComponent::find(scene(), "UIScreenTouch", false, first);
    ASSERT_NE(made, nullptr);
    // The component already exists, so the second creator gets the same one and no completion
    // call.
    EXPECT_EQ(FindComponent::find(scene(), "UIScreenTouch", false, second), made);
    EXPECT_EQ(first->completed, 1);
    EXPECT_EQ(second->completed, 0);
    EXPECT_NE(FindComponent::find<AtlasComponent>(scene(), "AtlasComponent", true), nullptr);
}

TEST_F(Components, NeedAKnownNameAndANodeButNoFittingCreator)
{
    allowWarning("no class is named");
    EXPECT_EQ(FindComponent::create(scene(), ""), nullptr);
    EXPECT_EQ(FindComponent::create(scene(), "UIScreenTouc"), nullptr);
    EXPECT_EQ(FindComponent::find(nullptr, "AtlasComponent"), nullptr);
    EXPECT_NE(FindComponent::create(scene(), "UIScreenTouch", scene()), nullptr);
}

TEST_F(Components, GetEventsLogicFirstUntilTheyAreRemovedOrDestroyed)
{
    std::string log;
    // The interface is attached first on purpose: the expected log then proves that the order
    // comes from the kind of component, not from attachment.
    Component* components[] = {new Interface(log), new Logic(log)};
    for (auto* component : components) {
        component->setName(component->typeName());
        scene()->addComponent(component);
    }
    Events::send("ping");
    EXPECT_EQ(std::exchange(log, {}), "logic interface ");

    for (auto* component : components) scene()->removeComponent(component);
    Events::send("ping");
    new Logic(log);  // never attached
    new Interface(log);
    // Frames pass before the last ping, so a listener left behind by a component that was never
    // attached would show up in the log.
    frames();
    Events::send("ping");
    EXPECT_EQ(log, "");
}

}  // namespace
