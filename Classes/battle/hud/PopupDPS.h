#pragma once

#include "battle/hud/UIBattleDPSComponent.h"
#include "ui/popups/PopupInterface.h"

/// The damage of each fighter in the fight that has just ended.
class PopupDPS : public PopupInterface {
public:
    static void open();  ///< for a result screen's button: shows the damage panel's rows, if there is one

    PopupDPS();
    void initDPSInfo(const UIBattleDPSComponent::Rows& party, const UIBattleDPSComponent::Rows& opponents);

protected:
    void createUI() override;

private:
    void addSide(const UIBattleDPSComponent::Rows& rows, const ui::Place& place);

    engine::Node* sides_ = nullptr;
};
