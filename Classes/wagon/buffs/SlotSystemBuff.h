#pragma once

#include "ui/widgets/CustomUI.h"
#include "wagon/buffs/FunctionBuffData.h"

/// The icon of one buff. A tap explains it, or lists its levels if more of them are waiting.
class SlotSystemBuff : public CustomUI {
public:
    static constexpr engine::Size kSize{64, 64};
    static constexpr float kGap = 10;

    static SlotSystemBuff* create() { return engine::make<SlotSystemBuff>(); }
    bool init() override;

    void setData(const DB::Struct::FunctionBuffData* buff);  ///< null changes nothing
    void showTime();                                         ///< the time left of its level, if any

private:
    void tapped();

    const DB::Struct::FunctionBuffData* buff_ = nullptr;
    engine::Text* time_ = nullptr;
};
