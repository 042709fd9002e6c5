#pragma once

#include "hero/screens/roster/BMHeroDelegate.h"
#include "league/screens/PvPMenuBase.h"

class ContainerDungeonFormationStat;
class ContainerPvPFormation;
class PartyFormationStatGroupSlot;
class PvPMenuHeroList;
namespace party {
class PowerLabel;
}

/// The tab for setting up the attack and the defence party. A party is sent to the server when the player leaves it.
class PvPMenuParty : public PvPMenuBase, public BMHeroDelegate, public UpdateUIDelegate {
public:
    void saveFormationData(engine::Callback<void()> done);  ///< unless the server has it; calls back even after a refusal

    void updateHeroUI(int heroId) override;                                            ///< the hero was picked for the selected place
    void updateUI(UpType, const engine::Payload&) override { updateFormationStat(); }  ///< another formation group was equipped

protected:
    void createUI() override;
    void reloadUI() override;

private:
    void createPartyTypeButton(engine::Node* area, PartyType party);
    void selectEditor(ContainerPvPFormation* editor);
    void updateFormationStat();
    void updatePower();

    PartyType party_ = PartyType::Attack;
    ContainerPvPFormation* board_ = nullptr;
    ContainerPvPFormation* supporters_ = nullptr;
    ContainerPvPFormation* editor_ = nullptr;  // the one with the selected place
    std::map<PartyType, CustomButton*> partyButtons_;
    ContainerDungeonFormationStat* groups_ = nullptr;
    PartyFormationStatGroupSlot* equippedGroup_ = nullptr;
    party::PowerLabel* power_ = nullptr;
    PvPMenuHeroList* heroes_ = nullptr;
};
