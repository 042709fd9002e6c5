#include "ui/popups/ReportingPopup.h"

#include "ui/popups/PopupCreator.h"

namespace {

ReportingPopup* openWith(std::string_view className, const engine::Payload& data, UpdateUIDelegate* opener)
{
    auto* popup = dynamic_cast<ReportingPopup*>(PopupCreator::createPopup(className, data));
    if (popup) popup->setUpdateUIDelegate(opener);
    return popup;
}

}  // namespace

ReportingPopup* ReportingPopup::open(std::string_view className, const engine::ValueMap& data, UpdateUIDelegate* opener)
{
    return openWith(className, &data, opener);
}

ReportingPopup* ReportingPopup::open(std::string_view className, int number, UpdateUIDelegate* opener)
{
    return openWith(className, number, opener);
}

void ReportingPopup::report(UpType kind, const engine::Payload& data) const
{
    if (opener_) opener_->updateUI(kind, data);
}
