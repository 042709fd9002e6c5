#pragma once

#include "foundation/FloatsInteger.h"
#include "ui/widgets/CustomButton.h"

namespace DB::Struct {
struct StatTypeData;
}

/// Where a stat row is shown. Only a hero's own stats are written differently: as plain values, not as bonuses.
enum class StatSlotType : int { None = 0, Hero = 1, Bonus = 2, Artifact = 3, Skin = 5 };

/// One row in a list of stats: the icon on the left, the value on the right.
class StatSlot : public CustomButton {
public:
    static StatSlot* create() { return engine::make<StatSlot>(); }
    bool init() override;

    /// Without a display record the row looks locked. Type 0 with value zero changes nothing.
    void setData(const DB::Struct::StatTypeData* display, int statType, const FloatsInteger& value);
    void setStatSlotType(StatSlotType type) { type_ = type; }  ///< for the next setData()
    void playActionText();                                     ///< shows that the value has just changed

    void setSideSpace(float points);
    void setIconScale(float factor);
    void setBlackLayout(bool shown);
    void setBlackLayout2(bool shown);  ///< lighter, for every other line of a list

    void setSpriteFrame(std::string_view icon, Custom::Source source = Custom::Source::Frame) override;
    void setContentSize(engine::Size size) override;

private:
    void showShade(engine::Weak<engine::Sprite>& shade, std::string_view picture, int opacity);
    void arrange();

    StatSlotType type_ = StatSlotType::None;
    float sideSpace_ = 10;
    float iconScale_ = 1;
    engine::Weak<engine::Sprite> darkShade_;
    engine::Weak<engine::Sprite> lightShade_;
};
