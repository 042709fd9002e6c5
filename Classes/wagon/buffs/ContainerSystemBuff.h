#pragma once

#include "engine/ui/Layout.h"
#include "wagon/buffs/FunctionBuffController.h"

class SlotSystemBuff;

/// A row of icons for the running mode's rules and, on the stage, for the buffs in force with the time each has left.
class ContainerSystemBuff : public engine::Layout, public SystemBuffDelegate {
public:
    static ContainerSystemBuff* create() { return engine::make<ContainerSystemBuff>(); }

    void setCentered(bool centered) { isCentered_ = centered; }  ///< call before it enters; centred slots ignore touches

    void reload(const std::vector<DB::Struct::FunctionBuffData*>& active) override;
    void timeUpdate() override;
    void onEnter() override;
    void onExit() override;

private:
    bool isCentered_ = false;
    std::vector<SlotSystemBuff*> slots_;
};
