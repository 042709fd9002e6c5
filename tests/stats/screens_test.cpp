#include "data/DataHelper.h"
#include "engine/ui/ListView.h"
#include "stats/CollectStatManager.h"
#include "stats/StatManager.h"
#include "stats/StatSlot.h"
#include "tests/InterfaceTest.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/PopupInterface.h"

using namespace engine;
using STAT::Category;

namespace {

class StatScreens : public InterfaceTest {
protected:
    StatScreens() { loadTables(); }

    static std::string valueOf(Node* slot)
    {
        return static_cast<Text*>(static_cast<StatSlot*>(slot)->findUI(Custom::UI::TEXT))->getString();
    }
};

}  // namespace

TEST_F(StatScreens, ASlotShowsAStatOrALock)
{
    auto* panel = ui::addBox(scene(), {420, 400}, {.color = Color{110, 76, 46}});
    const auto addSlot = [&](int line, int statType, int value) {
        auto* slot = StatSlot::create();
        slot->setBlackLayout(line % 2 == 1);
        slot->setIconScale(0.77f);
        slot->setData(StatManager::getStatUIData(statType), statType, value);
        slot->setContentSize({line == 2 ? 158.f : 380.f, 44});
        return ui::add(panel, slot, ui::at(UIPoint::TopCenter, {0, -20 - 44.f * float(line)}));
    };
    StatSlot* attack = addSlot(0, 101, 1250);
    StatSlot* locked = addSlot(1, 999, 1);
    addSlot(2, 114, 12345678);
    for (int grade = 5; grade <= 8; ++grade) addSlot(grade - 2, 600 + grade, 0);
    shot("stat_slots");

    EXPECT_EQ(valueOf(attack), "12.50%");
    EXPECT_EQ(valueOf(locked), text("ui_0047"));
    EXPECT_FLOAT_EQ(attack->findUI(Custom::UI::ICON)->getScaleX(), 0.77f);
    attack->setData(StatManager::getStatUIData(102), 0, 0);
    EXPECT_EQ(valueOf(attack), "12.50%");
    EXPECT_EQ(warnings(), std::vector<std::string>());
}

TEST_F(StatScreens, ThePopupListsAndExplainsTheCollectionsBonuses)
{
    const DB::Struct::Hero::BasicData row{.OwnedStatId = 52000001};
    DB::Struct::Hero::UserData heroes[] = {{&row, nullptr, 1, 1, 3, 1, {}}, {&row, nullptr, 2, 1, 5, 0, {}}};
    for (auto& hero : heroes) StatManager::getInstance()->addStatContainer(STAT::Group::Item, Category::Hero, &hero);
    StatManager::getInstance()->enabledStatContainer(Category::Owned, 1, true);
    CollectStatManager::getInstance()->updateStatWithoutSendServer(30700001, 1, 5, 1);

    ASSERT_TRUE(PopupCreator::createPopup("PopupOwnedEffect"));
    settle();
    shot("owned_effects");
    const auto* list = shown<ListView>("list_effects");
    EXPECT_EQ(valueOf(list->getItem(1)), "+3.00%");
    EXPECT_EQ(valueOf(list->getItem(2)), "+0.00%");
    constexpr int kIncomeRows = 7;  // the last ones, of which gold is the first
    EXPECT_EQ(valueOf(list->getItem(list->getCount() - kIncomeRows)), "+10.00%");

    tap(list->getItem(1));
    settle();
    shot("owned_effects_tooltip");
    EXPECT_TRUE(shown("ToolTip"));
    EXPECT_EQ(warnings(), std::vector<std::string>());
}
