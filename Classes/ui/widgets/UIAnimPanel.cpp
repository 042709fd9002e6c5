#include "ui/widgets/UIAnimPanel.h"

#include "battle/characters/AnimComponent.h"
#include "foundation/FindComponent.h"
#include "ui/FigureSounds.h"

using namespace engine;

Skeleton* UIAnimPanel::loadAnimation(std::string_view folder, std::string_view name)
{
    if (!animations_) {
        animations_ = FindComponent::find<AnimComponent>(this, "AnimComponent");
        animations_->setRemoveCall(this);
    }
    auto* skeleton = animations_->loadSpineByName(folder, name);
    const Size size = getContentSize();
    animations_->setAnchorPoint({0.5f, 0.5f}, {size.width / 2, size.height / 2}, name);
    return skeleton;
}

Playback UIAnimPanel::playAnimation(std::string_view animation, bool loop, std::string_view name)
{
    return animations_ ? animations_->playAnimation(animation, loop, name) : Playback{};
}

void UIAnimPanel::stopAnimation(std::string_view name, bool resetPose)
{
    if (animations_) animations_->stopAinimation(name, resetPose);
}

void UIAnimPanel::removeAnimation(std::string_view name)
{
    if (animations_) animations_->removeSpine(name);
}

Skeleton* UIAnimPanel::getAnimation(std::string_view name) const { return animations_ ? animations_->getAnimation(name) : nullptr; }

void UIAnimPanel::setAnimationAnchorPoint(Vec2 anchor, Vec2 position, std::string_view name)
{
    if (animations_) animations_->setAnchorPoint(anchor, position, name);
}

void UIAnimPanel::setAnimationAnchorPoint(UIPoint::ePoint point, Vec2 offset, Vec2 pixels, std::string_view name)
{
    if (animations_) animations_->setAnchorPoint(point, offset, pixels, name);
}

void UIAnimPanel::setAnimationVisible(bool visible, std::string_view name)
{
    if (animations_) animations_->setAnimVisible(visible, name);
}

void UIAnimPanel::setAnimationLocalZOrder(int order, std::string_view name)
{
    if (animations_) animations_->setAnimLocalZOrder(order, name);
}

void UIAnimPanel::setSkinAnimation(std::string_view skin, std::string_view name)
{
    if (animations_) animations_->setSkin(skin, name);
}

void UIAnimPanel::animStartCallback(std::string_view name, PlaybackListener listener)
{
    if (auto* skeleton = getAnimation(name)) skeleton->onStart(reportTo(std::move(listener)));
}

void UIAnimPanel::animCompleteCallback(std::string_view name, PlaybackListener listener)
{
    if (auto* skeleton = getAnimation(name)) skeleton->onComplete(reportTo(std::move(listener)));
}

void UIAnimPanel::animEventCallback(std::string_view name, EventListener listener)
{
    auto* skeleton = getAnimation(name);
    if (!skeleton) return;
    const auto report = [this, listener](const SkeletonEvent& event) {
        if (animations_) listener(event.name, event);
    };
    skeleton->onEvent(ui::playSoundsOf(skeleton, ifAlive(this, report)));
}

Callback<void(const Playback&)> UIAnimPanel::reportTo(PlaybackListener listener)
{
    return ifAlive(this, [this, listener](const Playback& playback) {
        if (animations_) listener(playback.animation, playback);
    });
}
