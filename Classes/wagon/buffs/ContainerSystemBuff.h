#pragma once

#include "engine/ui/Layout.h"
#include "wagon/buffs/FunctionBuffController.h"

class SlotSystemBuff;

/// The row of the rules of the running mode and, on the stage, of the buffs in force with the time that each has left.
class ContainerSystemBuff : public engine::Layout, public SystemBuffDelegate {
public:
    static ContainerSystemBuff* create() { return engine::make<ContainerSystemBuff>(); }

    void setCentered(bool centered) { isCentered_ = centered; }  ///< before it enters; centred slots only show, and take no touches

    void reload(const std::vector<DB::Struct::FunctionBuffData*>& active) override;
    void timeUpdate() override;
    void onEnter() override;
    void onExit() override;

private:
    bool isCentered_ = false;
    std::vector<SlotSystemBuff*> slots_;
};
