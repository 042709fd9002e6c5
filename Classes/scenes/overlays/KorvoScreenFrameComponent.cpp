#include "scenes/overlays/KorvoScreenFrameComponent.h"

#include "app/power_save/UIEcoModeComponent.h"
#include "battle/stage/StageController.h"
#include "engine/core/Format.h"
#include "scenes/KorvoSceneController.h"
#include "scenes/SceneOrder.h"
#include "ui/Screen.h"
#include "ui/ScreenComponents.h"
#include "ui/popups/PopupInterface.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr Color kLeather{38, 24, 15};  // what the wall fades into
constexpr float kWallWidth = 360;
constexpr float kCoverDarkness = 0.6f;
constexpr float kPowerSaveDarkness = 0.97f;
enum Order : int { Land = 1, Shade = 2 };

const ComponentClass<KorvoScreenFrameComponent> componentClass("KorvoScreenFrameComponent");

}  // namespace

void KorvoScreenFrameComponent::onAdd()
{
    const Size screen = getOwner()->getContentSize();
    const Size area = UIController::getInstance()->getGameAreaSize();
    const Size across{screen.width, (screen.height - area.height) / 2};
    const Size upright{(screen.width - area.width) / 2, screen.height};
    const bool isInTheOpen = KorvoSceneController::getInstance()->getPlaySceneType() <= KorvoSceneController::Stage;
    if (across.height >= 1 && isInTheOpen) {
        sky_ = addMargin(across, UIPoint::TopCenter);
        soil_ = addMargin(across, UIPoint::BottomCenter);
        showLand();
    } else if (across.height >= 1) {
        addWall(across, UIPoint::TopCenter, UIPoint::BottomCenter, 0);
        addWall(across, UIPoint::BottomCenter, UIPoint::TopCenter, 180);
    }
    if (upright.width >= 1) {
        addWall(upright, UIPoint::Left, UIPoint::Right, -90);
        addWall(upright, UIPoint::Right, UIPoint::Left, 90);
    }
    startUpdates();
}

Layout* KorvoScreenFrameComponent::addMargin(Size size, UIPoint::ePoint edge)
{
    auto* margin =
        ui::addBox(getOwner(), size,
                   {.color = kLeather, .clips = true, .shields = true, .at = edge, .order = SceneOrder::Frame, .name = "ScreenFrame"});
    shades_.push_back(ui::addBox(margin, size, {.color = Color::black, .at = UIPoint::Center, .order = Shade, .name = "shade"}));
    shades_.back()->setBackgroundOpacity(0);
    return margin;
}

/// Turned so that its beam borders on the play area.
void KorvoScreenFrameComponent::addWall(Size size, UIPoint::ePoint edge, UIPoint::ePoint innerEdge, float turn)
{
    auto* wall = ui::add(addMargin(size, edge), Node::create(), innerEdge, Land);
    wall->setRotation(turn);
    const float half = std::max(size.width, size.height) / 2;
    for (float x = -half; x < half; x += kWallWidth)
        ui::addPicture(wall, "res/local/sprite/scene/wall.png", {.at = ui::at({x, 0}, {0, 0})});
}

void KorvoScreenFrameComponent::showLand()
{
    const int land = StageController::getInstance()->getPlayLand();
    if (land == land_) return;
    land_ = land;
    const auto show = [land](Layout* margin, const char* picture, UIPoint::ePoint innerEdge) {
        if (auto* old = margin->getChild("land")) old->remove();
        ui::addPicture(margin, format(picture, land), {.at = innerEdge, .order = Land, .name = "land"});
    };
    show(sky_, "res/local/sprite/bg_scroll/stage_%02d/above.png", UIPoint::BottomCenter);
    show(soil_, "res/local/sprite/bg_scroll/stage_%02d/below.png", UIPoint::TopCenter);
}

/// As dark as the popups make the field. What stops play without dimming covers it.
float KorvoScreenFrameComponent::getDarkness()
{
    if (findOnMenu<UIEcoModeComponent>("UIEcoModeComponent")) return kPowerSaveDarkness;
    float light = 1;
    for (const Node* node : UIController::getInstance()->getMenuUI()->getChildren()) {
        const auto* popup = dynamic_cast<const PopupInterface*>(node);
        const std::optional<float> dimming = popup ? popup->getDimming() : std::nullopt;
        light *= 1 - dimming.value_or(node->getTag() == UITag::Pausing ? kCoverDarkness : 0);
    }
    return 1 - light;
}

void KorvoScreenFrameComponent::update(float)
{
    if (shades_.empty()) return;
    if (sky_) showLand();

    const int darkness = int(255 * getDarkness());
    if (darkness == shades_.front()->getBackgroundOpacity()) return;
    for (Layout* shade : shades_) shade->setBackgroundOpacity(darkness);
}
