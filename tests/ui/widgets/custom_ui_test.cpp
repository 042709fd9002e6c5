#include "tests/ui/widgets/WidgetTest.h"

#include "engine/graphics/Pictures.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/ui/ImageView.h"

using Custom::UI;
using engine::Node;
using engine::Size;
using CustomWidget = WidgetTest;

TEST_F(CustomWidget, IsDisabledUntilItIsSwitchedOnAndThenIgnoresDrags)
{
    std::string heard;
    auto* widget = centered<CustomUI>();
    widget->addScrollTouchEventListener([&] { heard += "click "; });
    widget->addScrollTouchEventListenerByNotice([&] { heard += "off "; });
    EXPECT_FALSE(widget->isBright());
    tap(widget);

    widget->setTouchEnabled(true);
    tap(widget);  // both listeners share the lock
    play(0.25);
    wobble(widget, 26);
    EXPECT_EQ(heard, "off ");
    wobble(widget, 24);
    EXPECT_EQ(heard, "off click ");
}

TEST_F(CustomWidget, TheLockOpensEvenIfTheWidgetLeftTheSceneMeanwhile)
{
    const engine::Hold<CustomUI> widget = centered<CustomUI>();
    EXPECT_FALSE(widget->isDelayTouch());
    EXPECT_TRUE(widget->isDelayTouch());
    widget->stopActions();
    widget->remove();
    play(0.25);
    EXPECT_FALSE(widget->isDelayTouch());
}

TEST_F(CustomWidget, AClickMayRemoveTheWidget)
{
    const engine::Weak<CustomUI> widget = centered<CustomUI>();
    widget->setTouchEnabled(true);
    widget->addScrollTouchEventListener([&] { widget->remove(); });
    tap(widget.get());
    frames();
    EXPECT_FALSE(widget);
}

TEST_F(CustomWidget, ElementsKeepTheirPlacesThroughAResize)
{
    auto* widget = centered<CustomUI>();
    widget->setUI(UI::ICON, kGold);
    widget->setPoint(UI::ICON, UIPoint::TopLeft, {0.1f, 0}, {0, -5});
    widget->setString("Gold");
    widget->setNotice("icon_notice");
    widget->setSize(UI::TEXT, {1, 1});
    widget->setSize(UI::BUTTON, {300, 200});

    auto* label = widget->getChild<engine::Text>("label");
    EXPECT_THAT(widget->findUI(UI::ICON)->getPosition(), IsAt(30, 195));
    EXPECT_THAT(label->getPosition(), IsAt(150, 100));
    EXPECT_THAT(label->getArea(), Measures(300, 200));
    EXPECT_EQ(widget->findUI(UI::NOTICE)->getWorldBox(), widget->getWorldBox());
    EXPECT_EQ(widget->findUI(UI::NOTICE_BUTTON)->getWorldBox(), widget->getWorldBox());

    widget->ignoreTextContentAreaSize(true);
    widget->setSizeWidth(UI::BUTTON, 50);
    EXPECT_THAT(widget->getContentSize(), Measures(50, 200));
    EXPECT_THAT(label->getArea(), Measures(300, 200));

    widget->setVisible(UI::NOTICE, false);
    EXPECT_FALSE(shown("notice"));
}

TEST_F(CustomWidget, AMaskHoldsItsIconAtItsOwnWidth)
{
    auto* widget = centered<CustomUI>();
    widget->setClippingSize({72, 72});
    widget->setIcon(kKnight, Custom::Source::File);
    widget->setPoint(UI::ICON, UIPoint::TopLeft);

    const Node* icon = widget->findUI(UI::CLIPPING, "icon");
    ASSERT_TRUE(icon);
    EXPECT_THAT(icon->getContentSize(), Measures(72, 104));
    EXPECT_THAT(icon->getPosition(), IsAt(36, 36));
    EXPECT_THAT(warnings(), testing::IsEmpty());
}

TEST_F(CustomWidget, GreyReachesEverythingBelowAndIsTakenBack)
{
    auto* widget = centered<CustomUI>();
    widget->setIcon(kGold);
    auto* label = widget->addText(widget->findUI(UI::ICON), "count", "1", 20);
    widget->setGray(true);
    const Node* later = widget->addSprite(widget, "later", kGold);
    const Node* grey[] = {widget->getPicture(CustomUI::Pressed), widget->findUI(UI::ICON), label->getLabel()};
    for (const Node* node : grey) EXPECT_TRUE(isGray(node));
    EXPECT_FALSE(isGray(later));

    widget->setGray(false);
    for (const Node* node : grey) EXPECT_FALSE(isGray(node));
    EXPECT_EQ(widget->addText(widget, "count", "2", 20)->getString(), "1");
}

TEST_F(CustomWidget, ASkeletonReportsItsEndAndIsForgottenWithItsComponent)
{
    auto* widget = centered<CustomUI>();
    EXPECT_FALSE(widget->playAnimation("", false));
    widget->setUI(UI::ANIMATION, kHalo, "halo");
    std::string ended;
    widget->animCompleteCallback([&](const std::string& animation, const engine::Playback&) { ended = animation; });
    const engine::Playback playback = widget->playAnimation("", false);
    ASSERT_TRUE(playback);
    play(playback.length + 0.1);
    EXPECT_EQ(ended, playback.animation);

    widget->setScaleX(UI::ANIMATION, 2);
    EXPECT_EQ(widget->findUI(UI::ANIMATION, "halo")->getScaleY(), 2);

    widget->removeComponent("AnimComponent");
    frames();
    EXPECT_FALSE(widget->playAnimation("", false));
    widget->setAnimation(kHalo, "halo");
    EXPECT_TRUE(widget->playAnimation("", false));
}

TEST_F(CustomWidget, ASkeletonsSoundIsPlayedAndItsOtherEventsAreReported)
{
    loadTables();
    std::vector<std::string> events;
    auto* widget = centered<CustomUI>();
    widget->setAnimation("res/local/spine/sample/chime/", "chime");
    widget->animEventCallback([&](const std::string& name, const engine::SkeletonEvent&) { events.push_back(name); });
    widget->playAnimation("ring", false);
    play(0.6);
    EXPECT_EQ(heard(), "tap");
    EXPECT_THAT(events, testing::ElementsAre("rang"));
}

TEST_F(CustomWidget, EveryButtonLookHasItsThreePictures)
{
    int looks = 0;
    for (int id = 0; id < 700; ++id) {
        const TextureValue look = TextureValue::find(id);
        for (const std::string& name : {look.normal, look.pressed, look.disabled}) EXPECT_TRUE(engine::Pictures::find(name)) << name;
        looks += look.normal != TextureValue::find(0).normal;
    }
    EXPECT_EQ(looks, 50);
    EXPECT_THAT(TextureValue::find(ButtonLook::Green + ButtonLook::ToggleDown).normal, testing::EndsWith("toggle_green_02.png"));
}

TEST_F(CustomWidget, AButtonArrangesItsIconAndCaption)
{
    auto* button = ui::addButton(menu(), {.look = ButtonLook::Evolve, .caption = "Go", .size = {300, 50}});
    auto* label = button->getChild<engine::Text>("label");
    EXPECT_EQ(label->getFontSize(), 26);
    EXPECT_THAT(label->getArea(), Measures(252, 40));
    EXPECT_THAT(label->getBoundingBox().center(), IsAt(150, 25));

    button->setSpriteFrame(kGold);
    const Node* icon = button->findUI(UI::ICON);
    EXPECT_THAT(icon->getBoundingBox().origin(), IsAt(12, 5));
    EXPECT_NEAR(icon->getBoundingBox().height, 40, 0.01);
    EXPECT_NEAR(label->getBoundingBox().maxX(), 276, 0.01);

    button->setString("Wwwwwwwwwwwwwwwwwwwwwwwwwwww");
    EXPECT_GE(label->getBoundingBox().minX(), icon->getBoundingBox().maxX());

    button->setString("Go");
    button->setSortUI(CustomButton::SortUI::MIDDLE);
    EXPECT_NEAR(icon->getBoundingBox().minX(), 300 - label->getBoundingBox().maxX(), 0.01);
    EXPECT_NEAR(label->getBoundingBox().minX() - icon->getBoundingBox().maxX(), 0.036 * 300, 0.01);

    button->setString("");
    EXPECT_THAT(icon->getBoundingBox().center(), IsAt(150, 25));
    button->ignoreAutoPosition(true);
    button->setString("Go");
    EXPECT_THAT(icon->getBoundingBox().center(), IsAt(150, 25));
}

TEST_F(CustomWidget, AnIconKeepsItsSizeAfterOneThatWasTooHigh)
{
    auto* button = ui::addButton(menu(), {.caption = "Go", .size = {300, 100}});
    button->setSpriteFrame(kKnight, Custom::Source::File);
    const Node* icon = button->findUI(UI::ICON);
    EXPECT_LT(icon->getScaleX(), 1);
    button->setSpriteFrame(kGold);
    EXPECT_EQ(icon->getScaleX(), 1);

    button->setScale(UI::ICON, 0.5f);
    button->setSpriteFrame(kGold);
    EXPECT_EQ(icon->getScaleX(), 0.5f) << "as its owner wants it";
}
