#pragma once

#include "battle/characters/FightPanels.h"
#include "foundation/UIComponentBase.h"

#include <array>
#include <map>
#include <vector>

class UIBattleDPS;
namespace engine {
class Layout;
}

/// The damage panel: a row for each fighter, the party on the left and a league opponent on the right.
/// It is created when the first fighter gets a row.
class UIBattleDPSComponent : public UIComponentBase, public DamagePanel {
public:
    using Rows = std::map<int, UIBattleDPS*>;  ///< by slot

    void setBattleDPS(IdentityType side, const CharInfoData& hero) override;
    void setWispBattleDPS() override;
    void updateBattleDPS(IdentityType side) override;
    void resetBattleDPS(IdentityType side = IdentityType::None) override;
    const Rows& getDpsMap(IdentityType side) const { return lists_[side != IdentityType::Hero].rows; }
    static std::vector<UIBattleDPS*> getFilledRows(const Rows& rows);  ///< in display order: by position, the wisp last

    void onEnterBossBattle();
    void onExitBossBattle();

    void onAdd() override;

protected:
    void createUI() override;

private:
    struct List {
        engine::Layout* panel = nullptr;
        Rows rows;
    };

    List& findBattleDPS(IdentityType side);
    static int getDPSCount(IdentityType side);

    engine::Hold<engine::Layout> root_;
    std::array<List, 2> lists_;
};
