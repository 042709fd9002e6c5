#include "engine/ui/CheckBox.h"
#include "engine/ui/ImageView.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "tests/engine/ui/WidgetTest.h"

using namespace engine;

namespace {

using Widgets = WidgetTest;
constexpr const char* kTap = "ok began, ok ended, ok clicked";

void addPicture(std::string_view name, int width, int height)
{
    Pictures::add(name, Picture::create(Texture::createTarget(width, height)));
}

}  // namespace

TEST_F(Widgets, TheTopmostTakesATapAndPassesItOnOnlyIfItDoesNotSwallowTouches)
{
    button("ok", {0, 0, 100, 100});
    Button* cover = button("cover", {0, 0, 200, 200});
    cover->setOpacity(0);
    tap({50, 50});
    EXPECT_EQ(heard(), "cover began, cover ended, cover clicked");
    cover->setSwallowTouches(false);
    tap({50, 50});
    EXPECT_EQ(heard(), "cover began, ok began, cover ended, cover clicked, ok ended, ok clicked");
    cover->setSwallowTouches(true);
    cover->setEnabled(false);
    tap({50, 50});
    EXPECT_EQ(heard(), kTap);
}

TEST_F(Widgets, OutsideTheirParentCanBeTouchedUnlessItClipsThem)
{
    Layout* box = place(Layout::create(), {0, 0, 100, 100});
    button("ok", {150, 0, 50, 50}, box);
    tap({160, 10});
    EXPECT_EQ(heard(), kTap);
    box->setClipping(true);
    tap({160, 10});
    EXPECT_EQ(heard(), "");
}

TEST_F(Widgets, ATapFailsWhenTheLiftedFingerNoLongerReachesThem)
{
    const std::function<void(Button*)> mishaps[] = {
        [&](Button*) { move({200, 0}); },
        [&](Button* ok) { ok->setVisible(false); },
        [&](Button* ok) { ok->setTouchEnabled(false); },
        [&](Button*) { place(Layout::create(), {0, 0, 720, 1280})->setTouchEnabled(true); },
    };
    for (const auto& mishap : mishaps) {
        scene()->removeAll();
        Button* ok = button("ok", {0, 0, 100, 100});
        down({50, 50});
        EXPECT_TRUE(ok->isPressed());
        mishap(ok);
        up();
        EXPECT_EQ(heard(), "ok began, ok cancelled");
        EXPECT_FALSE(ok->isPressed());
    }
}

TEST_F(Widgets, ReportNothingWhenTheyLeaveDuringATouchAndTakeTouchesAgainWhenTheyComeBack)
{
    const Hold<Button> ok = button("ok", {0, 0, 100, 100});
    down({50, 50});
    ok->remove();
    up();
    EXPECT_EQ(heard(), "ok began");
    EXPECT_FALSE(ok->isPressed());
    scene()->addChild(ok);
    tap({50, 50});
    EXPECT_EQ(heard(), kTap);
}

TEST_F(Widgets, CountEveryFinger)
{
    int clicks = 0;
    place(Button::create(), {0, 0, 720, 1280})->onClick([&](Widget*) { ++clicks; });
    for (int finger = 0; finger < 10; ++finger) Input::touchBegan(finger, {50.f * finger + 1, 100});
    for (int finger = 0; finger < 10; ++finger) Input::touchEnded(finger, {50.f * finger + 1, 100});
    frames();
    EXPECT_EQ(clicks, 10);
}

TEST_F(Widgets, ATabThatIsTappedTwiceStaysSelected)
{
    CheckBox* tab = place(CheckBox::create(), {0, 0, 100, 100});
    tap({50, 50});
    tap({50, 50});
    EXPECT_FALSE(tab->isSelected());
    tab->onClick([&](Widget*) { tab->setSelected(false); });
    tap({50, 50});
    tap({50, 50});
    EXPECT_TRUE(tab->isSelected());
}

TEST_F(Widgets, ASliderReportsOnlyChangesByAFingerAndKeepsTheFingerInsideAList)
{
    ScrollView* view = place(ScrollView::create(), {0, 0, 400, 400});
    view->setInnerSize({400, 1000});
    Slider* slider = place(Slider::create(), {0, 700, 200, 40}, view);
    slider->setMaximum(4);
    slider->onChange([&](Slider*, Slider::Event event) {
        slider->setValue(slider->getValue());
        note(format("%s %d", std::array{"pressed", "changed", "released"}[int(event)], slider->getValue()));
    });
    pull({40, 120}, {100, 200});
    EXPECT_EQ(heard(), "pressed 1, changed 1, changed 2, changed 3, released 3");
    EXPECT_EQ(view->getInnerPosition().y, -600);
    slider->setMaximum(0);
    tap({100, 120});
    EXPECT_EQ(heard(), "pressed 0, released 0");
}

TEST_F(Widgets, ASliderTakesEveryFingerOnItsKnobEvenWhereThatSticksOut)
{
    addPicture("bar", 300, 28);
    addPicture("knob", 48, 48);
    Slider* slider = place(Slider::create(), {100, 100, 300, 28});
    slider->setPictures("bar", {}, "knob");
    int changes = 0;
    slider->onChange([&](Slider*, Slider::Event event) { changes += event == Slider::Event::Changed; });
    for (const Vec2 finger : {Vec2{0, 0}, Vec2{12, 0}, Vec2{0, 18}, Vec2{-12, -18}}) {
        slider->setValue(100);
        changes = 0;
        pull(Vec2{400, 114} + finger, {-150, 0});
        EXPECT_GT(changes, 5) << finger.x << ", " << finger.y;
    }
}

TEST_F(Widgets, GetTheSizeOfEachPictureUnlessTheyKeepTheirOwn)
{
    addPicture("small", 10, 20);
    addPicture("large", 30, 40);
    ImageView* view = ImageView::create("small");
    view->setContentSize({5, 5});
    view->setPicture("large");
    EXPECT_EQ(view->getContentSize(), (Size{30, 40}));
    view->setPicture("missing.png");
    EXPECT_EQ(view->getContentSize(), (Size{30, 40}));
    EXPECT_EQ(Button::create("missing.png")->getContentSize(), (Size{1, 1}));

    Button* button = Button::create();
    button->setFitsPicture(false);
    button->loadTextureNormal("small");
    EXPECT_EQ(button->getContentSize(), (Size{10, 20}));
    button->setContentSize({200, 60});
    showPicture(button, "large");
    EXPECT_EQ(button->getContentSize(), (Size{200, 60}));
    EXPECT_EQ(button->getPictureSize(), (Size{30, 40}));
}

TEST_F(Widgets, AreClonedWithTheirLookButWithoutListeners)
{
    addPicture("bar", 10, 20);
    Button* row = button("ok", {0, 0, 300, 100});
    place(LoadingBar::create("bar", 40), {5, 5, 200, 20}, row)->setName("bar");
    Text* title = place(Text::create("A title that has to shrink", 30), {0, 50, 120, 36}, row);
    title->setName("title");
    title->setAlignment(AlignX::Right);

    Widget* copy = row->clone();
    scene()->addChild(copy);
    EXPECT_EQ(copy->getChild<LoadingBar>("bar")->getPercent(), 40);
    for (const char* name : {"bar", "title"}) EXPECT_EQ(copy->getChild(name)->getWorldBox(), row->getChild(name)->getWorldBox());
    tap({250, 50});
    EXPECT_EQ(heard(), "");
}
