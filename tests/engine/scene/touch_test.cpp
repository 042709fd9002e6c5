#include "engine/scene/Touch.h"
#include "engine/scene/Input.h"
#include "tests/engine/scene/Probes.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr Vec2 kPoint = {100, 100};

struct Window : Node {
    bool cuts(Vec2 point) const override { return point.x > 200; }
};

class Touches : public ProbeTest {
protected:
    ~Touches() override
    {
        for (TouchListener* listener : listeners_) listener->stop();
    }

    /// A listener that claims every touch. `place` is a node or a priority.
    TouchListener* listener(const std::string& name, auto place)
    {
        TouchListener* made = listeners_.emplace_back(TouchListener::create());
        made->began = [this, name](const Touch&) {
            note(name);
            return true;
        };
        made->moved = noting(name + " moved");
        made->ended = noting(name + " ended");
        made->cancelled = noting(name + " cancelled");
        made->attach(place);
        return made;
    }

    Story hear(void (*input)(int, Vec2), Vec2 point = kPoint)
    {
        story();
        input(0, point);
        frames();
        return story();
    }

    Story press(Vec2 point = kPoint) { return hear(Input::touchBegan, point); }
    Story move() { return hear(Input::touchMoved, {110, 100}); }
    Story lift() { return hear(Input::touchEnded, {110, 100}); }

private:
    std::vector<Hold<TouchListener>> listeners_;
};

}  // namespace

TEST_F(Touches, AreOfferedTopmostFirstBetweenThePrioritiesUntilOneSwallows)
{
    listener("swipe", 1);
    listener("field", -1);
    Probe* panel = probe("panel", scene());
    TouchListener* onPanel = listener("panel", panel);
    listener("front", probe("front", panel));
    listener("behind", probe("behind", panel, -1));
    Probe* veil = probe("veil", scene(), -5);
    listener("veil", veil);
    Director::setOverlay(Node::create());
    listener("overlay", Director::getOverlay());
    EXPECT_THAT(press(), ElementsAre("field", "front", "panel", "behind", "veil", "swipe"));
    lift();

    veil->setOrder(5);
    onPanel->swallows = true;
    EXPECT_THAT(press(), ElementsAre("field", "veil", "front", "panel"));
    EXPECT_THAT(lift(), ElementsAre("field ended", "veil ended", "front ended", "panel ended"));
}

TEST_F(Touches, IgnoreHiddenOrClippedNodesButHidingANodeDoesNotEndItsClaim)
{
    Node* window = add(make<Window>());
    Probe* tile = probe("tile", window);
    tile->setOpacity(0);
    listener("tile", tile);
    EXPECT_THAT(press({300, 100}), IsEmpty());
    EXPECT_THAT(lift(), IsEmpty());

    EXPECT_THAT(press(), ElementsAre("tile"));
    window->setVisible(false);
    listener("newcomer", scene());
    EXPECT_THAT(lift(), ElementsAre("tile ended"));
    EXPECT_THAT(press(), ElementsAre("newcomer"));
}

TEST_F(Touches, AClaimIsCancelledOnceWhateverEndsIt)
{
    const std::pair<Callback<void(Node*)>, Story> cases[] = {
        {[](Node* panel) { panel->remove(); }, {"button cancelled", "-panel", "-button"}},
        {[](Node* panel) { panel->detach(); }, {"button cancelled", "-panel", "-button"}},
        {[](Node*) { Director::changeScene(Scene::create()); }, {"button cancelled", "-panel", "-button"}},
        {[](Node*) { Input::background(); }, {"button cancelled"}},
        {[](Node*) { Input::touchCancelled(0); }, {"button cancelled"}},
    };
    for (const auto& [interrupt, expected] : cases) {
        scene()->removeAll();
        Probe* panel = probe("panel", scene());
        listener("button", probe("button", panel));
        press();
        interrupt(panel);
        frames();
        EXPECT_EQ(story(), expected);
        EXPECT_THAT(lift(), IsEmpty());
    }
}

TEST_F(Touches, AListenerWhoseNodeLeavesInBeganIsCancelledAtOnceAndOneThatStopsIsNotCalled)
{
    Probe* popup = probe("popup", scene());
    listener("popup", popup)->began = [&](const Touch&) {
        popup->remove();
        note("claimed");
        return true;
    };
    TouchListener* quitter = listener("quitter", 1);
    EXPECT_THAT(press(), ElementsAre("-popup", "claimed", "popup cancelled", "quitter"));
    quitter->stop();
    EXPECT_THAT(lift(), IsEmpty());
}

TEST_F(Touches, SwitchingAListenerOffCancelsItAtTheNextEventUnlessItIsOnAgainByThen)
{
    TouchListener* button = listener("button", scene());
    press();
    button->setEnabled(false);
    frames();
    button->setEnabled(true);
    EXPECT_THAT(move(), ElementsAre("button moved"));
    button->setEnabled(false);
    EXPECT_THAT(move(), ElementsAre("button cancelled"));
    button->setEnabled(true);
    EXPECT_THAT(lift(), IsEmpty());
}

TEST_F(Touches, AHandlerMayRemoveAnotherListenerAndFingersAreIndependent)
{
    Probe* below = probe("below", scene());
    listener("below", below);
    listener("above", probe("above", scene()))->ended = [&](const Touch& touch) {
        note(format("%d from %.0f by %.0f", touch.getId(), touch.getStart().x, touch.delta().x));
        below->remove();
    };
    press();
    Input::touchBegan(7, {500, 0});
    Input::touchMoved(7, {520, 0});
    frames();
    Input::touchEnded(7, {525, 0});
    EXPECT_THAT(lift(), ElementsAre("7 from 500 by 5", "below cancelled", "below cancelled", "-below", "0 from 100 by 10"));
}
