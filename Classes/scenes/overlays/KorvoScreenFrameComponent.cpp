#include "scenes/overlays/KorvoScreenFrameComponent.h"

#include "foundation/FindComponent.h"
#include "scenes/SceneOrder.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

constexpr Color kLeather{38, 24, 15};  // what the wall fades into
constexpr float kWallWidth = 360;

/// A margin along one edge of the screen: a wall, turned so that its beam borders on the play area.
void addMargin(Node* scene, Size size, UIPoint::ePoint edge, UIPoint::ePoint innerEdge, float turn)
{
    if (size.width < 1 || size.height < 1) return;
    auto* margin = ui::addBox(
        scene, size, {.color = kLeather, .clips = true, .shields = true, .at = edge, .order = SceneOrder::Frame, .name = "ScreenFrame"});
    auto* wall = ui::add(margin, Node::create(), innerEdge);
    wall->setRotation(turn);
    const float reach = std::max(size.width, size.height) / 2;
    for (float x = -reach; x < reach; x += kWallWidth)
        ui::addPicture(wall, "res/local/sprite/scene/wall.png", {.at = ui::at({x, 0}, {0, 0})});
}

const ComponentClass<KorvoScreenFrameComponent> componentClass("KorvoScreenFrameComponent");

}  // namespace

void KorvoScreenFrameComponent::onAdd()
{
    const Size screen = getOwner()->getContentSize();
    const Size area = UIController::getInstance()->getGameAreaSize();
    const Size across{screen.width, (screen.height - area.height) / 2};
    const Size upright{(screen.width - area.width) / 2, screen.height};

    addMargin(getOwner(), across, UIPoint::TopCenter, UIPoint::BottomCenter, 0);
    addMargin(getOwner(), across, UIPoint::BottomCenter, UIPoint::TopCenter, 180);
    addMargin(getOwner(), upright, UIPoint::Left, UIPoint::Right, -90);
    addMargin(getOwner(), upright, UIPoint::Right, UIPoint::Left, 90);
}
