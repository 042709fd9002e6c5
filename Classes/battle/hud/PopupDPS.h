#pragma once

#include "battle/hud/UIBattleDPSComponent.h"
#include "ui/popups/PopupInterface.h"

/// Who dealt how much in the fight that has just ended.
class PopupDPS : public PopupInterface {
public:
    static void open();  ///< for a result screen's button: with the damage panel's rows; nothing without a panel

    PopupDPS();
    void initDPSInfo(const UIBattleDPSComponent::Rows& party, const UIBattleDPSComponent::Rows& opponents);

protected:
    void createUI() override;

private:
    void addSide(const UIBattleDPSComponent::Rows& rows, const ui::Place& place);

    engine::Node* sides_ = nullptr;
};
