#pragma once

#include "stats/StatDelegates.h"
#include "ui/widgets/CustomUI.h"

class CharElementType;

/// The pedestal on which an editor shows a hero. Its tag is the place in the party.
class HeroPortraitSlot : public CustomUI, public UICombatDelegate {
public:
    static HeroPortraitSlot* create() { return engine::make<HeroPortraitSlot>(); }
    bool init() override;
    void onExit() override { setHeroID(0); }

    void setData(int heroId, int position);  ///< 0 for an empty place
    int getHeroID() const { return heroId_; }
    int getPositionID() const { return position_; }

    void setSelectedHero(int position);  ///< lights up if its tag is that position
    void setLockedHero(bool locked);

    void showElementTypeUI();  ///< adds the element, the class and the hero's current battle power
    void setUpdateCallback(engine::Callback<void(int position)> powerChanged) { powerChanged_ = std::move(powerChanged); }
    void updateCombatUI(const FloatsInteger& power) override;

private:
    void setHeroID(int heroId);

    int heroId_ = 0;
    int position_ = 0;
    engine::Callback<void(int)> powerChanged_;

    engine::Sprite* pedestal_ = nullptr;
    engine::Sprite* vacancy_ = nullptr;
    engine::Sprite* lock_ = nullptr;
    engine::Sprite* plate_ = nullptr;
    CharElementType* badge_ = nullptr;
    engine::Text* power_ = nullptr;
};
