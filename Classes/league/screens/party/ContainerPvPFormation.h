#pragma once

#include "league/screens/LeagueViews.h"

class HeroPortraitSlot;

/// Base of the editors for the two halves of a league party. They keep no copy, but change the controller's party.
class ContainerPvPFormation : public engine::Node {
public:
    void onSelect(engine::Callback<void()> selected) { selected_ = std::move(selected); }

    void setData(PartyType party);
    void changeFormation(int place, int heroId);  ///< removes the hero from any other place in this half; 0 empties the place
    void takeOff(int heroId);
    void selectedFormation(bool on);  ///< false also forgets the selected place

    FormationType getKind() const { return kind_; }
    int getPositionID() const { return place_ != 0 ? place_ : placesOf(kind_).front(); }
    int getHeroID() const { return getLineup().at(getPositionID()); }
    PvPController::Lineup getLineup() const { return league::controller().getFormationList(kind_, party_); }

protected:
    explicit ContainerPvPFormation(FormationType kind) : kind_(kind) {}

    virtual void showPlace(int place, int heroId, bool isSelected) = 0;
    void touchPlace(int place);

private:
    void empty(int heroId);
    void reloadUI();

    FormationType kind_;
    PartyType party_ = PartyType::Attack;
    int place_ = 0;
    engine::Callback<void()> selected_;
};

/// The four fighters, on a diamond.
class ContainerPvPPartyFormation : public ContainerPvPFormation {
public:
    ContainerPvPPartyFormation() : ContainerPvPFormation(FormationType::Battle) {}
    bool init() override;

private:
    void showPlace(int place, int heroId, bool isSelected) override;

    std::map<int, HeroPortraitSlot*> slots_;
};

/// The four supporters, in a row.
class ContainerPvPPartySupport : public ContainerPvPFormation {
public:
    ContainerPvPPartySupport() : ContainerPvPFormation(FormationType::Support) {}
    bool init() override;

private:
    void showPlace(int slot, int heroId, bool isSelected) override;

    std::map<int, engine::Node*> slots_;
};
