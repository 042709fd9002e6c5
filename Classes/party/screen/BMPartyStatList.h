#pragma once

#include "menu/MenuContentInterface.h"

/// What artifacts and party passives give together, stat by stat. A tap above it hides it.
class BMPartyStatList : public MenuContentInterface {
public:
    bool init() override;
    void setData(const engine::Payload&) override;  ///< counts anew

private:
    void closeUI();

    engine::ScrollView* list_ = nullptr;
};
