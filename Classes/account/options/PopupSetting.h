#pragma once

#include "account/options/TwoColumnPopup.h"

/// The player's switches, each in force and stored at its tap; on the stage also the way into power-save mode.
class PopupSetting : public TwoColumnPopup {
public:
    static PopupSetting* create() { return engine::make<PopupSetting>(); }
    PopupSetting() : TwoColumnPopup({670, 600}, 0.75f) {}

protected:
    void createUI() override;

private:
    static CustomUI* createPowerSavePlate();
};
