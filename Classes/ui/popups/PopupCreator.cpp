#include "ui/popups/PopupCreator.h"

#include "hero/popups/PopupHeroBasicInfo.h"
#include "items/data/Items.h"
#include "items/screens/PopupItemBasicInfo.h"
#include "items/screens/PopupRewardItem.h"
#include "ui/UIController.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupTooltip.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

template <class T>
T* addChild(T* popup, std::string_view name, int order, int tag, bool asPopup)
{
    if (!popup) return nullptr;
    popup->setName(name);
    if (asPopup) {
        UIController::getInstance()->addPopup(popup, order, tag);
    } else {
        UIController::getInstance()->addMenuUI(popup, order, tag);
    }
    return popup;
}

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
    } else {
        addChild(popup, kName, order, tag, asPopup);
    }
    popup->grantRewards();
    if (showCollectBuffs) popup->showCollectStatBuffs();
    return popup;
}

/// Both kinds go by one name, so that only one of them is open at a time.
template <class T, class... Data>
PopupInterface* showInfo(bool asPopup, const Data&... data)
{
    auto* popup = addChild(T::create(), "PopupItemBasicInfo", UIOrder::Reward, UITag::Plain, asPopup);
    if (popup && popup->isOnScene()) popup->setBasicData(data...);
    return popup;
}

PopupTooltip* addTooltip(std::string_view body, std::string_view bottomText, int order, bool asPopup)
{
    constexpr std::string_view kName = "ToolTip";
    if (UIController::getInstance()->findPopup(kName)) return nullptr;
    auto* tooltip = addChild(PopupTooltip::create(), kName, order, UITag::Plain, asPopup);
    tooltip->addBodyText(body);
    tooltip->setBottomText(bottomText);
    return tooltip;
}

}  // namespace

PopupInterface* PopupCreator::createPopup(std::string_view className, const Payload& data, int order, int tag, bool asPopup)
{
    auto* popup = UIPopupFactory::create(className);
    if (popup) popup->setUserData(data);
    return addChild(popup, className, order != 0 ? order : UIOrder::Popup, tag, asPopup);
}

PopupBasicNotice* PopupCreator::createBasicNoticePopup(int buttonCount, std::string_view title, std::string_view body, std::string_view tip,
                                                       bool defaultButtons, bool asPopup)
{
    constexpr std::string_view kName = "PopupBasicNotice";
    if (auto* open = UIController::getInstance()->findPopup(kName)) open->closeNow();

    auto* notice = addChild(PopupBasicNotice::create(), kName, UIOrder::Popup, UITag::Pausing, asPopup);
    notice->setTitleText(title);
    notice->addBodyText(body);
    notice->addTipText(tip);
    notice->addButton(buttonCount, defaultButtons);
    notice->showBasicNoticePopup();
    return notice;
}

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

PopupTooltip* PopupCreator::createTooltip(std::string_view icon, Custom::Source iconKind, std::string_view title, std::string_view body,
                                          std::string_view bottomText, int order, bool asPopup, std::string_view buttonText,
                                          Callback<void()> onButton)
{
    auto* tooltip = addTooltip(body, bottomText, order, asPopup);
    if (!tooltip) return nullptr;
    tooltip->setTitle(icon, iconKind, title);
    if (!buttonText.empty()) tooltip->setBottomButtonText(buttonText, std::move(onButton), 30);
    tooltip->show();
    return tooltip;
}

PopupTooltip* PopupCreator::createTooltip(CustomUI* title, std::string_view body, std::string_view bottomText, int order, bool asPopup)
{
    auto* tooltip = title ? addTooltip(body, bottomText, order, asPopup) : nullptr;
    if (!tooltip) return nullptr;
    tooltip->setTitle(title);
    tooltip->show();
    return tooltip;
}
