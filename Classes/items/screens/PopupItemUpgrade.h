#pragma once

#include "items/data/ItemData.h"
#include "ui/popups/PopupInterface.h"

/// Celebrates the new grade of a piece of equipment or an artifact. Its data is the item's record.
class PopupItemUpgrade : public PopupInterface {
public:
    PopupItemUpgrade() : PopupInterface({.dimming = 0.9f}) {}

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;
    void setAction() override;

private:
    void setItemUI(const DB::Struct::Item::UserData& item);
    void setContianerStats(const DB::Struct::Item::UserData& item);

    engine::Text* title_ = nullptr;
    engine::Text* subTitle_ = nullptr;
    engine::Node* showcase_ = nullptr;
};
