#include "ui/popups/ReportingPopup.h"

#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"

ReportingPopup* ReportingPopup::open(std::string_view className, const engine::ValueMap& data, UpdateUIDelegate* opener)
{
    auto* popup = dynamic_cast<ReportingPopup*>(PopupCreator::createPopup(className, &data));
    if (popup) popup->setUpdateUIDelegate(opener);
    return popup;
}

void ReportingPopup::forgetOpener(std::string_view className)
{
    if (auto* popup = dynamic_cast<ReportingPopup*>(UIController::getInstance()->findPopup(className))) popup->setUpdateUIDelegate(nullptr);
}

void ReportingPopup::report(UpType kind, const engine::Payload& data) const
{
    if (opener_) opener_->updateUI(kind, data);
}
