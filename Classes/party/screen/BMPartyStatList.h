#pragma once

#include "menu/MenuContentInterface.h"
#include "ui/popups/InterfacePopup.h"

/// What artifacts and party passives give together, stat by stat. A tap above it hides it.
class BMPartyStatList : public MenuContentInterface, public InterfacePopup {
public:
    bool init() override;
    void setData(const engine::Payload&) override;  ///< counts anew
    void closeBack(bool) override;

private:
    engine::ScrollView* list_ = nullptr;
};
