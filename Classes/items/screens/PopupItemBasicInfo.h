#pragma once

#include "ui/popups/PopupInterface.h"

class ItemInfoPanel;

/// What the tables say about a piece of equipment or a skin. Unknown data changes nothing.
class PopupItemBasicInfo : public PopupInterface {
public:
    static PopupItemBasicInfo* create() { return engine::make<PopupItemBasicInfo>(); }
    PopupItemBasicInfo() : PopupInterface({.dimming = 0.75f}) {}

    void setBasicData(int category, int id);
    void setBasicData(const engine::Payload& row);  ///< a row of equipment, a skin, a hero or a formation group

protected:
    void createUI() override;
    void setAction() override;

private:
    ItemInfoPanel* panel_ = nullptr;
};
