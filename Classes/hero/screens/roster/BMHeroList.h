#pragma once

#include "engine/core/Value.h"
#include "engine/scene/Node.h"
#include "hero/model/HeroData.h"
#include "hero/screens/roster/BMHeroDelegate.h"

#include <optional>

class HeroListSlot;
namespace engine {
class ScrollView;
}

/// A grid of hero cards: the roster, and the picker of every party editor. Its position is its centre.
///
///     list->setContentSize({690, 540});
///     list->setHeroDelegate(this);
///     list->setData({{"PositionId", 2}, {"HeroFormationType", 1}});
class BMHeroList : public engine::Node {
public:
    static BMHeroList* create() { return engine::make<BMHeroList>(); }
    bool init() override;

    void setContentSize(engine::Size size) override;                      ///< sets the size of the grid's frame; the node itself has none
    void setShowContentHeroList(bool isRoster) { isRoster_ = isRoster; }  ///< the roster also shows heroes that aren't owned
    bool getShowContentHeroList() const { return isRoster_; }
    void setHeroDelegate(BMHeroDelegate* delegate);

    /// Lists the heroes that may take a place in the party of the open screen's mode. The map has "PositionId", "HeroFormationType" and
    /// perhaps "PartyType". The same place again changes nothing.
    void setData(const engine::ValueMap& place);
    void setHeroList(const std::vector<DB::Struct::Hero::UserData*>& heroes);  ///< only these, without places
    void reloadUI();

    void changeHeroSlot(int oldHeroId, int newHeroId);  ///< the new hero has taken the old one's place; 0 for none
    void reloadHeroSlotList();

private:
    struct Place {
        int position = 0;
        int formationType = 0;
        int partyType = 0;
    };

    void resetSlots();
    HeroListSlot* addCard(int heroId);
    void arrangeCards();

    std::optional<Place> place_;
    bool isRoster_ = false;
    engine::Weak<BMHeroDelegate> delegate_;
    engine::ScrollView* view_ = nullptr;
    std::vector<HeroListSlot*> cards_;
};
