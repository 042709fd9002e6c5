#include "events/missions/UIMissionComponent.h"

#include "app/GameEvents.h"
#include "battle/characters/AtlasComponent.h"
#include "engine/action/Actions.h"
#include "events/missions/ContainerMission.h"
#include "events/missions/MissionController.h"
#include "foundation/FindComponent.h"
#include "menu/UIMenuNoticeController.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

const ComponentClass<UIMissionComponent> componentClass("UIMissionComponent");

constexpr Vec2 kHome{0, 273};
constexpr float kAwayX = -150;
constexpr float kSlideSeconds = 0.25f;

}  // namespace

UIMissionComponent::UIMissionComponent() { setNoticeContentId(MissionController::kStripNotice); }

void UIMissionComponent::onAdd()
{
    UIComponentBase::onAdd();
    if (getAtlas()) getAtlas()->addAtlas("res/dev/ui/menu/sheet_menu_basic.plist");
    createUI();
    // On the stage, the portraits take the strip's place in the same frame, so only the strip's return is visible there.
    addListener(event::kEnterBoss, [this] { slide(false); });
    addListener(event::kExitBoss, [this] { slide(true); });
    UIMenuNoticeController::getInstance()->addNoticeDelegate(this);
    complete();
}

void UIMissionComponent::onRemove()
{
    UIMenuNoticeController::getInstance()->removeNoticeDelegate(this);
    UIComponentBase::onRemove();
}

void UIMissionComponent::createUI()
{
    strip_ = ContainerMission::create();
    strip_->setName("UIMission");
    strip_->setVisible(false);
    strip_->setAnchorPoint({0, 1});
    strip_->setPosition(kHome);
    UIController::getInstance()->addMenuUI(strip_, UIOrder::Stage);
}

bool UIMissionComponent::mayShow() const { return MissionController::getInstance()->getDebugVisible() && strip_->hasMission(); }

void UIMissionComponent::onState(UINoticeState state)
{
    if (!MissionController::getInstance()->getDebugVisible()) return;
    setNoticeState(state);
    if (state == UINoticeState::Show) strip_->setData(nullptr);
}

void UIMissionComponent::setVisible(bool visible)
{
    if (!strip_) return;
    if (visible) strip_->setData(nullptr);
    strip_->setVisible(visible && mayShow());
}

void UIMissionComponent::setDebugVisible(bool visible)
{
    MissionController::getInstance()->setDebugVisible(visible);
    setVisible(visible);
}

void UIMissionComponent::setPosition(Vec2 topLeft)
{
    if (strip_) strip_->setPosition(topLeft);
}

// Changes only x, because the bottom menu may give the strip another height meanwhile.
void UIMissionComponent::slide(bool in)
{
    strip_->stopActions();
    strip_->setPositionX(kHome.x);
    setVisible(true);
    if (!mayShow()) return;

    if (in) {
        strip_->setPositionX(kAwayX);
        return strip_->runAction(moveBy(kSlideSeconds, {-kAwayX, 0}));
    }
    const auto comeHome = [strip = strip_.get()] { strip->setPositionX(kHome.x); };
    strip_->runAction(sequence({moveBy(kSlideSeconds, {kAwayX, 0}), hide(), call(comeHome)}));
}
