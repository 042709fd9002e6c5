/*
 * Decides who sees the staff's tools and gives a scene two ways to open the debug panel, a label
 * to tap and a finger gesture. debugContainer adds the panel hidden under the name kPanel, and
 * showPanel finds it by that name, so debugContainer must have run before either way is used.
 */
#include "debug/Staff.h"

#include "debug/ContainerDebugMode.h"
#include "engine/scene/Touch.h"
#include "net/QXServerManager.h"
#include "net/V2HttpSession.h"
#include "scenes/KorvoSceneBase.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

constexpr int kStaffGroup = 99;
constexpr std::string_view kDevelopmentServer = "https://dev.game.invalid";

constexpr std::string_view kPanel = "ContainerDebugMode";
constexpr int kStrokes = 5;
constexpr float kStrokeLength = 150;

/// Counts how often a finger moves back and forth.
struct Strokes {
    // Moving on in the current direction only shifts turn along; a way back shorter than 150
    // changes nothing. From 100 to 300 the way is 200, which counts 1 and sets the direction to 1.
    // Back at 120 the way is -180, which counts 2 and sets it to -1. As direction starts at 0, the
    // first stroke may go either way.
    void moveTo(float x)
    {
        const float way = x - turn;
        if (way * direction > 0) {
            turn = x;
        } else if (std::abs(way) >= kStrokeLength) {
            // exchange returns the old turning point, so the comparison tells which way the finger
            // went from there.
            direction = std::exchange(turn, x) < x ? 1 : -1;
            ++count;
        }
    }

    float turn = 0;  // the farthest point of the current stroke
    float direction = 0;
    int count = 0;
};

void showPanel(Node* scene) { scene->getDirectChild(kPanel)->setVisible(true); }

}  // namespace

// Either condition is enough: the staff group on whichever server, or the development server with
// whichever group.
bool isStaff()
{
    return GameServer::V2HttpSession::getInstance()->getGroupId() == kStaffGroup ||
           QXServerManager::getInstance()->getGameURL() == kDevelopmentServer;
}

void KorvoSceneBase::debugContainer()
{
    auto* panel = make<ContainerDebugMode>();
    panel->setName(kPanel);
    panel->setContentSize(getContentSize());
    panel->setBackground({0, 0, 255}, 50);
    panel->setVisible(false);
    // Hidden rather than removed, so that showPanel can find it again.
    ui::onTap(panel, [panel] { panel->setVisible(false); });
    ui::add(this, panel, {}, UIOrder::Topmost);
}

void KorvoSceneBase::createDevModeText()
{
    auto* label = ui::addText(UIController::getInstance()->getMenuUI(), "test mode",
                              {.size = 30,
                               .color = Color{255, 255, 0},
                               .outline = 1,
                               .area = {200, 50},
                               .at = ui::atShare({0.16f, 0.88f}, {0, 1}),  // beside the left column
                               .order = UIOrder::Stage,
                               .name = "btn_test_mode"});
    ui::onTap(label, [this] { showPanel(this); });
}

void KorvoSceneBase::debugPattern()
{
    const auto strokes = std::make_shared<Strokes>();
    auto* finger = TouchListener::create();
    // Each touch starts from a fresh count, so the strokes have to be made without lifting the
    // finger.
    finger->began = [strokes](const Touch& touch) {
        *strokes = {.turn = touch.getPosition().x};
        return true;
    };
    finger->moved = [strokes](const Touch& touch) { strokes->moveTo(touch.getPosition().x); };
    finger->ended = [this, strokes](const Touch&) {
        // Tested when the finger lifts, so the panel doesn't appear in the middle of the gesture.
        if (strokes->count >= kStrokes) showPanel(this);
    };
    finger->attach(ui::add(this, Node::create(), {}, UIOrder::Topmost - 1));
}
