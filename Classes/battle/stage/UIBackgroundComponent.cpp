/*
 * Draws the scrolling landscape behind the stage as four layers that move at different speeds.
 * loadBackground() replaces them when the played zone lies in another land, and update() moves
 * them while scrolling is requested. Two events raise and lower the number of those requests.
 */
#include "battle/stage/UIBackgroundComponent.h"

#include "battle/characters/AtlasComponent.h"
#include "battle/stage/StageController.h"
#include "engine/core/Format.h"
#include "engine/graphics/Sprite.h"
#include "foundation/FindComponent.h"
#include "ui/UIController.h"
#include "ui/widgets/ParallaxScrollNode.h"
#include "wagon/buffs/FunctionBuffController.h"

using namespace engine;

namespace {

const ComponentClass<UIBackgroundComponent> componentClass("UIBackgroundComponent");

constexpr int kOrder = 2000;
// The farthest layer, of ratio 0.05, moves 45 points a second to the left, and the nearest, of
// 0.7, moves 630.
constexpr Vec2 kVelocity{-900, 0};  // points a second, for a layer of ratio 1

struct Depth {
    float ratio;
    bool hangsFromTop;
};
constexpr Depth kLayers[] = {{0.05f, true}, {0.2f, true}, {0.5f, false}, {0.7f, false}};  // farthest first

std::string picture(int land, int layer) { return format("res/local/sprite/bg_scroll/stage_%02d/parallax_scroll_%02d.png", land, layer); }

}  // namespace

void UIBackgroundComponent::onAdd()
{
    UIComponentBase::onAdd();
    createUI();
    addListener(kStartScroll, [this] { ++scrollRequests_; });
    // Requests are counted, so two starts need two stops. A stop without a start is ignored
    // instead of cancelling the next start.
    addListener(kStopScroll, [this] { scrollRequests_ = std::max(0, scrollRequests_ - 1); });
    startUpdates();
    complete();
}

bool UIBackgroundComponent::loadBackground()
{
    const auto* stage = StageController::getInstance();
    const int land = stage->getPlayLand();
    // Ten zones share a land, so going from 11 to 12 keeps the pictures, and going from 20 to 21
    // changes them.
    if (!stage->getPlayStageData() || land == land_) return false;

    auto* root = UIController::getInstance();
    if (layers_) root->removeGameUI(layers_.get());
    // land_ still names the old land here; it must not change before the old pictures are
    // released.
    for (int number = 1; number <= int(std::size(kLayers)); ++number) getAtlas()->removeSpriteCache(picture(land_, number));

    land_ = land;
    layers_ = ParallaxScrollNode::create();
    layers_->setName("ScrollBackground");
    for (int number = 1; number <= int(std::size(kLayers)); ++number) addLayer(number);
    root->addGameUI(layers_.get(), kOrder);
    return true;
}

/// Two copies of the same picture, so it scrolls without a gap.
void UIBackgroundComponent::addLayer(int number)
{
    const std::string path = getAtlas()->addSpriteCache(picture(land_, number));
    const ParallaxScrollNode::Pieces pieces = {Sprite::create(path), Sprite::create(path)};
    const float height = pieces[0]->getContentSize().height;
    if (height == 0) return;

    for (Node* piece : pieces) {
        piece->setName(path);
        piece->setAnchorPoint({});
    }
    const auto& layer = kLayers[number - 1];
    // The pieces are anchored at their lower left corner, so a top layer needs the view's height
    // minus its own.
    const float y = layer.hangsFromTop ? UIController::getInstance()->getGameUISize().height - height : 0;
    layers_->addInfiniteScrollXWithZ(number - 1, {layer.ratio, layer.ratio}, {0, y}, pieces);
}

void UIBackgroundComponent::update(float seconds)
{
    if (getScrolling() && layers_) layers_->updateWithVelocity(kVelocity, seconds * FunctionBuffController::getInstance()->getGameSpeed());
}
