#pragma once

#include "stats/StatDelegates.h"
#include "ui/widgets/CustomUI.h"

class CharElementType;

/// The pedestal on which an editor shows one hero. Its tag is the place that it stands for.
class HeroPortraitSlot : public CustomUI, public UICombatDelegate {
public:
    static HeroPortraitSlot* create() { return engine::make<HeroPortraitSlot>(); }
    bool init() override;
    void onExit() override { setHeroID(0); }

    void setData(int heroId, int position);  ///< 0 is nobody
    int getHeroID() const { return heroId_; }
    int getPositionID() const { return position_; }

    void setSelectedHero(int position);  ///< lights up when that is its tag
    void setLockedHero(bool locked);

    void showElementTypeUI();  ///< from now on with element, class and a battle power that follows the hero's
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
