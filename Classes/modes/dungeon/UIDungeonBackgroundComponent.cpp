/*
 * Shows one background, either a still picture or an animated skeleton, on a panel that is created
 * on first use and placed in the game UI. setBackground() may be called again to swap the picture,
 * while setBackgroundSpine() does nothing to a panel that already exists. Both end in show(),
 * which reports the component complete once.
 */
#include "modes/dungeon/UIDungeonBackgroundComponent.h"

#include "foundation/FindComponent.h"
#include "ui/Screen.h"
#include "ui/UIController.h"
#include "ui/widgets/UIAnimPanel.h"

#include <algorithm>

using namespace engine;

namespace {

const ComponentClass<UIDungeonBackgroundComponent> componentClass("UIDungeonBackgroundComponent");

constexpr int kOrder = 2000;
constexpr std::string_view kOpenings[] = {"open_01", "open_02", "open_03", "open_04", "open_05"};

}  // namespace

std::string UIDungeonBackgroundComponent::getPicturePath(std::string_view picture)
{
    // "cave.png" becomes "res/local/sprite/bg_mode/cave.png", while a name that starts with "res/"
    // is kept as it is.
    return picture.starts_with("res/") ? std::string(picture) : format("res/local/sprite/bg_mode/%s", picture);
}

void UIDungeonBackgroundComponent::createBackground()
{
    panel_ = UIAnimPanel::create();
    panel_->setName("DungeonBackground");
    UIController::getInstance()->addGameUI(panel_, kOrder);
    ui::place(panel_, UIPoint::BottomLeft);
}

void UIDungeonBackgroundComponent::setBackground(std::string_view picture)
{
    const std::string path = getPicturePath(picture);
    // An empty name needs its own check, since its path would be the bare folder. Either way the
    // current picture stays.
    if (picture.empty() || path == picturePath_) return show();

    if (!panel_) createBackground();
    if (picture_) picture_->remove();
    picturePath_ = path;
    picture_ = ui::add(panel_, Sprite::create());
    picture_->setPicture(Custom::resolvePicture(picture_, path, Custom::Source::File));
    ui::place(panel_, UIPoint::Center);
    show();
}

void UIDungeonBackgroundComponent::setBackgroundSpine(std::string_view folder)
{
    if (panel_) return show();
    createBackground();
    panel_->loadAnimation(folder);
    panel_->setAnimationAnchorPoint({0.5f, 0.5f}, {});
    // The panel hangs in the game UI and not below this component, so it may outlive it; hence the
    // weak reference.
    panel_->animCompleteCallback([self = Weak(this)](const std::string& animation, const Playback&) {
        if (self && std::ranges::find(kOpenings, animation) != std::end(kOpenings)) self->opened_();
    });
    show();
}

void UIDungeonBackgroundComponent::show()
{
    // Swapping the picture comes through here again, but complete() must run only once.
    if (!std::exchange(reported_, true)) complete();
}

void UIDungeonBackgroundComponent::playBackgroundAnim(std::string_view animation, bool loop)
{
    if (panel_) panel_->playAnimation(animation, loop);
}

void UIDungeonBackgroundComponent::stopBackgroundAnim()
{
    if (panel_) panel_->stopAnimation();
}

Skeleton* UIDungeonBackgroundComponent::getAnimation() const { return panel_ ? panel_->getAnimation() : nullptr; }
