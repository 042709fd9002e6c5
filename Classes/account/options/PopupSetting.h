#pragma once

#include "account/options/TwoColumnPopup.h"

/// The player's switches, which take effect and are stored at once. On the stage there is also a button for power-save mode.
class PopupSetting : public TwoColumnPopup {
public:
    static PopupSetting* create() { return engine::make<PopupSetting>(); }
    PopupSetting() : TwoColumnPopup({670, 600}, 0.75f) {}

protected:
    void createUI() override;

private:
    static CustomUI* createPowerSavePlate();
};
