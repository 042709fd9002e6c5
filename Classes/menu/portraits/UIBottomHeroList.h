#pragma once

#include "engine/scene/Node.h"
#include "items/data/UserResDelegate.h"

class UIBottomHero;

/// The portraits of the fighting heroes along the bottom of the play screen.
class UIBottomHeroList : public engine::Node, public UserResDelegate {
public:
    static UIBottomHeroList* create() { return engine::make<UIBottomHeroList>(); }

    void setData(int heroId = 0);  ///< updates that hero; 0 means all
    void levelupHeroSlot(int heroId);
    void setEnabledBottomHeroAnim(bool on);  ///< the hints of how many levels the player can afford
    void enterBoss(bool boss);

    void changeBuffState(int state);  ///< 1 shows timed buffs, 0 permanent ones
    void setEnableBuff(bool visible);
    float getBottomHeight() const;  ///< including the highest stack of buffs

    bool init() override;
    void onEnter() override;
    void onExit() override;

private:
    void respawnHeroSlots();
    void updateHeroSlots();
    UIBottomHero* findPortrait(int heroId) const;

    void update(int, int, int, int, bool) override {}
    void update(int itemId, int subId, FloatsInteger value, FloatsInteger change, bool isGain) override;
    void updateItem(int, int) override {}
    using Node::update;

    engine::Node* row_ = nullptr;
    std::vector<UIBottomHero*> portraits_;
};
