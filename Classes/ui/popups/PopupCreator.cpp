#include "ui/popups/PopupCreator.h"

#include "app/power_save/EcoModeController.h"
#include "ui/UIController.h"
#include "ui/popups/AddPopup.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupTooltip.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

PopupTooltip* addTooltip(std::string_view body, std::string_view bottomText, int order, bool asPopup)
{
    constexpr std::string_view kName = "ToolTip";
    if (UIController::getInstance()->findPopup(kName)) return nullptr;
    auto* tooltip = addNamedPopup(PopupTooltip::create(), kName, order, UITag::Plain, asPopup);
    tooltip->addBodyText(body);
    tooltip->setBottomText(bottomText);
    return tooltip;
}

}  // namespace

PopupInterface* PopupCreator::createPopup(std::string_view className, const Payload& data, int order, int tag, bool asPopup)
{
    auto* popup = UIPopupFactory::create(className);
    if (popup) popup->setUserData(data);
    return addNamedPopup(popup, className, order != 0 ? order : UIOrder::Popup, tag, asPopup);
}

PopupInterface* PopupCreator::findOrCreate(std::string_view className, int order, int tag)
{
    auto* popup = UIController::getInstance()->findPopup(className);
    if (!popup) popup = createPopup(className, {}, order, tag);
    return popup && popup->isOnScene() ? popup : nullptr;
}

PopupBasicNotice* PopupCreator::createBasicNoticePopup(int buttonCount, std::string_view title, std::string_view body, std::string_view tip,
                                                       bool defaultButtons, bool asPopup)
{
    constexpr std::string_view kName = "PopupBasicNotice";
    if (auto* open = UIController::getInstance()->findPopup(kName)) open->closeNow();

    const int order = EcoModeController::getInstance()->isOn() ? UIOrder::Urgent : UIOrder::Popup;
    auto* notice = addNamedPopup(PopupBasicNotice::create(), kName, order, UITag::Pausing, asPopup);
    notice->setTitleText(title);
    notice->addBodyText(body);
    notice->addTipText(tip);
    notice->addButton(buttonCount, defaultButtons);
    notice->showBasicNoticePopup();
    return notice;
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
