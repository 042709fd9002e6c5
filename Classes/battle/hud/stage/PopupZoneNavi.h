#pragma once

#include "ui/popups/PopupInterface.h"

#include <optional>

/// The rewards of the zones, a hundred at a time: those around the player's highest zone, the hundred before and the hundred after.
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
        engine::ScrollView* list = nullptr;  ///< made when it is first shown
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
