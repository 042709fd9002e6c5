#pragma once

#include "ui/popups/PopupInterface.h"
#include "wagon/buffs/FunctionBuffController.h"

class SlotSystemBuff;

/// Lists one buff's levels with time left above its icon, in the order in which they will run.
/// Its data is a map with the "Type", and the icon's "positionX" and "positionY" in the row of buffs.
class PopupSystemBuff : public PopupInterface, public SystemBuffDelegate {
public:
    PopupSystemBuff() : PopupInterface({.dimming = 0, .opening = ShowPopupType::Normal}) {}

    void reload(const std::vector<DB::Struct::FunctionBuffData*>&) override { timeUpdate(); }
    void timeUpdate() override;
    void onExit() override;

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;
    void setAction() override;

private:
    std::vector<SlotSystemBuff*> slots_;
};
