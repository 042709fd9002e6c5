/*
 * Runs the test scene, which offers a list of tests and opens the one tapped. startScene does its
 * loading behind the closed curtain and opens it only when the close button and the choice are in
 * place. A tap on a test creates its component on this scene and removes the choice, so another
 * test needs the scene to be entered again. The close button is in the menu layer, outside the
 * choice, and remains.
 */
#include "debug/test_scene/KorvoSceneTest.h"

#include "battle/characters/AtlasComponent.h"
#include "debug/test_scene/TestKit.h"
#include "foundation/FindComponent.h"
#include "foundation/KorvoObjectController.h"
#include "net/V2HttpSession.h"
#include "scenes/overlays/SceneLoadingComponent.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

// Registers the scene under the id that the debug panel passes to changeScene.
const SceneClass<KorvoSceneTest> sceneClass(KorvoSceneController::Test);

// Pairs a button's caption with a component's name. The component is created by that name, so it
// must match the one given at its registration, as at the end of SetUITestAdComponent.cpp.
constexpr std::pair<const char*, const char*> kTests[] = {
    {"TEST_Battle", "SetUITestComponent"}, {"TEST_STAGE", "SetUITestStageComponent"},
    {"RES", "SetUITestResComponent"},      {"PNum", "SetUITestFloatsIntegerComponent"},
    {"AD", "SetUITestAdComponent"},        {"Tutorial", "SetUITestTutorialComponent"},
    {"UI", "SetUITestUIComponent"},
};

constexpr std::string_view kSheets[] = {
    "res/dev/ui/common/sheet_common_button.plist", "res/dev/ui/common/sheet_common_base.plist",
    "res/dev/ui/common/sheet_common_icon.plist",   "res/dev/ui/common/sheet_common_clipping.plist",
    "res/dev/ui/menu/sheet_menu_hero.plist",       "res/dev/ui/menu/sheet_menu_party.plist",
    "res/dev/ui/menu/sheet_menu_basic.plist",      "res/dev/ui/menu/sheet_menu_inventory.plist",
};

}  // namespace

void KorvoSceneTest::startScene()
{
    then([this] {
        getCurtain()->closeScreen(LoadingType::Idle);
        FindComponent::find(this, "KorvoScreenFrameComponent");
        for (const auto sheet : kSheets) FindComponent::find<AtlasComponent>(this, "AtlasComponent")->addAtlas(sheet);
        KorvoObjectController::getInstance()->createObjects();  // for the tests that put figures on the field
        createBtnClose();
        createChoice();
        getCurtain()->openScreen();
    });
}

void KorvoSceneTest::createBtnClose()
{
    auto* button = CustomButton::create();
    button->setName(kCloseButton);
    // The look is a sum of two parts, here a colour and a size.
    button->initButtonTexture(ButtonLook::Gray + ButtonLook::Small);
    button->setString("CLOSE");
    UIController::getInstance()->addMenuUI(button, UIOrder::Topmost);
    ui::place(button, ui::atShare({0.99f, 0.98f}, {1, 1}));
    ui::onTap(button, [button] {
        // Turned off first, so that a second tap can't start another change of scene.
        button->setTouchEnabled(false);
        KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Stage);
    });
}

void KorvoSceneTest::createChoice()
{
    const Size screen = UIController::getInstance()->getMenuUISize();
    auto* choice = ui::addBox(testkit::layer(), screen);
    const auto addLine = [&](const std::string& line, float size, float y) {
        // y is the top edge of the line. On a screen 1000 high the three lines start at 980, 970 -
        // 35 = 935 and 970 - 70 = 900.
        ui::addText(choice, line, {.size = size, .at = ui::at({0.1f * screen.width, y}, {0, 1})});
    };
    addLine("TEST_SCENE", 30, 0.98f * screen.height);
    addLine(format("PID: %lld", GameServer::V2HttpSession::getInstance()->getPID()), 30, 0.97f * screen.height - 35);
    addLine(format("IDFA: %s", UIController::getInstance()->getIDFA()), 20, 0.97f * screen.height - 70);

    auto* list = ui::addBox(choice, screen * 0.8f, {.color = testkit::kGray, .at = ui::at(UIPoint::BottomCenter, {0, 50})});
    testkit::Buttons buttons(list, 4);
    for (const auto& test : kTests) {
        buttons.add(test.first, [this, choice, composer = test.second] {
            FindComponent::create(this, composer, this);
            // Comes last, because the list and the tapped button are inside the choice and go with
            // it.
            choice->remove();
        });
    }
}
