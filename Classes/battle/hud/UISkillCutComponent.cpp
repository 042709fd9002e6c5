/*
 * Listens for skill cut events and slides the named picture in from the left, then lets it drift
 * and fade. One sprite serves for all of them, and its running actions are the sign that it is
 * busy.
 */
#include "battle/hud/UISkillCutComponent.h"

#include "battle/characters/AtlasComponent.h"
#include "battle/characters/CharDelegates.h"
#include "engine/action/Actions.h"
#include "engine/graphics/Sprite.h"
#include "foundation/FindComponent.h"
#include "foundation/VMHelper.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

const ComponentClass<UISkillCutComponent> componentClass("UISkillCutComponent");

// The left edge stays off the screen even after the drift, which ends at -15.
constexpr float kRestX = -25;

// Fractions of the screen's height: above all fighters, or at their feet while the damage panel is there.
constexpr float kOverHeads = 0.56f;
constexpr float kAtFeet = 0.12f;
constexpr Vec2 kDrift{10, 0};

}  // namespace

void UISkillCutComponent::onAdd()
{
    UIComponentBase::onAdd();
    createUI();
    addListener(CharEvent::kSkillCut, [this](const Payload& cut) {
        if (const auto* values = cut.as<const ValueMap>()) show(VMHelper::getString(*values, "SkillCutRes"));
    });
    complete();
}

void UISkillCutComponent::createUI()
{
    cut_ = Sprite::create();
    cut_->setName("SkillCut");
    cut_->setAnchorPoint({0, 0});
    cut_->setVisible(false);
    UIController::getInstance()->addGameUI(cut_, UIOrder::Stage - 1);  // above the fighters, below the damage panel
}

void UISkillCutComponent::show(std::string_view picture)
{
    if (picture.empty() || cut_->hasActions()) return;
    cut_->setPicture(getAtlas()->addSpriteCache(getAtlas()->getLocalItemSprite(picture)));

    const auto* root = UIController::getInstance();
    // Looked up for each cut, since the panel can come and go. On a height of 1000 the picture
    // sits at 120 with it and at 560 without.
    const Node* damagePanel = root->findGameUI("UIBattleDPS");
    const Vec2 rest{kRestX, root->getGameUISize().height * (damagePanel && damagePanel->isVisible() ? kAtFeet : kOverHeads)};
    // The anchor is the lower left corner, so this puts the right edge at -25, just out of sight.
    cut_->setPosition(rest.x - cut_->getContentSize().width, rest.y);
    cut_->setOpacity(255);
    cut_->setVisible(true);
    // Runs 10 points too far, springs back, rests and drifts out: 2 seconds in all, during which
    // other cuts are dropped.
    cut_->runAction(sequence({moveTo(0.15f, rest + kDrift), moveTo(0.1f, rest), wait(0.5f), moveBy(1, kDrift), fadeOut(0.25f), hide()}));
}
