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

/// The tab on which the attack and the defence party are set up. A party goes to the server when the player turns away from it.
class PvPMenuParty : public PvPMenuBase, public BMHeroDelegate, public UpdateUIDelegate {
public:
    void saveFormationData(engine::Callback<void()> done);  ///< unless the server has it; goes on also after a refusal

    void updateHeroUI(int heroId) override;                                            ///< picked for the selected place
    void updateUI(UpType, const engine::Payload&) override { updateFormationStat(); }  ///< another formation group is equipped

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
