#pragma once

#include "ui/UpdateUIDelegate.h"
#include "ui/popups/PopupInterface.h"

/// A popup that tells its opener what it has changed, as long as the opener is there.
class ReportingPopup : public PopupInterface {
public:
    /// By its class name; the data reaches its setData(). Null if there is no such popup.
    static ReportingPopup* open(std::string_view className, const engine::ValueMap& data, UpdateUIDelegate* opener);
    static ReportingPopup* open(std::string_view className, int number, UpdateUIDelegate* opener);

    virtual void setUpdateUIDelegate(UpdateUIDelegate* opener) { opener_ = opener; }

protected:
    using PopupInterface::PopupInterface;

    UpdateUIDelegate* getOpener() const { return opener_.get(); }
    void report(UpType kind, const engine::Payload& data = {}) const;

private:
    engine::Weak<UpdateUIDelegate> opener_;
};
