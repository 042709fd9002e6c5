/*
 * Puts a black bar across the width of the menu layer and divides it evenly among the resources in
 * the player's list. onAdd() loads the atlases and builds the bar, which has to exist before
 * updateContainerUserRes() can fill it. Later calls work on the slots kept in counters_.
 */
#include "menu/UIResourceComponent.h"

#include "battle/characters/AtlasComponent.h"
#include "foundation/FindComponent.h"
#include "items/data/UserResourceManager.h"
#include "menu/resources/UIResourceSlot.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

const ComponentClass<UIResourceComponent> componentClass("UIResourceComponent");

constexpr float kBarHeight = 45;
constexpr float kCounterHeight = 44;
constexpr float kGap = 5;

}  // namespace

void UIResourceComponent::onAdd()
{
    UIComponentBase::onAdd();
    getAtlas()->addAtlas("res/dev/ui/common/sheet_common_base.plist");
    getAtlas()->addAtlas("res/dev/ui/common/sheet_common_icon.plist");
    createUI();
    complete();
}

void UIResourceComponent::createUI()
{
    auto* root = UIController::getInstance();
    auto* bar = Layout::create({root->getMenuUISize().width, kBarHeight});
    bar->setName("UIResourceContainer");
    bar->setBackground(Color::black);
    bar->setTouchEnabled(true);
    root->addMenuUI(bar, UIOrder::ResourceBar);
    ui::place(bar, UIPoint::TopLeft);
    bar_ = bar;
    updateContainerUserRes();
}

void UIResourceComponent::updateContainerUserRes()
{
    counters_.clear();
    const auto items = UserResourceManager::getInstance()->getLocalUserUIResourceList();
    for (std::size_t i = 0; i < items.size(); ++i) {
        // One gap is taken off first, so that there is a gap at both ends as well as between
        // counters. With a width of 725 and 4 items the step is 180: counters start at 5, 185, 365
        // and 545, each 175 wide, and the last ends at 720.
        const float step = (bar_->getContentSize().width - kGap) / float(items.size());
        auto* slot = ui::add(bar_, UIResourceSlot::create(), ui::at(UIPoint::Left, {kGap + step * float(i), 0}));
        slot->setButton("res/dev/ui/common/base/img/img_bg_resource.png");
        slot->setContentSize({step - kGap, kCounterHeight});
        slot->setResourceData(items[i], items[i], UIResourceSlotType::TopBar);
        counters_.add(slot);
    }
}

// Refreshes the existing counters only; a changed list of resources needs
// updateContainerUserRes().
void UIResourceComponent::updateAllUI()
{
    for (auto* slot : counters_.getSlots()) slot->refresh();
}

void UIResourceComponent::setTouchEnabled(bool enabled)
{
    // The setting isn't stored, so counters made by a later updateContainerUserRes() don't take it
    // over.
    for (auto* slot : counters_.getSlots()) slot->setTouchEnabled(enabled);
}
