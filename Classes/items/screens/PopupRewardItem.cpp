#include "items/screens/PopupRewardItem.h"

#include "engine/action/Actions.h"
#include "items/screens/ContainerRewardItem.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/TapHint.h"

using namespace engine;

namespace {

const PopupClass<PopupRewardItem> popupClass("PopupRewardItem");

}  // namespace

bool PopupRewardItem::init()
{
    if (!PopupInterface::init()) return false;
    setBackgroundOpacity(0.75f);
    rewards_ = ui::add(getArea(), ContainerRewardItem::create());
    addTouchEventListener([this](Widget*, Widget::Phase phase) {
        if (phase == Widget::Phase::Ended) closePopup();
    });
    return true;
}

void PopupRewardItem::createUI() { ui::addTapHint(getArea(), text("ui_0074_02"), 0.15f); }

void PopupRewardItem::setAction() { hasShownAny_ ? show(ShowPopupType::InOut) : showNormal(); }

void PopupRewardItem::setParam(const ValueList& rewards) { rewards_->getRewards().add(rewards); }
void PopupRewardItem::setJsonData(const json::Value& rewards) { rewards_->getRewards().add(rewards); }

// The tiles come first: they mark a hero as new only while the player doesn't have it.
void PopupRewardItem::grantRewards()
{
    hasShownAny_ |= !rewards_->getRewards().empty();
    rewards_->setRewardPopupDepth(getOrder());
    rewards_->showItemSlots();
    rewards_->addMemoryRewardItem();
}

void PopupRewardItem::showFunctionBuff(int functionType) { rewards_->showFunctionBuff(functionType); }
void PopupRewardItem::showCollectBuff(int collectType) { rewards_->showCollectBuff(collectType); }
void PopupRewardItem::showCollectStatBuffs() { rewards_->showCollectStatBuffs(); }

void PopupRewardItem::onExit()
{
    PopupInterface::onExit();
    for (const Done& left : std::exchange(waiting_, {})) left();
    Events::send(kClosedEvent);
}
