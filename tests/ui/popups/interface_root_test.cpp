#include "account/AuthController.h"
#include "menu/BottomMenuController.h"
#include "tests/InterfaceTest.h"
#include "tests/ui/popups/SamplePopup.h"
#include "ui/SimpleNotification.h"

using namespace engine;

namespace {

class InterfaceRoot : public InterfaceTest {
public:
    static Node* addMenu(std::string_view name, int order, int tag = UITag::Plain)
    {
        auto* node = Node::create();
        node->setName(name);
        root()->addMenuUI(node, order, tag);
        return node;
    }
};
using Toast = InterfaceTest;

TEST_F(InterfaceRoot, BuildsNewLayersForEachScene)
{
    addMenu("menu", UIOrder::BottomMenu, UITag::Pausing);
    root()->addGameUI(Node::create(), 1);
    bool left = false;
    SamplePopup::open("popup")->onExitEvent([&] { left = true; });
    EXPECT_EQ(holds(), 2);

    root()->changeScene(scene());
    EXPECT_TRUE(left);
    EXPECT_EQ(holds(), 0);
    EXPECT_FALSE(root()->isOpenPopup());
    EXPECT_EQ(scene()->getChildren().size(), 1u);
    EXPECT_TRUE(root()->getGameUI()->getChildren().empty());
    EXPECT_EQ(root()->getMenuUISize(), (Size{720, 1280}));
    EXPECT_EQ(root()->getMenuUI()->getWorldBox().center(), View::getVisible().center());

    root()->changeScene(scene(), {1080, 0});
    EXPECT_EQ(root()->getGameUISize(), (Size{1080, 0}));
}

TEST_F(InterfaceRoot, TakesNothingWithoutLayers)
{
    showScene(Scene::create());
    EXPECT_EQ(root()->getMenuUI(), nullptr);
    EXPECT_EQ(root()->getMenuUISize(), Size{});
    EXPECT_EQ(addMenu("menu", 1, UITag::Pausing)->getParent(), nullptr);
    EXPECT_EQ(SamplePopup::open("popup")->getParent(), nullptr);
    SimpleNotification::showNoti("unseen");
    EXPECT_EQ(holds(), 0);
}

TEST_F(InterfaceRoot, ReleasesEachHoldOnceWhoeverRemovesTheNode)
{
    GameController::getInstance()->holdPlay();
    addMenu("first", UIOrder::BottomMenu, UITag::Pausing);
    auto* second = addMenu("second", UIOrder::BottomMenu, UITag::Pausing);
    EXPECT_TRUE(root()->isOpenPopup());
    auto* popup = SamplePopup::open("popup");
    EXPECT_EQ(holds(), 4);

    root()->removeMenuUIByName("first");
    second->remove();
    popup->remove();
    frames(2);
    EXPECT_EQ(holds(), 1);
    EXPECT_EQ(root()->findMenuUI("second"), nullptr);
    EXPECT_FALSE(root()->isOpenPopup());
    root()->removeAll();
    EXPECT_EQ(holds(), 1);
}

TEST_F(InterfaceRoot, KeepsOnePopupOfEachNameAndTheBackKeyClosesTheHighest)
{
    auto* unnamed = SamplePopup::open("");
    auto* older = SamplePopup::open("older");
    auto* newer = SamplePopup::open("newer");
    EXPECT_EQ(SamplePopup::open("older")->getParent(), nullptr);
    EXPECT_EQ(holds(), 3);

    auto* menu = SamplePopup::create("menu");
    root()->addMenuUI(menu, UIOrder::Reward);
    root()->renewPopup(unnamed);
    play(0.5);

    const std::vector<Node*> fromTheTop = {menu, unnamed, newer, older};
    for (auto gone = fromTheTop.begin(); gone != fromTheTop.end();) {
        EXPECT_TRUE(root()->backPopup());
        ++gone;
        for (auto each = fromTheTop.begin(); each != fromTheTop.end(); ++each) EXPECT_EQ((*each)->isOnScene(), each >= gone);
    }
    EXPECT_FALSE(root()->backPopup());
}

TEST_F(InterfaceRoot, ClosesAllPopupsEvenWhenOneTakesAnotherAlong)
{
    auto* reward = SamplePopup::open("reward");
    auto* result = SamplePopup::open("result");
    int exits = 0;
    result->onExitEvent([&] { ++exits; });
    reward->setParentPopup(result);
    SamplePopup::open("third");

    root()->allClosePopup();
    EXPECT_EQ(exits, 1);
    EXPECT_EQ(holds(), 0);
    EXPECT_TRUE(root()->getMenuUI()->getChildren().empty());
}

TEST_F(InterfaceRoot, TheStageBossClearsTheScreenOfMenus)
{
    auto* wagon = addMenu("UIWagon", UIOrder::Stage);
    auto* sideMenu = addMenu("UISideMenuLeft", UIOrder::Stage);
    auto* list = addMenu("list", UIOrder::Popup, UITag::Pausing);
    auto* guide = addMenu("guide", UIOrder::Tutorial);
    auto* bar = addMenu("bar", UIOrder::ResourceBar);
    auto* popup = SamplePopup::open("popup");
    BottomMenuController::getInstance()->setBottomMenu(20000);
    std::int64_t closedMenu = 0;
    const auto closing = Events::listen("close.menu", [&](const Payload& menu) { closedMenu = menu.number(); });
    const int& bosses = count("enter.boss");
    const int& heroBars = count("change.state.bottom.hero.ui");

    root()->changeMenuUI(UIController::StageBossMode);
    root()->changeMenuUI(UIController::StageBossMode);
    EXPECT_EQ(closedMenu, 20000);
    EXPECT_EQ(bosses, 1);
    EXPECT_EQ(heroBars, 1);
    EXPECT_FALSE(wagon->isShown() || list->isShown() || guide->isShown());
    EXPECT_TRUE(sideMenu->isShown() && bar->isShown() && popup->isShown());
    EXPECT_EQ(holds(), 1);

    root()->changeMenuUI(UIController::StageMode);
    EXPECT_TRUE(wagon->isShown());

    root()->setVisibleTopStageUI(false);
    EXPECT_FALSE(sideMenu->isShown());
    EXPECT_TRUE(wagon->isShown());
    root()->changeMenuUI(UIController::StageMode, true);
    EXPECT_FALSE(wagon->isShown());

    root()->setVisibleMenuUI(false);
    root()->changeMenuUI(UIController::NoMode);
    EXPECT_TRUE(bar->isShown());
    EXPECT_EQ(root()->getMenuMode(), UIController::StageMode);
}

TEST_F(Toast, StaysASecondAndDriftsAwayWithoutHoldingPlay)
{
    SimpleNotification::showNoti("");
    EXPECT_TRUE(root()->getMenuUI()->getChildren().empty());

    SimpleNotification::showNotiPosY("Not enough gold.", 0.25f);
    const Weak<Node> bar = root()->findMenuUI("Not enough gold.");
    ASSERT_TRUE(bar);
    play(0.9);
    EXPECT_EQ(bar->getBoundingBox(), Rect(0, 320, 720, 64));
    EXPECT_EQ(holds(), 0);
    play(0.4);
    EXPECT_GT(bar->getPositionY(), 320);
    EXPECT_LT(bar->getOpacity(), 255);
    play(0.3);
    EXPECT_FALSE(bar);
}

TEST_F(Toast, LeavesAPermanentToastWithTheSameTextAlone)
{
    SimpleNotification::showNotiTimeForever("Tap to go on", 0.5f, 0, SimpleNotification::kAsLargeAsTheText);
    const Weak<Node> permanent = root()->findMenuUI("Tap to go on");
    SimpleNotification::showNoti("Tap to go on");
    play(3);
    ASSERT_TRUE(permanent);
    EXPECT_EQ(root()->getMenuUI()->getChildren().size(), 1u);
    EXPECT_NEAR(permanent->getBoundingBox().center().x, 360, 0.01);

    SimpleNotification::deleteNoti("Tap to go on");
    EXPECT_TRUE(root()->getMenuUI()->getChildren().empty());
}

TEST_F(Toast, DeletingAnEmptyTextLeavesUnnamedPanelsAlone)
{
    auto* panel = Node::create();
    root()->addMenuUI(panel, UIOrder::Stage);
    SimpleNotification::deleteNoti("");
    EXPECT_TRUE(panel->isOnScene());
}

TEST_F(Toast, ALoggedOutPlayerGetsOneMarkInTheCorner)
{
    AuthController::getInstance()->setAuthType(AuthController::LoginToken);
    SimpleNotification::showSingedState(scene());
    EXPECT_EQ(shown("singed.login"), nullptr);

    AuthController::getInstance()->setAuthType(AuthController::SignedOut);
    const auto children = scene()->getChildren().size();
    for (Node* target : {scene(), scene(), static_cast<Scene*>(nullptr)}) SimpleNotification::showSingedState(target);
    ASSERT_EQ(scene()->getChildren().size(), children + 1);
    EXPECT_EQ(shown<Text>("singed.login")->getString(), text("ui_0080_06"));
    EXPECT_EQ(shown("singed.login")->getWorldBox().origin(), (Vec2{3, 3 + (View::getVisible().height - 1280) / 2}));
}

}  // namespace
