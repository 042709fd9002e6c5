#include "scenes/overlays/KorvoScreenFrameComponent.h"

#include "foundation/FindComponent.h"
#include "scenes/SceneOrder.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

constexpr Color kLeather{38, 24, 15};
constexpr Color kTrim{176, 128, 52};
constexpr float kTrimWidth = 3;

/// A margin along one edge of the screen, with a trim on the side of the play area.
void addMargin(Node* scene, Size size, UIPoint::ePoint edge, Size trim, UIPoint::ePoint innerEdge)
{
    if (size.width < 1 || size.height < 1) return;
    auto* margin =
        ui::addBox(scene, size, {.color = kLeather, .shields = true, .at = edge, .order = SceneOrder::Frame, .name = "ScreenFrame"});
    ui::addBox(margin, trim, {.color = kTrim, .at = innerEdge});
}

const ComponentClass<KorvoScreenFrameComponent> componentClass("KorvoScreenFrameComponent");

}  // namespace

void KorvoScreenFrameComponent::onAdd()
{
    const Size screen = getOwner()->getContentSize();
    const Size area = UIController::getInstance()->getGameAreaSize();
    const Size across{screen.width, (screen.height - area.height) / 2};
    const Size upright{(screen.width - area.width) / 2, screen.height};

    addMargin(getOwner(), across, UIPoint::TopCenter, {screen.width, kTrimWidth}, UIPoint::BottomCenter);
    addMargin(getOwner(), across, UIPoint::BottomCenter, {screen.width, kTrimWidth}, UIPoint::TopCenter);
    addMargin(getOwner(), upright, UIPoint::Left, {kTrimWidth, screen.height}, UIPoint::Right);
    addMargin(getOwner(), upright, UIPoint::Right, {kTrimWidth, screen.height}, UIPoint::Left);
}
