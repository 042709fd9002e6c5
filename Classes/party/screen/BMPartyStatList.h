#pragma once

#include "menu/MenuContentInterface.h"
#include "ui/popups/InterfacePopup.h"

/// The total of each stat from artifacts and party passives. A tap above it hides it.
class BMPartyStatList : public MenuContentInterface, public InterfacePopup {
public:
    bool init() override;
    void setData(const engine::Payload&) override;  ///< calculates the totals again
    void closeBack(bool) override;

private:
    engine::ScrollView* list_ = nullptr;
};
