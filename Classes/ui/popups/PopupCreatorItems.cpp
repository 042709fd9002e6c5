// The common popups about rewards, items and heroes.
#include "hero/popups/PopupHeroBasicInfo.h"
#include "items/data/Items.h"
#include "items/screens/PopupItemBasicInfo.h"
#include "items/screens/PopupRewardItem.h"
#include "ui/popups/AddPopup.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

namespace {

/// The server has paid, so they are granted whether the popup can open or not.
PopupRewardItem* showRewards(const RewardList& rewards, bool showCollectBuffs, bool topLayer, int tag, bool asPopup)
{
    constexpr std::string_view kName = "PopupRewardItem";
    if (rewards.empty()) return nullptr;

    const int order = topLayer ? UIOrder::Tooltip : UIOrder::Reward;
    auto* open = dynamic_cast<PopupRewardItem*>(UIController::getInstance()->findPopup(kName));
    auto* popup = open ? open : PopupRewardItem::create();
    popup->setParam(rewards.toMaps());
    if (open) {
        open->setOrder(std::max(open->getOrder(), order));
        UIController::getInstance()->renewPopup(open);
    } else {
        addNamedPopup(popup, kName, order, tag, asPopup);
    }
    popup->grantRewards();
    if (showCollectBuffs) popup->showCollectStatBuffs();
    return popup;
}

/// Both kinds go by one name, so that only one of them is open at a time.
template <class T, class... Data>
PopupInterface* showInfo(bool asPopup, const Data&... data)
{
    auto* popup = addNamedPopup(T::create(), "PopupItemBasicInfo", UIOrder::Reward, UITag::Plain, asPopup);
    if (popup && popup->isOnScene()) popup->setBasicData(data...);
    return popup;
}

}  // namespace

PopupRewardItem* PopupCreator::createRewardPopup(const ValueList& rewards, bool showCollectBuffs, bool topLayer, int tag, bool asPopup)
{
    RewardList list;
    list.add(rewards);
    return showRewards(list, showCollectBuffs, topLayer, tag, asPopup);
}

PopupRewardItem* PopupCreator::createRewardPopup(const json::Value& rewards, bool showCollectBuffs, bool topLayer, int tag, bool asPopup)
{
    RewardList list;
    list.add(rewards);
    return showRewards(list, showCollectBuffs, topLayer, tag, asPopup);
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
