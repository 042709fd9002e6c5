#include "battle/hud/stage/UIZoneEnterComponent.h"

#include "battle/hud/HudLayer.h"
#include "battle/stage/StageController.h"
#include "engine/core/Random.h"
#include "foundation/FindComponent.h"
#include "ui/widgets/UIAnimPanel.h"

using namespace engine;

namespace {

const ComponentClass<UIZoneEnterComponent> componentClass("UIZoneEnterComponent");

constexpr int kVariants = 3;  // the skeleton's first animations
constexpr float kSeconds = 3.6f;
constexpr float kOffScreen = 120;

struct Line {
    std::string_view name;
    Vec2 rest;
    float direction;  ///< 1 moves to the right
    float swingSeconds;
};
constexpr Line kNumber = {"lbl_zone_number", {280, 930}, 1, 0.075f};
constexpr Line kName = {"lbl_zone_name", {480, 820}, -1, 0.05f};

/// It comes in from one side, overshoots its place, pauses, and leaves on the other side.
void addLine(Node* panel, const Line& line, const std::string& words)
{
    const float middle = panel->getContentSize().width / 2;
    const auto outside = [&](float side) { return Vec2{middle + side * (middle + kOffScreen), line.rest.y}; };
    const auto past = [&](float points) { return line.rest + Vec2{points * line.direction, 0}; };

    auto* label = ui::addText(panel, words, {.size = 30, .at = ui::at(outside(-line.direction)), .order = 1, .name = line.name});
    label->getLabel()->setShadow();
    label->setOpacity(0);
    Action* swing =
        sequence({moveTo(2 * line.swingSeconds, past(10)), moveTo(line.swingSeconds, past(-22)), moveTo(line.swingSeconds, line.rest)});
    label->runAction(sequence({wait(2), together({fadeIn(0.3f), swing}), wait(1), moveTo(0.2f, outside(line.direction)), hide()}));
}

void playVariant(UIAnimPanel* panel, const Skeleton& skeleton)
{
    const auto& animations = skeleton.getData().animations;
    if (animations.empty()) return;
    const int variant = sharedRandom().integer(0, std::min(kVariants, int(animations.size())) - 1);
    panel->playAnimation(animations[std::size_t(variant)].name, false);
}

}  // namespace

void UIZoneEnterComponent::onAdd()
{
    UIComponentBase::onAdd();
    complete();
}

void UIZoneEnterComponent::playAnimation()
{
    auto* panel = addHudLayer<UIAnimPanel>("UIZoneEnter", UIOrder::BottomMenu);
    panel->runAction(sequence({wait(kSeconds), removeSelf()}));

    const auto* zone = StageController::getInstance()->getPlayStageData();
    if (const Skeleton* skeleton = panel->loadAnimation("res/local/spine/scene_zone/")) {
        if (zone && zone->setting) panel->setSkinAnimation(zone->setting->SkinZoneTitle);
        playVariant(panel, *skeleton);
    }
    if (!zone) return;
    addLine(panel, kNumber, text("data_0074_02", zone->Zone));
    addLine(panel, kName, zone->setting ? dbText(zone->setting->ZoneName) : "");
}
