/*
 * Lays two layers that let touches through over the play screen. The field layer turns a lifted
 * finger into tap events, while the effect panel notes the time of each touch and plays a sparkle
 * from a growing pool. Swipes come from a separate publisher that asks allowsSwipes(). Switching
 * the events off leaves the effect panel alone, so sparkles and isPlayerThere() go on working.
 */
#include "foundation/UIScreenTouch.h"

#include "app/AudioManager.h"
#include "app/FeatureCalls.h"
#include "app/GameController.h"
#include "app/GameEvents.h"
#include "engine/core/Clock.h"
#include "engine/scene/View.h"
#include "foundation/FindComponent.h"
#include "foundation/GestureEventLayer.h"
#include "scenes/KorvoSceneController.h"
#include "ui/UIController.h"
#include "ui/widgets/UIAnimPanel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int kFirstEffects = 10;
constexpr int kTouchSound = 1008;
constexpr Vec2 kMiddle = {0.5f, 0.5f};

// Shared by all instances and kept between screens. It starts far in the past, so that nobody
// counts as present before the first touch.
double lastTouch = -1e9;

/// Makes a layer that gets all touches on the battle field, but lets them through.
void listenOver(Layout* layer, std::string_view name, Size size)
{
    const Size field = UIController::getInstance()->getGameUISize();
    layer->setName(name);
    layer->setContentSize(size);
    layer->setAnchorPoint(kMiddle);
    layer->setPosition(field.width / 2, field.height / 2);
    layer->setTouchEnabled(true);
    layer->setSwallowTouches(false);
}

const ComponentClass<UIScreenTouch> componentClass("UIScreenTouch");

}  // namespace

bool UIScreenTouch::isPlayerThere() { return Clock::seconds() < lastTouch + 60; }

void UIScreenTouch::onAdd()
{
    UIComponentBase::onAdd();
    createUI();
    // Needs the panel from createUI(). These effects are made ahead, so that the first touches
    // need not load an animation.
    for (int i = 0; i < kFirstEffects; ++i) createTouchEffect();
    addListener("screen.touch.enabled", [this] { setEnabled(true); });
    addListener(event::kScreenTouchDisabled, [this] { setEnabled(false); });
    swipes_ = createSwipePublisher([this] { return allowsSwipes(); });
    swipes_->attach(1);
    complete();
}

// Both touch handlers hold this component as a bare pointer, so they must be emptied before it
// goes, as the layers outlive it.
void UIScreenTouch::onRemove()
{
    // The two layers stay until the scene ends.
    if (field_) field_->onTouch(nullptr);
    if (effectPanel_) effectPanel_->onTouch(nullptr);
    swipes_->stop();
    UIComponentBase::onRemove();
}

void UIScreenTouch::createUI()
{
    auto* root = UIController::getInstance();
    auto* field = Layout::create();
    listenOver(field, "UIScreenTouch", root->getGameUISize());
    field->onTouch([this](Widget*, Widget::Phase phase) {
        if (phase == Widget::Phase::Ended) fieldTouched();
    });
    root->addGameUI(field, 1);
    field_ = field;

    auto* panel = UIAnimPanel::create();
    listenOver(panel, "UIEffectTouch", View::getVisible().size());
    panel->onTouch([this](Widget* sender, Widget::Phase phase) {
        if (phase != Widget::Phase::Began) return;
        lastTouch = Clock::seconds();
        setTouchEffect(sender->toLocal(sender->getTouchStart()));
    });
    root->addMenuUI(panel, UIOrder::Topmost);
    effectPanel_ = panel;
}

// Adds an idle effect to the pool. The returned reference is only good until the next call,
// because the vector may move its members when it grows.
UIScreenTouch::Effect& UIScreenTouch::createTouchEffect()
{
    const std::size_t index = effects_.size();
    const std::string name = format("touch.effect.anim%d", index);
    effectPanel_->loadAnimation("res/local/spine/screen_touch/", name);
    // The callback keeps the index, not a pointer to the effect, for the same reason. Panel and
    // component are held weakly, as either may be gone when the animation ends.
    effectPanel_->animCompleteCallback(name, [self = Weak(this), panel = effectPanel_, index, name](auto&&...) {
        if (panel) panel->setAnimationVisible(false, name);
        if (self) self->effects_[index].playing = false;
    });
    return effects_.emplace_back(name);
}

void UIScreenTouch::setTouchEffect(Vec2 position)
{
    if (!effectPanel_) return;
    const auto idle = std::ranges::find(effects_, false, &Effect::playing);
    // With all ten first effects still playing, an eleventh is made and stays in the pool for
    // later touches.
    Effect& effect = idle != effects_.end() ? *idle : createTouchEffect();
    effectPanel_->setAnimationAnchorPoint(kMiddle, position, effect.name);
    // If playback does not start, the effect stays idle; otherwise it would wait for a completion
    // that never comes and be lost to the pool.
    effect.playing = bool(effectPanel_->playAnimation("screen_touch", false, effect.name));
}

void UIScreenTouch::setEnabled(bool on)
{
    // The flag is needed besides the layer's own switch, because allowsSwipes() reads it too.
    enabled_ = on;
    if (field_) field_->setTouchEnabled(on);
}

void UIScreenTouch::fieldTouched()
{
    // Sent before the checks, so it goes out even while play is held, unlike the sound and
    // kTapped.
    Events::send("stage.touch");
    if (!enabled_ || GameController::getInstance()->isPlayHeld()) return;
    AudioManager::getInstance()->playSound(kTouchSound);
    Events::send(kTapped);
}

// The kind of scene limits only swipes; fieldTouched() does not look at it.
bool UIScreenTouch::allowsSwipes() const
{
    if (!enabled_) return false;
    switch (KorvoSceneController::getInstance()->getPlaySceneType()) {
        case KorvoSceneController::BossDungeon:
        case KorvoSceneController::RelicDungeon:
        case KorvoSceneController::DailyDungeon:
        case KorvoSceneController::BattleLeague:
            return false;
        case KorvoSceneController::Stage:
            return features::isStageUndisturbed();
        default:
            return true;
    }
}
