#include "app/LanguageManager.h"
#include "menu/BottomMenuController.h"
#include "menu/UIMenuStateController.h"
#include "menu/UISubMenuBase.h"
#include "tests/InterfaceTest.h"
#include "ui/Screen.h"
#include "ui/widgets/SubContents.h"

using namespace engine;

namespace {

struct Body : Node, BMSubContentDelegate {
    void setSubMenu(int subMenu) override { opened.push_back(subMenu); }
    void reloadUI(const Payload&) override {}
    std::vector<int> opened;
};

class Tabs : public InterfaceTest {
public:
    Tabs()
    {
        loadTables();
        *UIMenuStateController::getInstance() = {};
    }

    /// The tabs of the contents from `first` on, with that one open.
    SubContents* addTabs(int first, float y = 900)
    {
        auto* tabs = ui::add(body, SubContents::create());
        tabs->setSubContentDelegate(body);
        for (const int index : {0, 1, 2}) {
            auto* holder = ui::addBox(body, {210, 60}, {.at = ui::at(Vec2{144.f + 216.f * float(index), y})});
            tabs->setButton(index, first + 1000 * index, holder);
        }
        tabs->initSubMenu(first);
        return tabs;
    }

    static void lock(int content) { UIMenuStateController::getInstance()->setMenuState(content, true); }
    static std::string captionOf(Node* tab) { return tab->getChild<Text>("label")->getString(); }

    Body* body = add(make<Body>());
};

TEST_F(Tabs, ATouchOpensAnotherTabAndALockedOneSaysWhatUnlocksIt)
{
    lock(13000);
    auto* tabs = addTabs(11000);
    EXPECT_EQ(tabs->getButton(3), nullptr);

    tap(tabs->getButton(0));
    EXPECT_EQ(heard(), "");
    tap(tabs->getButton(1));
    EXPECT_EQ(heard(), "tab");
    play(0.1);
    tap(tabs->getButton(2));
    EXPECT_EQ(heard(), "tab toast");
    EXPECT_NE(root()->findMenuUI(descriptText("locked_zone_7")), nullptr);
    EXPECT_EQ(BottomMenuController::getInstance()->getContentID(), 12000);

    tap(tabs->getButton(0));
    tabs->initSubMenu(13000);
    EXPECT_EQ(body->opened, (std::vector{11000, 12000, 11000, 13000}));
    EXPECT_FALSE(isWaiting());
}

TEST_F(Tabs, ALockedTabShowsAPadlockUntilTheNextChoice)
{
    lock(22000);
    auto* tabs = addTabs(21000);
    auto* artifacts = tabs->getButton(1);
    EXPECT_EQ(captionOf(artifacts), "");
    EXPECT_EQ(shown("lock"), artifacts->getChild("lock"));

    UIMenuStateController::getInstance()->setMenuState(22000, false);
    tap(tabs->getButton(2));
    EXPECT_EQ(captionOf(artifacts), text("ui_0015"));
    EXPECT_EQ(shown("lock"), nullptr);
}

TEST_F(Tabs, TheClosedTabsHaveOneFontSize)
{
    LanguageManager::getInstance()->setLanguage(LanguageManager::Italian);
    auto* tabs = addTabs(11000);
    const auto size = [&](int index) { return tabs->getButton(index)->getLabel()->getFontSize(); };
    EXPECT_EQ(size(1), size(2));  // "Equipaggiamento" has to shrink
    EXPECT_LT(size(1), size(0));

    tap(tabs->getButton(2));
    EXPECT_EQ(size(0), size(1));
    EXPECT_LT(size(2), size(1));
}

TEST_F(Tabs, AMenuThatClosesForgetsItsTab)
{
    addTabs(11000);
    auto* menus = BottomMenuController::getInstance();
    menus->setBottomMenu(10000);
    menus->setSubMenuContent(9999, 12000);
    body->remove();
    EXPECT_EQ(menus->getSubMenuContent(9999), SubMenu::HeroLevel);
}

TEST_F(Tabs, FindAllTheirPicturesAndTexts)
{
    ui::addBox(scene(), View::getVisible().size(), {.color = Color{74, 52, 36}, .order = -1});
    lock(13000);
    addTabs(11000, 1100)->getButton(1)->onState(UINoticeState::Show);
    addTabs(51000, 1000);
    play(0.5);
    addTabs(21000, 900);
    play(0.1);
    shot("tabs");
    EXPECT_EQ(warnings(), std::vector<std::string>{});
}

}  // namespace
