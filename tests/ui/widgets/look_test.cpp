#include "tests/ui/widgets/WidgetTest.h"

#include "engine/ui/ListView.h"
#include "items/data/Items.h"
#include "ui/UIHelper.h"
#include "ui/widgets/CardSlot.h"
#include "ui/widgets/ExTextField.h"
#include "ui/widgets/InfinityScroll.h"
#include "ui/widgets/PCheckBox.h"
#include "ui/widgets/PLoadingBar.h"
#include "ui/widgets/PPComboBox.h"

namespace {

/// Every widget with the sample content: nothing that they name may be missing. With SHOTS set, this also saves pictures of them.
class Look : public WidgetTest {
public:
    Look() { ui::addBox(menu(), menu()->getContentSize(), {.color = engine::Color(74, 52, 36)}); }

    static ui::Place fromTop(float x, float down) { return ui::at({x, menu()->getContentSize().height - down}); }

    void expectComplete(std::string_view name)
    {
        play(0.5);
        shot(name);
        EXPECT_THAT(warnings(), testing::IsEmpty());
    }
};

}  // namespace

TEST_F(Look, Buttons)
{
    using namespace ButtonLook;
    const std::vector<std::vector<int>> rows = {{Yellow, Green, Gray},
                                                {Yellow + Small, Green + Toggle, Green + ToggleDown, Upgrade},
                                                {Yellow + Big, Green + Bigger, Evolve},
                                                {Yellow + Biggest, BiggestBrown},
                                                {Green + Wide, WideExtract},
                                                {WideEvolve, WideUpgrade},
                                                {Yellow + Long},
                                                {Green + BiggestLong},
                                                {Yellow + BigWide}};
    float down = 70;
    for (const auto& row : rows) {
        const float step = 720.f / float(row.size());
        float x = step / 2;
        for (int look : row) {
            const bool first = look == row.front();
            ui::addButton(menu(), {.look = look,
                                   .icon = first || x > 500 ? kGold : "",
                                   .caption = dbText(first ? "item_30100002" : "item_30100004"),
                                   .sort = first ? CustomButton::SortUI::MIDDLE : CustomButton::SortUI::LEFT_RIGHT,
                                   .at = fromTop(x, down)});
            x += step;
        }
        down += 125;
    }
    ui::addButton(menu(), {.caption = dbText("item_30100003"), .at = fromTop(120, down)})->setTouchEnabled(false);
    ui::addButton(menu(), {.icon = kGold, .caption = "1200", .at = fromTop(360, down)})->setGray(true);
    ui::addButton(menu(), {.caption = dbText("item_30100003"), .at = fromTop(600, down)})->setNotice("icon_notice");
    expectComplete("widgets_buttons");
}

TEST_F(Look, Cards)
{
    const char* pictures[] = {kKnight, "res/dev/ui/sample/card_wizard.png", "res/dev/ui/sample/card_sword.png", kKnight};
    const ui::Grid grid{.columns = 4, .cell = {160, 224}, .gap = {16, 16}, .margin = {32, 32}};
    std::vector<CardSlot*> cards;
    for (int index = 0; index < 14; ++index) {
        auto* card = cards.emplace_back(ui::add(menu(), CardSlot::create(), ui::gridPlace(grid, index)));
        if (index == 13) continue;
        card->setFace({.grade = index % 10 + 1,
                       .picture = pictures[index % 4],
                       .nameKey = engine::format("item_%d", ItemId::Gold + index % 4),
                       .element = index % 4 == 2 ? -1 : index % 3 + 1,
                       .heroClass = (index + 1) % 4});
    }
    cards[11]->setGrayAll(true);
    cards[12]->addSpineAnimation(kHalo, "halo");
    cards[12]->playAnimation("", true);
    expectComplete("widgets_cards");
}

TEST_F(Look, SmallWidgets)
{
    loadTables();
    const std::string name = dbText("item_30100004");

    auto* bar = ui::add(menu(), PLoadingBar::create(), fromTop(190, 80));
    bar->setPercent(60);
    bar->setTitleLoadingBarText(name, UIPoint::BottomCenter, {0, 1.05f});
    bar->setLoadingBarText("60 / 100");
    ui::add(menu(), ExTextField::create("", 22, "res/dev/ui/common/base/img/img_bg_textbox_03.png"), fromTop(540, 70));

    for (int index = 0; index < 2; ++index) {
        auto* row = PCheckBoxLayout::create();
        row->setTag(ItemId::Ruby + index);
        row->setBoxSize({300, 100});
        ui::add(menu(), row, fromTop(190, 180 + 100 * float(index)));
        row->setSelectedBox(index == 1);
        row->selectedCheckBox();

        auto* combo = ui::add(menu(), PPComboBox::create(), fromTop(380 + 165 * float(index), 140));
        combo->setContentSize({155, 176});
        combo->initializeComboBox(3, {155, 44});
        for (int item = 0; item < 3; ++item) {
            auto* entry = PPBox::create();
            entry->setBoxSize({155, 44});
            entry->setString(dbText(engine::format("item_%d", ItemId::Gold + item)));
            combo->addItem(entry);
            combo->showList();
            combo->selected(entry);
        }
        if (index == 1) combo->showList();
    }

    auto* slot = ui::add(menu(), CustomUI::create(), fromTop(120, 440));
    slot->setButton("res/dev/ui/common/base/img/img_slot_inventory_04.png");
    slot->setClipping("res/dev/ui/common/clipping/img/img_clipping_slot_inventory_01.png");
    slot->setIcon(kKnight, Custom::Source::File);
    slot->setString("x12");
    slot->setPoint(Custom::UI::TEXT, UIPoint::BottomRight, {}, {-8, 4});
    slot->setNotice("content_notice");
    UIHelper::setNotice(ui::addPicture(menu(), kGold, {.at = fromTop(280, 440)}), true);

    auto* list = ui::addList(menu(), {640, 250}, {.gap = 6, .at = fromTop(360, 660)});
    for (int index = 0; index < 4; ++index) {
        ui::Parts row = ui::addRow(list, kRow);
        row.writeText("txt", descriptText("item_30100002_info"));
        row.partsOf("btn_ok").writeText("txt", dbText("item_30100002"));
    }

    auto* pages = InfinityScroll::create();
    ui::addBox(menu(), {680, 300}, {.at = fromTop(360, 1000)})->addComponent(pages);
    pages->setScrollSize({680, 300});
    pages->setBackGroundImage("res/dev/ui/common/base/img/img_bg_box_02.png");
    for (int index = 0; index < 3; ++index) {
        auto* page = InfinitySlot::create();
        page->setSlotSize({400, 240});
        page->loadTexture("res/dev/ui/common/base/img/img_bg_box_01.png");
        page->setString(name);
        page->setTextPoint({0.5f, 1}, 24);
        pages->addItem(page);
    }
    pages->moveIndex(1);
    expectComplete("widgets_small");
}
