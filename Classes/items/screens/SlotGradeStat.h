#pragma once

#include "ui/widgets/CustomUI.h"

namespace DB::Struct {
struct StatTypeData;
}

/// The badge of a grade or of any type of stat. A tap explains it.
class SlotGradeStat : public CustomUI {
public:
    /// Added to a grade, this gives the stat type of its badge.
    enum Base : int { Hero = 600, Equipment = 630, Skin = 680 };

    static SlotGradeStat* create() { return engine::make<SlotGradeStat>(); }
    bool init() override;

    void setData(const DB::Struct::StatTypeData* type);  ///< null hides it
    void setGrade(Base base, int grade);
    void showToolTip() const;

private:
    const DB::Struct::StatTypeData* type_ = nullptr;
};
