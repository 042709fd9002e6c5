#pragma once

#include "battle/characters/CharDelegates.h"
#include "menu/portraits/UISlotBuff.h"

class CharBattleStat;

/// The buffs of one hero, four per row, above the portrait. It shows either timed or permanent buffs; a tap switches this for all
/// portraits.
class HeroBuffArea : public engine::Layout, public HeroBTSUIDelegate {
public:
    static constexpr float kGap = 10;  ///< to the portrait

    static HeroBuffArea* create(float width) { return engine::make<HeroBuffArea>(width); }
    bool init(float width);
    using Layout::init;

    void follow(CharBattleStat* buffs);  ///< null clears it
    void addBuffUI(BTSContainer* container) override;
    void removeBuffUI(BTSContainer* container) override;

    void changeBuffState(bool timed);
    float getContainerBuffHeight() const;  ///< above the portrait

private:
    struct Slot {
        UISlotBuff* icon;
        const UIClassBuff* timedBy;  // null if permanent buffs of the same stat share it
    };

    Slot* findLasting(int statType);
    void reloadBuffUI();

    float side_ = 0;
    bool showsTimed_ = true;
    engine::Sprite* toggle_ = nullptr;
    engine::Weak<CharBattleStat> followed_;
    std::vector<std::unique_ptr<UIClassBuff>> buffs_;
    std::vector<Slot> slots_;
};
