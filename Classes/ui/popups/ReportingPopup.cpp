#include "ui/popups/ReportingPopup.h"

#include "ui/popups/PopupCreator.h"

ReportingPopup* ReportingPopup::open(std::string_view className, const engine::ValueMap& data, UpdateUIDelegate* opener)
{
    auto* popup = dynamic_cast<ReportingPopup*>(PopupCreator::createPopup(className, &data));
    if (popup) popup->setUpdateUIDelegate(opener);
    return popup;
}

void ReportingPopup::report(UpType kind, const engine::Payload& data) const
{
    if (opener_) opener_->updateUI(kind, data);
}
