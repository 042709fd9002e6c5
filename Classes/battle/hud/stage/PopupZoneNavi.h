#pragma once

#include "ui/popups/PopupInterface.h"

#include <optional>

/// The zones' rewards in groups of a hundred: the group with the player's highest zone, the one before and the one after.
/// Its data is the number of the zone to show first.
class PopupZoneNavi : public PopupInterface {
public:
    PopupZoneNavi();

    void onExit() override;

protected:
    void createUI() override;
    void setData(const engine::Payload& zoneNumber) override;

private:
    struct Tab {
        int lastZone = 0;
        CustomButton* button = nullptr;
        engine::ScrollView* list = nullptr;  ///< created when first shown
    };

    void addTab(float place, int lastZone);
    void select(Tab& tab, int focusZone);
    void showList(Tab& tab, int focusZone);
    engine::ScrollView* createList(int lastZone);

    engine::Node* tabBar_ = nullptr;
    engine::Node* panel_ = nullptr;
    std::vector<Tab> tabs_;
    std::optional<ui::Wait> wait_;
};
