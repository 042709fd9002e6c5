#pragma once

#include "hero/screens/roster/BMHeroDelegate.h"
#include "league/screens/LeagueViews.h"

class HeroListSlot;

/// The owned heroes that may take the selected place in a league party, with their places in that party.
class PvPMenuHeroList : public engine::Node {
public:
    bool init(engine::Size size, BMHeroDelegate* owner);

    void setData(FormationType view, PartyType party, int place);  ///< rebuilds the list if any of these has changed
    void changeHeroSlot();                                         ///< after an edit; keeps the order

private:
    DB::Struct::Hero::FormationData entryOf(int heroId) const;

    engine::Weak<BMHeroDelegate> owner_;
    FormationType view_ = {};
    PartyType party_ = {};
    int place_ = 0;

    engine::ScrollView* grid_ = nullptr;
    engine::Text* rule_ = nullptr;  ///< which heroes may stand in that place
    std::vector<HeroListSlot*> slots_;
};
