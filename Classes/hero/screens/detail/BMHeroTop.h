#pragma once

#include "hero/screens/HeroStatList.h"
#include "menu/MenuDelegates.h"
#include "stats/StatDelegates.h"
#include "ui/Screen.h"

class CharElementType;
class UIAnimPanel;

/// The upper part of a hero's screen: the figure with its name, level and grade, its battle power and its stats.
class BMHeroTop : public engine::Node, public STAT::SetStatDelegate, public UICombatDelegate, private ui::Parts {
public:
    static BMHeroTop* create() { return engine::make<BMHeroTop>(); }
    static BMHeroTop* find();  ///< the one that is open, or null

    void setDelegate(BMContentDelegate* screen) { screen_ = screen; }
    void setHeroID(int heroId);
    void reloadUI();
    void updateLevelUI(int level);
    void updateGradeUI(int grade);
    void showHeroAnimation();
    void celebrateLevel();
    static void markBattlePower();  ///< call before anything that may change it; an open screen then shows the difference

    void changeStat(STAT::Group, int type, FloatsInteger value, bool) override { stats_.setValue(type, value); }
    void updateCombatUI(const FloatsInteger& power) override;

    bool init() override;
    void onEnter() override;
    void onExit() override;

private:
    void reloadStats();
    void keepBattlePower();
    void stopFollowing();
    void showSkins();

    int heroId_ = 0;
    bool isCheering_ = false;
    UIAnimPanel* light_ = nullptr;  ///< at the hero's feet
    FloatsInteger previousPower_;
    FloatsInteger shownPower_;
    engine::Weak<BMContentDelegate> screen_;
    CharElementType* badge_ = nullptr;
    HeroStatList stats_;
};
