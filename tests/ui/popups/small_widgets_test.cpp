#include "battle/characters/AtlasComponent.h"
#include "engine/ui/ScrollView.h"
#include "foundation/FindComponent.h"
#include "tests/InterfaceTest.h"
#include "ui/Screen.h"
#include "ui/SimpleNotification.h"
#include "ui/widgets/ParallaxScrollNode.h"
#include "ui/widgets/ScrollableImageView.h"
#include "ui/widgets/TraySlider.h"
#include "ui/widgets/UIAnimPanel.h"
#include "ui/widgets/UINotice.h"

using namespace engine;

namespace {

class SmallWidgets : public InterfaceTest {
public:
    SmallWidgets()
    {
        auto* atlas = FindComponent::find<AtlasComponent>(scene(), "AtlasComponent");
        for (const std::string sheet : {"base", "button", "icon"}) atlas->addAtlas("res/dev/ui/common/sheet_common_" + sheet + ".plist");
    }

    static Node* piece(Size size) { return Layout::create(size); }

    static TraySlider* addSlider(int itemCount)
    {
        std::vector<Sprite*> items;
        for (int i = 0; i < itemCount; ++i) {
            items.push_back(Sprite::create(format("res/dev/ui/common/icon/img/img_btn_%s_01.png", i % 2 ? "confirm" : "cancel")));
        }
        const Color wood{110, 74, 44};
        const Color gold{230, 180, 80};
        return add(TraySlider::createWithSpritesRectAndColors(items, {0, 0, 100, 100},
                                                              {wood, gold, Color{60, 40, 24}, gold, Color{170, 110, 50}, gold}));
    }
};

TEST_F(SmallWidgets, ANoticeKeepsItsPlaceAndShowsADotOrAnArrow)
{
    auto* notice = add(UINotice::create());
    notice->setContainerSize({200, 100});
    notice->setNoticePoint(UIPoint::TopRight, {0.1f, 0});
    auto* dot = notice->getChildren().front();
    EXPECT_FALSE(dot->isShown());

    notice->show();
    EXPECT_TRUE(dot->isShown());
    EXPECT_EQ(dot->getPosition(), (Vec2{220, 100}));

    notice->show(UINotice::kArrow);
    play(0.5);
    EXPECT_FALSE(dot->isShown());
    EXPECT_NEAR(shown("imgArrow")->getPositionY(), 90, 1);
    notice->setContainerSize({300, 150});
    play(0.5);
    EXPECT_NEAR(shown("imgArrow")->getPositionX(), 150, 1);
    EXPECT_NEAR(shown("imgArrow")->getPositionY(), 140, 1);

    notice->confirm();
    notice->show();
    EXPECT_EQ(shown("imgArrow"), nullptr);
}

TEST_F(SmallWidgets, AnAnimationPanelReportsUntilItLosesItsSkeletons)
{
    constexpr std::string_view kKnight = "res/local/spine/sample/knight";
    auto* panel = add(UIAnimPanel::create());
    panel->setContentSize({400, 200});
    EXPECT_FALSE(panel->playAnimation("attack", false));

    auto* knight = panel->loadAnimation(kKnight, "knight");
    ASSERT_NE(knight, nullptr);
    knight->setPosition(0, 0);
    EXPECT_EQ(panel->loadAnimation(kKnight, "knight"), nullptr);
    EXPECT_EQ(knight->getPosition(), (Vec2{200, 100}));

    std::string heard;
    panel->animStartCallback([&](const std::string& animation, const Playback&) { heard += animation + " starts, "; });
    panel->animCompleteCallback("knight", [&](const std::string& animation, const Playback&) { heard += animation + " ends"; });
    panel->animEventCallback([&](const std::string& event, const SkeletonEvent&) { heard += event + " lands, "; });
    play(panel->playAnimation("attack", false).length + 0.1);
    EXPECT_EQ(heard, "attack starts, attack lands, attack ends");

    panel->stopAnimation("knight", true);
    EXPECT_FALSE(knight->isShown());

    panel->removeComponent("AnimComponent");
    frames();
    EXPECT_FALSE(panel->playAnimation("attack", false));
    EXPECT_NE(panel->loadAnimation(kKnight, "knight"), nullptr);
}

TEST_F(SmallWidgets, APictureInAScrollViewTellsTapsFromScrolling)
{
    auto* view = add(ScrollView::create());
    view->setContentSize({400, 400});
    auto* picture = ui::add(view, ScrollableImageView::create(), ui::at(Vec2{200, 200}));
    picture->setContentSize({200, 200});
    picture->setTouchEnabled(true);
    int clicks = 0;
    picture->onClick([&](Widget*) { ++clicks; });

    drag({200, 200}, {200, 209.5f});
    EXPECT_EQ(clicks, 1);
    drag({200, 200}, {200, 210});
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(picture->isPressed());
}

TEST_F(SmallWidgets, AParallaxStripRepeatsWithoutAGap)
{
    auto* background = add(ParallaxScrollNode::create());
    const ParallaxScrollNode::Pieces hills{piece({720, 200}), piece({720, 200})};
    auto* cloud = piece({50, 50});
    background->addInfiniteScrollXWithZ(0, {0.5f, 0}, {0, 300}, hills);
    background->addChild(cloud, 1, {1, 1}, {100, 900}, {}, {100, 0});
    EXPECT_EQ(hills[1]->getPosition(), (Vec2{719, 300}));

    for (const float speed : {-600.f, 600.f}) {
        background->updateWithVelocity({speed, 0}, 1);
        for (int step = 0; step < 100; ++step) {
            background->updateWithVelocity({speed, 0}, 0.125f);
            ASSERT_NEAR(std::abs(hills[0]->getPositionX() - hills[1]->getPositionX()), 719, 0.01);
            ASSERT_LE(std::min(hills[0]->getPositionX(), hills[1]->getPositionX()), 1);
            ASSERT_GE(std::max(hills[0]->getPositionX(), hills[1]->getPositionX()), -1);
        }
    }
    EXPECT_NEAR(cloud->getPositionX(), 100 + 27 * 100, 0.1);

    background->updateWithYPosition(-40);
    EXPECT_EQ(cloud->getPositionY(), 860);
    EXPECT_EQ(hills[0]->getPositionY(), 300);
    background->removeChild(cloud);
    background->updateWithYPosition(0);
    EXPECT_EQ(cloud->getPositionY(), 860);
}

TEST_F(SmallWidgets, ATraySliderTakesTheItemUnderTheLastTouch)
{
    auto* slider = addSlider(3);
    EXPECT_EQ(slider->getSelected(), -1);
    EXPECT_FALSE(slider->inBounds({250, 50}));

    // The second item; then the face and the handle, which change nothing.
    for (const float x : {250.f, 50.f, 410.f}) {
        slider->open();
        slider->open();
        EXPECT_TRUE(slider->moving());
        settle();
        const auto* tray = slider->getDrawnChildren().front();
        EXPECT_EQ(tray->toWorld({0, 0}).x, 100);
        EXPECT_EQ(tray->toWorld({100, 0}).x, 400);

        EXPECT_TRUE(slider->inBounds({x, 50}));
        slider->close();
        play(0.7);
        EXPECT_FALSE(slider->moving() || slider->isOpen());
        EXPECT_EQ(slider->getSelected(), 1);
    }
}

TEST_F(SmallWidgets, ATraySliderWithoutItemsStillOpensAndCloses)
{
    for (auto* slider : {addSlider(0), add(TraySlider::create())}) {
        slider->open();
        settle();
        slider->inBounds({110, 50});
        slider->close();
        play(0.7);
        EXPECT_EQ(slider->getSelected(), -1);
    }
}

TEST_F(SmallWidgets, FindAllTheirPictures)
{
    ui::addBox(scene(), View::getVisible().size(), {.color = Color{92, 78, 62}, .order = -1});
    addSlider(3)->setPosition(60, 1100);
    auto* open = addSlider(3);
    open->setPosition(240, 1100);
    open->open();
    for (const auto kind : {UINotice::kDot, UINotice::kArrow}) {
        auto* button =
            ui::addButton(scene(), {.caption = text("ui_0036"), .at = ui::at(Vec2{kind == UINotice::kDot ? 200.f : 520.f, 940})});
        auto* notice = ui::add(button, UINotice::create());
        notice->setContainerSize(button->getContentSize());
        notice->show(kind, UIPoint::TopRight);
    }
    SimpleNotification::showNoti(text("ui_0018_01"));
    SimpleNotification::showNotiPosY(text("ui_0018_01") + " " + text("ui_0018_01") + " " + text("ui_0018_01"), 0.35f);
    SimpleNotification::showNotiTimeForever(text("ui_0080_06"), 0.25f, 0, SimpleNotification::kAsLargeAsTheText);
    play(0.7);
    shot("small_widgets");
    EXPECT_EQ(warnings(), std::vector<std::string>{});
}

TEST_F(SmallWidgets, AToastCoversNoOtherToast)
{
    const auto bar = [](std::string_view name) { return UIController::getInstance()->findMenuUI(name); };
    SimpleNotification::showNoti("reason");
    SimpleNotification::showNoti("remark");
    play(0.1);
    ASSERT_TRUE(bar("reason") && bar("remark"));
    EXPECT_GE(bar("remark")->getPositionY(), bar("reason")->getPositionY() + bar("reason")->getContentSize().height);
    const float place = bar("reason")->getPositionY();
    SimpleNotification::showNoti("reason");
    play(0.1);
    EXPECT_EQ(bar("reason")->getPositionY(), place) << "the same toast appears again in its old place";
}

TEST_F(SmallWidgets, AToastStaysUntilItsLastLineIsRead)
{
    const auto isShown = [](std::string_view name) { return UIController::getInstance()->findMenuUI(name) != nullptr; };
    SimpleNotification::showNoti("one");
    SimpleNotification::showNoti("one\ntwo\nthree\nfour");
    play(2);
    EXPECT_FALSE(isShown("one"));
    play(1.8);
    EXPECT_TRUE(isShown("one\ntwo\nthree\nfour"));
    play(1);
    EXPECT_FALSE(isShown("one\ntwo\nthree\nfour"));
}

TEST_F(SmallWidgets, MovingWidgetsFindAllTheirPictures)
{
    ui::addBox(scene(), View::getVisible().size(), {.color = Color{143, 190, 230}});
    auto* valley = add(ParallaxScrollNode::create());
    const struct {
        std::string name;
        float ratio, y;
    } strips[] = {{"mountains", 0.2f, 840}, {"hills", 0.5f, 780}, {"trees", 0.8f, 810}, {"ground", 1, 400}};
    for (const auto& [name, ratio, y] : strips) {
        const std::string picture = "res/local/sprite/sample/" + name + ".png";
        valley->addInfiniteScrollXWithZ(0, {ratio, 0}, {0, y}, {Sprite::create(picture), Sprite::create(picture)});
    }
    for (int step = 0; step < 37; ++step) valley->updateWithVelocity({-600, 0}, 0.1f);

    auto* panel = ui::add(scene(), UIAnimPanel::create(), ui::at(Vec2{160, 450}, {0, 0}));
    panel->setContentSize({400, 300});
    panel->setBlackBackGround(128);
    panel->loadAnimation("res/local/spine/sample/halo", "halo");
    panel->loadAnimation("res/local/spine/sample/knight", "knight");
    panel->setAnimationAnchorPoint(UIPoint::BottomCenter, {0, 0.2f}, {}, "knight");
    for (const auto* name : {"halo", "knight"}) panel->playAnimation("idle", true, name);

    const ui::Grid grid{.columns = 8, .cell = {120, 120}, .gap = {20, 0}, .margin = {40, 80}};
    auto* view = ui::add(scene(), ScrollView::create(), ui::at(Vec2{60, 120}, {0, 0}));
    view->setContentSize({600, 200});
    view->setDirection(ScrollView::Direction::Horizontal);
    view->setBackground({74, 52, 36});
    ui::setGrid(view, grid, 8);
    for (int index = 0; index < 8; ++index) {
        auto* picture = ui::add(view, ScrollableImageView::create(), ui::gridPlace(grid, index));
        picture->setPicture(format("res/dev/ui/common/icon/img/icon_shop_%02d.png", index + 1));
        picture->setContentSize(grid.cell);
        picture->setTouchEnabled(true);
    }
    drag({420, 220}, {320, 220});
    EXPECT_LT(view->getInner()->getPositionX(), -50);
    shot("moving_widgets");
    EXPECT_EQ(warnings(), std::vector<std::string>{});
}

}  // namespace
