#include "tests/ui/widgets/WidgetTest.h"

#include "engine/graphics/Pictures.h"
#include "engine/scene/Events.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/TextField.h"
#include "foundation/FindComponent.h"
#include "items/data/Items.h"
#include "ui/widgets/CardSlot.h"
#include "ui/widgets/ExTextField.h"
#include "ui/widgets/InfinityScroll.h"
#include "ui/widgets/PCheckBox.h"
#include "ui/widgets/PLoadingBar.h"
#include "ui/widgets/PPComboBox.h"

using engine::Node;
using engine::Pictures;
using engine::Vec2;
using testing::ElementsAre;
using Widgets = WidgetTest;

namespace {

struct Ticker : Node, PCheckBoxDelegate {
    void selected(int itemId) override { tapped.push_back(itemId); }
    std::vector<int> tapped;
};

engine::Picture* pictureOf(Node* sprite) { return dynamic_cast<engine::Sprite&>(*sprite).getPicture(); }

}  // namespace

TEST_F(Widgets, ACardShowsItsGradeAsACentredRowOfStars)
{
    auto* card = centered<CardSlot>();
    const float middle = card->getWorldBox().center().x;
    for (int grade = 0; grade <= 10; ++grade) {
        card->setFace({.grade = grade, .picture = kKnight, .nameKey = "item_30100002", .element = 1, .heroClass = 2});
        card->resizeSlot();
        const auto stars = card->getUI(CardUI::Grade)->getChildren();
        ASSERT_EQ(int(stars.size()), std::max(grade, 1));
        EXPECT_NEAR(stars.front()->getWorldBox().merged(stars.back()->getWorldBox()).center().x, middle, 0.01) << grade;
        EXPECT_EQ(pictureOf(stars.front()) != pictureOf(stars.back()), grade > 5) << grade;
    }
    EXPECT_EQ(card->getUI(CardUI::Icon)->getWorldBox().width, card->getUI(CardUI::Clipping)->getWorldBox().width);
    EXPECT_EQ(card->getChild<engine::Text>("name")->getString(), dbText("item_30100002"));
    EXPECT_THAT(warnings(), testing::IsEmpty());

    card->setGrayAll(true);
    EXPECT_TRUE(isGray(card->getUI(CardUI::Grade)->getChildren().back()));
}

TEST_F(Widgets, AFormationCardHasGradeOneAndNoBadge)
{
    auto* card = centered<CardSlot>()->setCardSlotType(CardSlotType::Formation);
    card->setFace({.grade = 4, .picture = kKnight});
    EXPECT_EQ(card->getGrade(), 1);
    EXPECT_FALSE(card->getUI(CardUI::Element)->isVisible());

    card->setCardSlotType(CardSlotType::Hero)->setFace({.grade = 4, .picture = kKnight});
    EXPECT_TRUE(card->getUI(CardUI::Element)->isVisible());
}

TEST_F(Widgets, ACardsOwnerIsToldOfTapsButNotOfDrags)
{
    int taps = 0;
    auto* card = centered<CardSlot>();
    card->setFace({.picture = kKnight});
    card->addTouchEventListener([&] { ++taps; });
    wobble(card, 41);
    tap(card);
    tap(card);
    card->enabledButton(false);
    tap(card);
    EXPECT_EQ(taps, 2);
    EXPECT_FALSE(UIController::getInstance()->hasPopups());
}

TEST_F(Widgets, ACardPlaysASkeletonOverItsMiddleUntilItIsRemoved)
{
    int ends = 0;
    auto* card = centered<CardSlot>();
    card->addSpineAnimation(kHalo, "halo");
    card->animCompleteCallback([&](const std::string&, const engine::Playback&) { ++ends; });
    card->playAnimation("", false);
    EXPECT_THAT(card->getUI(CardUI::Animation)->getPosition(), IsAt(80, 112));
    EXPECT_TRUE(playUntil([&] { return ends == 1; }));

    card->removeAnimation("halo");
    card->playAnimation("", false);
    EXPECT_FALSE(card->getUI(CardUI::Animation));
}

TEST_F(Widgets, ASwipeAnywhereTurnsOnePageAndLetsButtonsWork)
{
    std::vector<int> asked;
    const auto listener = engine::Events::listen("move.scroll", [&](const engine::Payload& page) { asked.push_back(int(page.number())); });
    int taps = 0;
    auto* button = ui::addButton(menu(), {.at = UIPoint::BottomCenter}, [&] { ++taps; });
    auto* owner = ui::addBox(menu(), {600, 300});
    auto* pages = FindComponent::find<InfinityScroll>(owner, "InfinityScroll");
    pages->setScrollSize({600, 300});
    const auto swipe = [](float leftwards) { drag({360, 200}, {360 - leftwards, 200}); };
    swipe(200);
    for (int page = 0; page < 2; ++page) {
        auto* slot = InfinitySlot::create();
        slot->setSlotSize({400, 200});
        pages->addItem(slot);
    }

    for (float leftwards : {150.f, 200.f, 200.f}) swipe(leftwards);
    play(0.3);
    EXPECT_THAT(asked, ElementsAre(1, 2));
    EXPECT_NEAR(pages->getListView()->getItem(1)->getWorldBox().center().x, 360, 0.01);
    swipe(-200);
    EXPECT_EQ(pages->getCurrentPage(), 0);
    tap(button);
    EXPECT_EQ(taps, 1);

    owner->remove();
    EXPECT_THAT(menu()->getChildren(), ElementsAre(button));
}

TEST_F(Widgets, APagedListKeepsASizeSetBeforehand)
{
    auto* pages = InfinityScroll::create();
    pages->setScrollSize({500, 200});
    menu()->addComponent(pages);
    pages->setBackGroundImage(kGold);
    EXPECT_THAT(pages->getListView()->getContentSize(), Measures(500, 200));

    auto* slot = InfinitySlot::create();
    slot->setSlotSize({200, 100});
    slot->loadTexture(kGold);
    slot->setTextPoint({0.5f, 1}, 10);
    EXPECT_THAT(slot->getImg()->getContentSize(), Measures(200, 100));
    EXPECT_THAT(slot->getChildren().back()->getPosition(), IsAt(100, 90));
}

TEST_F(Widgets, ACheckRowReportsItsItemAndIsBuiltOnce)
{
    loadTables();
    auto* owner = add(engine::make<Ticker>());
    const engine::Hold<PCheckBoxLayout> row = PCheckBoxLayout::create();
    row->setTag(ItemId::Ruby);
    row->setPCheckBoxDelegate(owner);
    menu()->addChild(row);
    row->setBoxSize({400, 100});
    row->detach();
    menu()->addChild(row);

    Node* icon = shown("icon");
    EXPECT_EQ(icon->getParent()->getChildren().size(), 2u);
    EXPECT_EQ(pictureOf(icon), Pictures::find("res/dev/ui/common/icon/img/icon_ruby.png"));
    wobble(icon, 26);
    wobble(icon, 24);
    EXPECT_THAT(owner->tapped, ElementsAre(ItemId::Ruby));

    row->setSelectedBox(true);
    EXPECT_FALSE(shown("mark"));
    row->selectedCheckBox();
    EXPECT_TRUE(shown("mark"));

    owner->remove();
    frames();
    tap(icon);  // nobody is left to be told
}

TEST_F(Widgets, AProgressBarFlashesOnAGainAndWorksWithoutATrough)
{
    auto* bar = centered<PLoadingBar>();
    EXPECT_EQ(bar->getBackground()->getWorldBox().center(), menu()->getWorldBox().center());
    bar->setPercent(40);
    bar->actionLoadingBar(true, false);
    play(0.1);
    ASSERT_TRUE(shown("effect"));
    EXPECT_EQ(shown<engine::LoadingBar>("effect")->getPercent(), 40);
    play(0.1);
    EXPECT_FALSE(shown("effect"));

    bar->setLoadingBar("", "res/dev/ui/menu/basic/img/img_menu_bar_01.png");
    bar->setTitleLoadingBarText("Level 3", UIPoint::BottomCenter, {0, 1});
    EXPECT_EQ(bar->getBackground()->getOpacity(), 0);
    EXPECT_EQ(bar->getBackground()->getWorldBox(), shown("bar")->getWorldBox());
    EXPECT_THAT(shown<engine::Text>("title")->getArea(), Measures(380, 24));
    EXPECT_THAT(shown("title")->getPosition(), IsAt(190, 24));

    bar->setLoadingBar(kGold, "");
    EXPECT_FALSE(shown("bar"));
}

TEST_F(Widgets, AComboBoxOpensChoosesAndKeepsItsChoice)
{
    const engine::Hold<PPComboBox> combo = centered<PPComboBox>();
    combo->setContentSize({200, 176});
    combo->initializeComboBox(8, {200, 44});
    std::vector<PPBox*> entries;
    for (int tag = 1; tag <= 8; ++tag) {
        auto* entry = entries.emplace_back(PPBox::create());
        entry->setBoxSize({200, 44});
        entry->setTag(tag);
        entry->setUserData(entry);
        combo->addItem(entry);
    }
    EXPECT_THAT(entries[3]->getPosition(), IsAt(0, 220));

    const Vec2 header = combo->toWorld({100, -22});
    for (int index : {3, 1}) {
        tap(header);
        EXPECT_TRUE(entries[index]->isShown());
        tap(entries[index]);
        EXPECT_FALSE(entries[index]->isShown());
        EXPECT_EQ(combo->getSelectTag(), index + 1);
    }
    const auto copies = combo->getChildren().at(1)->getChildren();
    ASSERT_EQ(copies.size(), 1u);
    EXPECT_EQ(copies[0]->getWorldBox().center(), header);

    combo->selected(PPBox::create());
    combo->remove();
    frames();
    EXPECT_EQ(combo->getSelectTag(), 2);
    EXPECT_EQ(combo->getSelectData().as<PPBox>()->getTag(), 2);
}

TEST_F(Widgets, ATextFieldOpensTheKeyboardAtTheTouchedLetter)
{
    auto* widget = ui::add(menu(), ExTextField::create("", 24, "res/dev/ui/common/base/img/img_bg_textbox_03.png"));
    const engine::TextField* field = widget->getTextField();
    const engine::Rect box = widget->getWorldBox();
    const auto tapAt = [&](float x) { tap(Vec2{x, box.center().y}); };

    tapAt(box.maxX() + 10);
    type("bc");
    tapAt(box.minX() + 1);
    type("a");
    widget->moveCursorToEnd();
    type("d");
    EXPECT_EQ(field->getString(), "abcd");

    tapAt(box.minX() - 10);
    EXPECT_FALSE(field->isEditing());
}
