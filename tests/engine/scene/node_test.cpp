#include "engine/action/Actions.h"
#include "engine/core/Random.h"
#include "engine/scene/Events.h"
#include "engine/scene/Timing.h"
#include "tests/engine/scene/Probes.h"

#include <climits>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

using Nodes = ProbeTest;

TEST_F(Nodes, EnterBeforeAddChildReturnsAndLeaveFromTheTopDown)
{
    Probe* popup = probe("popup");
    probe("box", popup);
    popup->entering = [&] { probe("late", popup); };
    EXPECT_THAT(story(), IsEmpty());

    add(popup);
    EXPECT_THAT(story(), ElementsAre("+box", "+popup", "+late"));

    popup->exiting = [&] { EXPECT_TRUE(popup->isOnScene() && popup->getChild("box")->isOnScene() && popup->getParent()); };
    popup->remove();
    popup->remove();
    EXPECT_THAT(story(), ElementsAre("-popup", "-box", "-late"));
}

TEST_F(Nodes, APopupMayCloseItselfWhileItEnters)
{
    Probe* popup = probe("popup");
    popup->entering = [&] { popup->remove(); };
    add(popup);
    EXPECT_EQ(popup->getParent(), nullptr);
    EXPECT_THAT(story(), ElementsAre("+popup", "-popup"));

    Probe* owner = probe("owner");
    probe("first", owner)->entering = [&] { owner->remove(); };
    probe("second", owner);
    add(owner);
    EXPECT_THAT(story(), ElementsAre("+first", "-first"));
}

TEST_F(Nodes, ANodeThatGetsANewParentWhileItLeavesIsAddedThere)
{
    Probe* shelter = probe("shelter", scene());
    Probe* panel = probe("panel", scene());
    Probe* hero = probe("hero", panel);
    hero->exiting = [&] { shelter->addChild(hero); };
    story();

    panel->remove();
    EXPECT_THAT(story(), ElementsAre("-panel", "-hero", "+hero"));
    EXPECT_EQ(hero->getParent(), shelter);
}

TEST_F(Nodes, EveryEnterHasOneExitWhateverTheHooksDo)
{
    for (unsigned seed = 1; seed <= 200; ++seed) {
        Random random(seed);
        std::vector<Hold<Probe>> nodes;
        std::map<Node*, bool> entered;
        int deedsLeft = 0;
        const auto meddle = [&] {
            if (deedsLeft-- <= 0) return;
            Node* node = *random.pick(nodes);
            Node* other = *random.pick(nodes);
            const int deed = random.integer(0, 6);
            if (deed == 0) node->remove();
            if (deed == 1) node->detach();
            if (deed == 2) node->removeAll();
            if (deed == 3) scene()->addChild(node);
            if (deed > 3 && !other->isWithin(node)) other->addChild(node);
        };
        for (int i = 0; i < 8; ++i) {
            Probe* node = nodes.emplace_back(probe("node"));
            node->entering = [&, node] {
                EXPECT_FALSE(std::exchange(entered[node], true)) << seed;
                meddle();
            };
            node->exiting = [&, node] {
                EXPECT_TRUE(std::exchange(entered[node], false)) << seed;
                meddle();
            };
        }
        for (int round = 0; round < 40; ++round) {
            deedsLeft = 6;
            meddle();
            for (Probe* node : nodes) {
                ASSERT_EQ(node->isOnScene(), node->isWithin(scene())) << seed;
                ASSERT_EQ(entered[node], node->isOnScene()) << seed;
            }
        }
        deedsLeft = 0;
        scene()->removeAll();
    }
}

TEST_F(Nodes, RemovingEndsEverythingAndDetachingOnlyPausesIt)
{
    Hold<Probe> panel = probe("panel", scene());
    Probe* clock = probe("clock", panel);
    Timer timer;
    clock->addComponent(part("part"));
    clock->startUpdates();
    clock->listen("gold", noting("gold"));
    clock->runAction(repeatForever(call(noting("action"))));
    timer.start(clock, 0, noting("timer"));
    const auto frame = [&] {
        story();
        Events::send("gold");
        frames();
        return story();
    };
    EXPECT_THAT(frame(), ElementsAre("gold", "clock", "timer", "action"));

    panel->detach();
    EXPECT_THAT(frame(), IsEmpty());
    add(panel.get());
    EXPECT_THAT(frame(), ElementsAre("gold", "clock", "timer"));

    panel->remove();
    EXPECT_THAT(story(), ElementsAre("-panel", "-clock", "remove part"));
    add(panel.get());
    EXPECT_THAT(frame(), IsEmpty());
    EXPECT_FALSE(timer.isRunning());
}

TEST_F(Nodes, NodesAreDestroyedAtTheEndOfTheFrameAfterAHookWhileTheyAreComplete)
{
    const auto before = Object::living();
    Probe* measured = probe("measured");
    Probe* child = probe("child", measured);
    Part* below = part("below");
    below->removing = [&] { EXPECT_EQ(below->getOwner()->getParent(), measured); };
    child->addComponent(below);
    measured->addComponent(part("above"));
    child->runAction(fadeIn(1));
    story();

    frames();
    EXPECT_THAT(story(), ElementsAre("remove above", "remove below"));
    EXPECT_EQ(Object::living(), before);
}

TEST_F(Nodes, AComponentIsFoundInItsOwnHooksAndARemovedLayerTakesNoNewOne)
{
    Probe* layer = probe("layer", scene());
    Part* menu = part("menu");
    menu->adding = [&] {
        EXPECT_EQ(layer->getComponent("menu"), menu);
        layer->addComponent(part("bar"));
    };
    menu->removing = [&] {
        EXPECT_EQ(layer->getComponent("menu"), menu);
        EXPECT_FALSE(layer->removeComponent(menu));
        EXPECT_FALSE(layer->addComponent(part("screen")));
    };
    EXPECT_TRUE(layer->addComponent(menu));
    EXPECT_FALSE(layer->addComponent(part("menu")));
    EXPECT_FALSE(layer->addComponent(part("")));
    EXPECT_EQ(warnings().size(), 2u);

    layer->remove();
    EXPECT_THAT(story(), ElementsAre("+layer", "add menu", "add bar", "-layer", "remove menu", "remove bar"));
}

TEST_F(Nodes, SiblingsAreDrawnByOrderThenByAgeAndANewOrderDoesNotChangeTheirAge)
{
    Probe* top = probe("top", scene(), INT_MAX);
    Probe* first = probe("first", scene());
    Probe* back = probe("back", scene(), -1);
    Probe* second = probe("second", scene());
    story();
    first->setOrder(0);
    EXPECT_THAT(scene()->getDrawnChildren(), ElementsAre(back, first, second, top));

    top->setOrder(INT_MIN);
    back->setOrder(0);
    EXPECT_THAT(scene()->getDrawnChildren(), ElementsAre(top, first, second, back));
    EXPECT_THAT(scene()->getChildren(), ElementsAre(top, first, back, second));
    EXPECT_THAT(story(), IsEmpty());
}

TEST_F(Nodes, SearchesAreDepthFirstAndIgnoreTheOwnPartsOfWidgets)
{
    Probe* widget = probe("widget", scene());
    Probe* picture = probe("title");
    widget->addOwnChild(picture);
    Probe* deep = probe("title", widget);
    Probe* near = probe("title", scene());
    probe("", scene());
    EXPECT_EQ(scene()->getChild("title"), deep);
    EXPECT_EQ(scene()->getDirectChild("title"), near);
    EXPECT_EQ(scene()->getChild(""), nullptr);

    widget->removeAll();
    EXPECT_THAT(widget->getDrawnChildren(), ElementsAre(picture));

    picture->addChild(widget);
    picture->addChild(nullptr);
    EXPECT_EQ(widget->getParent(), scene());
    EXPECT_EQ(warnings().size(), 2u);
}

TEST_F(Nodes, GeometryIsRightBeforeAnyFrame)
{
    Node* layer = add(Layer::create());
    layer->setScale(0.5f);
    Node* card = probe("card", layer);
    card->setContentSize({100, 40});
    card->setAnchorPoint({0.5f, 0.5f});
    card->setRelativePosition({0.25f, 0.5f});
    EXPECT_EQ(card->getWorldBox(), Rect(245, 630, 50, 20));

    card->setRotation(90);
    EXPECT_LT(card->toWorld({100, 20}).distance({270, 615}), 1e-3);
    EXPECT_LT(card->toLocal({270, 615}).distance({100, 20}), 1e-3);
    EXPECT_TRUE(card->contains({270, 660}));
    EXPECT_FALSE(card->contains({290, 640}));
    card->setScale(0);
    EXPECT_FALSE(card->contains({270, 640}));

    layer->setContentSize({400, 400});
    card->setPositionX(7);
    layer->setContentSize({10, 10});
    EXPECT_EQ(card->getPosition(), (Vec2{7, 200}));
}

TEST_F(Nodes, AChangeMarksTheNodesAboveItAndNoOtherBranch)
{
    Node* branch = probe("branch", scene());
    Node* leaf = probe("leaf", branch);
    Node* other = probe("other", scene());
    for (Node* node : {leaf, branch, other, static_cast<Node*>(scene())}) node->markDrawn();
    leaf->setPosition(0, 0);
    EXPECT_FALSE(scene()->hasChanged());
    leaf->setPosition(1, 0);
    EXPECT_TRUE(branch->hasChanged() && scene()->hasChanged());
    EXPECT_FALSE(other->hasChanged());
}

TEST_F(Nodes, WhileAllChildrenAreRemovedTheirHooksSeeTheRestAndMayAddOneAgain)
{
    Probe* grid = probe("grid", scene());
    Probe* first = probe("a", grid);
    Probe* second = probe("b", grid);
    Probe* third = probe("c", grid);
    Probe* fourth = probe("d", grid);
    second->exiting = [&] { grid->addChild(first); };
    fourth->exiting = [&] {
        EXPECT_THAT(grid->getChildren(), ElementsAre(fourth, first));
        EXPECT_EQ(third->getParent(), nullptr);
    };
    story();
    grid->removeAll();
    EXPECT_THAT(story(), ElementsAre("-a", "-b", "+a", "-c", "-d"));
    frames();
    EXPECT_THAT(grid->getDrawnChildren(), ElementsAre(first));
}
