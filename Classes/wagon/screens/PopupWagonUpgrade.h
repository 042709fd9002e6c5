#pragma once

#include "foundation/FloatsInteger.h"
#include "ui/popups/PopupInterface.h"

class UIAnimPanel;

/// Celebrates the wagon's new grade. Its data is a map with the previous gold per minute ("Quantity") and capacity ("QuantityMax").
class PopupWagonUpgrade : public PopupInterface {
public:
    PopupWagonUpgrade() : PopupInterface({.dimming = 0.9f}) {}

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;
    void setAction() override;

private:
    void addColumn(std::string_view name, float across, int grade, const FloatsInteger& perMinute, const FloatsInteger& capacity);

    UIAnimPanel* picture_ = nullptr;
    engine::Text* title_ = nullptr;
    engine::Text* message_ = nullptr;
};
