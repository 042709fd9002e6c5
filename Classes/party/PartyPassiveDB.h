#pragma once

#include "data/Ladders.h"
#include "data/Rows.h"
#include "data/UnitData.h"
#include "items/data/UserResDelegate.h"
#include "party/PassiveData.h"

namespace DB {

/// The trees of passives for the whole party: their grids, the player's levels, and which passives are unlocked.
class PartyPassiveDB : public UnitData, private UserResDelegate {
public:
    using Passive = Struct::RenewItemPassive::InfoData;
    using Kind = Struct::RenewItemPassive::TypeData;
    using Done = engine::Callback<void(Passive*)>;  ///< null on any failure
    static constexpr Type kType = PartyPassive;

    PartyPassiveDB();
    void clear() override;

    Passive* find(int id) const { return passives_.find(id); }
    int getLevel(int id) const { return find(id) ? find(id)->BuildUp : 0; }
    Kind* findKind(int passiveType) const { return kinds_.find(passiveType); }
    Passive* findAt(int passiveType, int column, int placeInColumn);
    std::vector<Passive*> listByType(int passiveType);  ///< by their place in the column

    bool areAtTop();                                 ///< K-Coins have nothing left to buy
    bool canAffordNextLevel();                       ///< of any passive
    void callbackPassiveBuildup(int id, Done done);  ///< one level

private:
    void load(const TSqliteConnection& connection) override;
    void linkColumns(Kind& kind);
    void setLevel(Passive& passive, int level);
    void reloadStates();
    void syncPassiveList(const engine::json::Value& list);
    Passive* applyBuildup(int id);

    void update(int itemId, int subId, FloatsInteger value, FloatsInteger change, bool isGain) override;
    void update(int, int, int, int, bool) override {}
    void updateItem(int, int) override {}

    Rows<Passive> passives_;
    Rows<Kind> kinds_;
    Ladders<Struct::RenewItemPassive::UpgradeData, &Struct::RenewItemPassive::UpgradeData::PassiveId> prices_;
    bool canRaise_ = false;
};

}  // namespace DB
