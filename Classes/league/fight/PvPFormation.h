#pragma once

#include "battle/characters/FormationSpawner.h"
#include "league/core/PvPData.h"

/// Puts one party of a league fight on the field, with the stats from its snapshots.
class PvPFormationBase : public FormationSpawner {
public:
    void loadCharacteres();
    bool isEmptySide() const { return getSpawned().empty(); }

protected:
    explicit PvPFormationBase(IdentityType side) : FormationSpawner(side), side_(side) {}

private:
    using Entry = DB::Struct::PvP::PartyData;

    bool isPlayers() const { return side_ == IdentityType::Hero; }
    CharObject* spawn(const Entry& entry);
    void addAttributeStat(const Entry& entry);
    void addSupportStat(const Entry& entry);
    bool addFormationStat(const Entry& entry);  ///< false if it has no group

    IdentityType side_;
};

/// The player's attack party, on the left.
class PvPAllyFormation : public PvPFormationBase {
public:
    PvPAllyFormation() : PvPFormationBase(IdentityType::Hero) {}
};

/// The opponent's defence party, on the right.
class PvPEnemyFormation : public PvPFormationBase {
public:
    PvPEnemyFormation() : PvPFormationBase(IdentityType::Mob) {}
};
