#include "menu/UIBottomMenuComponent.h"

#include "engine/core/Pending.h"
#include "foundation/FindComponent.h"

namespace {

const ComponentClass<UIBottomMenuComponent> componentClass("UIBottomMenuComponent");

}  // namespace

void UIBottomMenuComponent::onAdd()
{
    UIComponentBase::onAdd();
    createUI();
    complete();
}

void UIBottomMenuComponent::createUI() { PENDING("both bars"); }

void UIBottomMenuComponent::setEnableBuff(bool) { PENDING("the portraits"); }

void UIBottomMenuComponent::reloadStageUIPosition() { PENDING("both bars"); }

void UIBottomMenuComponent::setEnabledBottomHeroAnim(bool) { PENDING("the portraits"); }
