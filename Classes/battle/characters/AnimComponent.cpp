#include "battle/characters/AnimComponent.h"

#include "battle/characters/SpineManager.h"
#include "foundation/FindComponent.h"
#include "ui/ColorHelper.h"
#include "ui/FigureSounds.h"

#include <algorithm>

namespace {

const ComponentClass<AnimComponent> componentClass("AnimComponent");

}  // namespace

using engine::Playback;
using engine::Skeleton;
using engine::SkeletonEvent;
using engine::Vec2;

Skeleton* AnimComponent::loadSpineByName(std::string_view folder, std::string_view name)
{
    const bool isTaken = std::ranges::any_of(animations_, [name](const Loaded& loaded) { return loaded.node->getName() == name; });
    return isTaken ? nullptr : loadSpine(folder, name);
}

Skeleton* AnimComponent::loadSpine(std::string_view folder, std::string_view name)
{
    Skeleton* node = getOwner() ? SpineManager::getInstance()->getCloneAnimation(folder) : nullptr;
    if (!node) return nullptr;
    node->setName(name);
    node->setVisible(false);
    getOwner()->addChild(node);
    placements_[std::string(name)] = {};
    place(node, name);
    animations_.push_back({node, std::string(folder)});
    reportFrom(node);
    return node;
}

void AnimComponent::reportFrom(Skeleton* node)
{
    node->onComplete(engine::ifAlive(this, [this, name = node->getName()](const Playback& playback) {
        if (AnimDelegate* delegate = getAnimDelegate()) delegate->completeListener(name, playback.animation, playback);
    }));
    const auto report = [this, name = node->getName()](const SkeletonEvent& event) {
        if (AnimDelegate* delegate = getAnimDelegate()) delegate->eventListener(name, event.name, event);
    };
    node->onEvent(ui::playSoundsOf(node, engine::ifAlive(this, report)));
}

Playback AnimComponent::playAnimation(std::string_view animation, bool loop, std::string_view name, int track)
{
    Skeleton* node = getAnimation(name);
    if (!node) return {};
    node->stopActions();
    node->setTag(track);
    node->setVisible(true);
    return node->play(animation, loop, track);
}

void AnimComponent::stopAinimation(std::string_view name, bool resetPose)
{
    if (Skeleton* node = getAnimation(name); node && resetPose) {
        node->clearTracks();
        node->toRestPose();
    }
    for (Skeleton* node : name.empty() ? getAnimationAll() : std::vector{getAnimation(name)}) {
        if (!node) continue;
        node->setVisible(false);
        node->stopActions();
    }
}

void AnimComponent::release(const std::vector<Loaded>& animations)
{
    for (const Loaded& loaded : animations) {
        SpineManager::getInstance()->clearAnimation(loaded.folder);
        loaded.node->stopActions();
        loaded.node->remove();
    }
}

void AnimComponent::removeSpine(std::string_view name)
{
    const auto named = std::ranges::stable_partition(animations_, [name](const Loaded& loaded) { return loaded.node->getName() != name; });
    const std::vector<Loaded> removed(named.begin(), named.end());
    animations_.erase(named.begin(), named.end());
    release(removed);
}

void AnimComponent::removeAllSpine() { release(std::exchange(animations_, {})); }

void AnimComponent::removeAnimComponent()
{
    delegate_ = nullptr;
    removeAllSpine();
    if (RemoveCall* target = std::exchange(removeCall_, nullptr).get()) target->removeCall(this);
}

Skeleton* AnimComponent::getAnimation(std::string_view name) const
{
    const auto found =
        std::ranges::find_if(animations_, [name](const Loaded& loaded) { return name.empty() || loaded.node->getName() == name; });
    return found == animations_.end() ? nullptr : found->node.get();
}

std::vector<Skeleton*> AnimComponent::getAnimationAll() const
{
    std::vector<Skeleton*> nodes;
    for (const Loaded& loaded : animations_) nodes.push_back(loaded.node);
    return nodes;
}

void AnimComponent::setSkin(std::string_view skin, std::string_view name)
{
    Skeleton* node = getAnimation(name);
    if (!node) return;
    node->setSkin(skin);
    node->toRestPose();
}

void AnimComponent::setAnimVisible(bool visible, std::string_view name)
{
    if (Skeleton* node = getAnimation(name)) node->setVisible(visible);
}

void AnimComponent::setAnimScale(float x, float y, std::string_view name)
{
    if (Skeleton* node = getAnimation(name)) node->setScale(x, y);
}

void AnimComponent::setAnimLocalZOrder(int order, std::string_view name)
{
    if (Skeleton* node = getAnimation(name)) node->setOrder(order);
}

void AnimComponent::setAnimGray(bool gray, std::string_view name)
{
    Skeleton* node = getAnimation(name);
    if (!node) return;
    if (gray)
        Color::ColorHelper::setGrayScaleShaderProgram(node);
    else
        Color::ColorHelper::releaseShaderProgram(node);
}

void AnimComponent::setAnchorPoint(UIPoint::ePoint point, Vec2 space, Vec2 posSpace, std::string_view name)
{
    Skeleton* node = getAnimation(name);
    if (!node) return;
    placements_[std::string(name)] = {point, space, posSpace};
    place(node, name);
}

void AnimComponent::setAnchorPoint(Vec2 anchor, Vec2 position, std::string_view name)
{
    Skeleton* node = getAnimation(name);
    if (!node) return;
    node->setAnchorPoint(anchor);
    node->setPosition(position);
}

void AnimComponent::reloadPoint()
{
    for (const Loaded& loaded : animations_) place(loaded.node, loaded.node->getName());
}

AnimComponent::Placement AnimComponent::placementOf(std::string_view name) const
{
    const auto found = placements_.find(name);
    return found == placements_.end() ? Placement() : found->second;
}

void AnimComponent::place(Skeleton* node, std::string_view name)
{
    const Placement placement = placementOf(name);
    UIPoint::setPoint(getOwner(), node, placement.point, placement.space, placement.posSpace);
}
