#pragma once

#include "hero/model/HeroData.h"
#include "hero/screens/roster/BMHeroDelegate.h"
#include "party/FormationData.h"
#include "stats/StatDelegates.h"
#include "ui/Screen.h"

class CharElementType;

/// A hero's card in a grid: portrait, grade, level, battle power and place in the party. It is grey if the hero isn't owned.
/// A tap picks an owned hero, or describes any other.
class HeroListSlot : public CustomUI, public UICombatDelegate, private ui::Parts {
public:
    static constexpr engine::Size kSize{156, 204};

    static HeroListSlot* create() { return engine::make<HeroListSlot>(); }
    bool init() override;

    // Null changes nothing. The record must outlive the card; the entry isn't kept.
    void setData(DB::Struct::Hero::UserData* hero);
    void setData(const DB::Struct::Hero::FormationData* entry);
    void reloadUI();
    int getHeroId() const { return hero_ ? hero_->HeroId : 0; }

    void setHeroDelegate(BMHeroDelegate* delegate) { delegate_ = delegate; }
    void changeHeroSlot(int position, int oldHeroId, int newHeroId, bool supporter);  ///< another hero has taken that place
    void setHeroLvVisible(bool visible);
    void setHeroCombatVisible(bool visible);
    void setHeroNewNotice();  ///< the hero has been seen
    void showSupport();       ///< replaces the battle power with the hero's bonus as a supporter

    // Set by the list, before the data.
    void setShowContentHeroList(bool inRoster) { inRoster_ = inRoster; }  ///< only the roster's cards carry marks
    void setOpenUpgradeMenu(bool open) { showsGradeUps_ = open; }

    void updateCombatUI(const FloatsInteger& power) override;
    void onExit() override;

private:
    void showPlace();
    void showMarks();
    void stopFollowing();
    void tapped();

    DB::Struct::Hero::UserData* hero_ = nullptr;
    engine::Weak<BMHeroDelegate> delegate_;
    int state_ = HeroState::Idle;  // in the party being edited
    int position_ = 0;
    int followed_ = 0;  // the hero whose battle power it shows
    bool inRoster_ = false;
    bool showsGradeUps_ = false;
    bool showsSupport_ = false;
    CharElementType* badge_ = nullptr;
};
