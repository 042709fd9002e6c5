// The common popups about rewards, items and heroes. Showing a reward grants it: nothing else does.
#include "hero/popups/PopupHeroBasicInfo.h"
#include "items/data/ItemCreator.h"
#include "items/data/Items.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/PopupItemBasicInfo.h"
#include "items/screens/PopupRewardItem.h"
#include "shop/screens/draw/PopupHighGradeCardAction.h"
#include "ui/popups/AddPopup.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

namespace {

/// Both kinds share one name, so only one of them is open at a time.
template <class T, class... Data>
PopupInterface* showInfo(bool asPopup, const Data&... data)
{
    auto* popup = addNamedPopup(T::create(), "PopupItemBasicInfo", UIOrder::Reward, UITag::Plain, asPopup);
    if (popup && popup->isOnScene()) popup->setBasicData(data...);
    return popup;
}

void showAndGrant(PopupRewardItem& popup, const RewardList& rewards, bool showCollectBuffs)
{
    popup.showRewards(rewards);  // first, because a tile marks a hero as new only while the player doesn't have it
    ItemCreator::createItem(rewards);
    if (showCollectBuffs) popup.showCollectStatBuffs();
}

}  // namespace

PopupRewardItem* PopupCreator::createRewardPopup(const RewardList& rewards, const RewardPopupOptions& options)
{
    constexpr std::string_view kName = "PopupRewardItem";
    if (rewards.empty()) return nullptr;

    const int order = options.onTop ? UIOrder::Tooltip : UIOrder::Reward;
    const auto entrances = PopupHighGradeCardAction::heroesIn(rewards);
    if (auto* open = dynamic_cast<PopupRewardItem*>(UIController::getInstance()->findPopup(kName))) {
        open->setOrder(std::max(open->getOrder(), order));
        UIController::getInstance()->renewPopup(open);
        showAndGrant(*open, rewards, options.showCollectBuffs);
        PopupHighGradeCardAction::open(entrances, open->getOrder());
        return open;
    }

    auto* popup = PopupRewardItem::create();
    showAndGrant(*popup, rewards, options.showCollectBuffs);
    const auto enter = [=, held = Hold(popup)] {
        addNamedPopup(held.get(), kName, order, options.tag, options.asPopup);
        PopupHighGradeCardAction::open(entrances, order);
        return nullptr;
    };
    const bool isScreenBlack = UIController::getInstance()->findMenuUI("UIEcoMode");
    if (isScreenBlack)
        UIController::getInstance()->getQueue().add("", enter);  // under the black screen, it would hold play without being seen
    else
        enter();
    return popup->isOnScene() ? popup : nullptr;  // no screen may wait for the end of a popup that comes later, or never
}

void PopupCreator::createWoodPopup(const RewardList& rewards)
{
    if (auto* popup = createRewardPopup(rewards)) popup->showCollectBuff(UserResourceManager::getItemCollectType(ItemCategory::Wood));
}

PopupInterface* PopupCreator::createItemBasicInfoPopup(int category, int id, bool asPopup)
{
    return category == ItemCategory::Hero ? showInfo<PopupHeroBasicInfo>(asPopup, category, id)
                                          : showInfo<PopupItemBasicInfo>(asPopup, category, id);
}

PopupInterface* PopupCreator::createItemBasicInfoPopup(int category, const Payload& record, bool asPopup)
{
    if (!record) return nullptr;
    return category == ItemCategory::Hero ? showInfo<PopupHeroBasicInfo>(asPopup, record) : showInfo<PopupItemBasicInfo>(asPopup, record);
}
