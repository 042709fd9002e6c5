#pragma once

#include "battle/characters/CharDelegates.h"
#include "menu/portraits/UISlotBuff.h"

class CharBattleStat;

/// The buffs of one hero, four to a row above the portrait. It shows the timed or the lasting ones; a tap switches all portraits.
class HeroBuffArea : public engine::Layout, public HeroBTSUIDelegate {
public:
    static constexpr float kGap = 10;  ///< to the portrait

    static HeroBuffArea* create(float width) { return engine::make<HeroBuffArea>(width); }
    bool init(float width);
    using Layout::init;

    void follow(CharBattleStat* buffs);  ///< null empties it
    void addBuffUI(BTSContainer* container) override;
    void removeBuffUI(BTSContainer* container) override;

    void changeBuffState(bool timed);
    float getContainerBuffHeight() const;  ///< above the portrait

private:
    struct Slot {
        UISlotBuff* icon;
        const UIClassBuff* timedBy;  // null for one that the lasting buffs of a stat share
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
