#include "tests/ui/widgets/WidgetTest.h"

#include "engine/scene/Component.h"
#include "engine/scene/Events.h"
#include "engine/ui/ListView.h"
#include "net/V2Type.h"

using engine::Events;
using GameServer::V2Type;

namespace {

class Screen : public WidgetTest {
public:
    int overlays = 0;
    int calls = 0;
    engine::Callback<void()> counter = [this] { ++calls; };

private:
    engine::Subscription rise_ = Events::listen("show.ingame.loading", [this](const auto&) { ++overlays; });
    engine::Subscription fall_ = Events::listen("hide.ingame.loading", [this](const auto&) { --overlays; });
};

struct Feature : engine::Component {};

}  // namespace

TEST_F(Screen, ADoubleTapCountsOnceUnlessTheLockIsOff)
{
    auto* box = ui::addBox(menu(), {200, 100});
    ui::onTap(box, counter);
    loadTables();
    tap(box);
    tap(box);
    EXPECT_EQ(heard(), "tap");
    EXPECT_EQ(calls, 1);
    play(0.25);
    tap(box);
    EXPECT_EQ(calls, 2);

    ui::onTap(box, counter, {.lock = false});
    tap(box);
    tap(box);
    EXPECT_EQ(calls, 4);
}

TEST_F(Screen, ADisabledButtonSaysWhyAndDoesNothingElse)
{
    int excuses = 0;
    auto* button = ui::addButton(menu(), {.caption = "Buy"}, counter);
    ui::onDisabledTap(button, [&] { ++excuses; });
    tap(button);
    button->setTouchEnabled(false);
    play(0.25);
    tap(button);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(excuses, 1);
}

TEST_F(Screen, RowsAreFilledByTheNamesOfTheirLayout)
{
    auto* list = ui::addList(menu(), {640, 400}, {.gap = 4});
    ui::addRow(list, kRow);
    ui::Parts row = ui::addRow(list, kRow);
    auto* name = row.writeText("txt", "Gold");
    auto* caption = row.partsOf("btn_ok").writeText("txt", "Take");
    auto* button = row.onTap("btn_ok", counter, {.inList = true});
    frames();

    EXPECT_NE(name, caption);
    EXPECT_EQ(name->getFontSize(), 26);
    EXPECT_THAT(list->getItem(1)->getBoundingBox().origin(), IsAt(0, 400 - 96 - 4 - 96));
    wobble(button, button->getContentSize().width * 0.3f);
    EXPECT_EQ(calls, 0);
    tap(button);
    EXPECT_EQ(calls, 1);
    EXPECT_THAT(warnings(), testing::IsEmpty());
}

TEST_F(Screen, AMissingPartIsReportedOnceAndItsStandInIsInvisible)
{
    allowWarning("missing.csb");
    allowWarning("btn_forgotten");
    ui::Parts parts;
    parts.loadLayout(kRow, menu());
    engine::Text* label = nullptr;
    parts.bind("lbl_forgotten", label);
    frames();
    EXPECT_EQ(parts.writeText("lbl_forgotten", "text"), label);
    parts.showPart("lbl_forgotten", true);
    EXPECT_FALSE(label->isShown());
    EXPECT_THAT(warnings(), testing::ElementsAre(testing::HasSubstr("lbl_forgotten")));

    EXPECT_TRUE(parts.loadLayout("res/dev/csb/sample/missing.csb", menu()));
    EXPECT_TRUE(parts.onTap("btn_forgotten", counter));
}

TEST_F(Screen, ALongTextShrinksToOneLineAndAShortOneIsLargeAgain)
{
    auto* label = ui::addText(menu(), "A caption that is far too long for its place", {.size = 30});
    for (int times = 0; times < 2; ++times) ui::fitLine(label, 400);
    EXPECT_LT(label->getFontSize(), 30);
    EXPECT_THAT(label->getArea(), Measures(400, 36));
    label->setString("Short");
    EXPECT_EQ(label->getFontSize(), 30);
}

TEST_F(Screen, TheOverlayStaysFromARequestToItsAnswer)
{
    std::vector<int> overlaysAtAnswer;
    ui::request(menu(), V2Type::HttpGameVersion, {}, [&](int) { overlaysAtAnswer.push_back(overlays); });
    EXPECT_EQ(overlays, 1);
    play(1);
    EXPECT_THAT(overlaysAtAnswer, testing::ElementsAre(0));
    EXPECT_EQ(overlays, 0);
}

TEST_F(Screen, TheOverlayGoesWhenNoAnswerWillEverCome)
{
    allowWarning("kind 9999");
    ui::request(menu(), V2Type(9999), {}, [&](int) { ++calls; });
    frames();
    EXPECT_EQ(overlays, 0);
    EXPECT_EQ(calls, 0);
}

TEST_F(Screen, AnAskerThatHasLeftGetsNoAnswerButTheOverlayGoes)
{
    const engine::Hold<engine::Node> closed = centered<engine::Node>();
    auto* destroyed = centered<engine::Node>();
    const engine::Hold<Feature> removed = engine::make<Feature>();
    removed->setName("Feature");
    menu()->addComponent(removed);
    const std::vector<engine::Callback<void()>> answers = {ui::waitFor(closed, counter), ui::waitFor(destroyed, counter),
                                                           ui::waitFor(removed, counter)};
    EXPECT_EQ(overlays, 3);

    closed->remove();
    destroyed->remove();
    menu()->removeComponent(removed);
    frames();
    for (const auto& answer : answers) answer();
    EXPECT_EQ(calls, 0);
    EXPECT_EQ(overlays, 0);
}
