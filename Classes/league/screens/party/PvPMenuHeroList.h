#pragma once

#include "hero/screens/roster/BMHeroDelegate.h"
#include "league/screens/LeagueViews.h"

class HeroListSlot;

/// The owned heroes who may take the selected place of a league party, with their places in that party.
class PvPMenuHeroList : public engine::Node {
public:
    bool init(engine::Size size, BMHeroDelegate* owner);

    void setData(FormationType view, PartyType party, int place);  ///< builds anew when one of them has changed
    void changeHeroSlot();                                         ///< after an edit; the order stays

private:
    DB::Struct::Hero::FormationData entryOf(int heroId) const;

    engine::Weak<BMHeroDelegate> owner_;
    FormationType view_ = {};
    PartyType party_ = {};
    int place_ = 0;

    engine::ScrollView* grid_ = nullptr;
    engine::Text* rule_ = nullptr;  ///< who may stand in that place
    std::vector<HeroListSlot*> slots_;
};
