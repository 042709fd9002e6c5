#pragma once

#include "party/editors/FormationEditor.h"
#include "ui/Screen.h"

class HeroPortraitSlot;
class PartyFormationStatGroupSlot;

/// The editor of a mode's four fighters, with their equipped formation group. Its position is its centre.
class ContainerPartyFormation : public FormationEditor, private ui::Parts {
public:
    /// Sets the distance between the heroes and the place of the formation group.
    enum class Kind { DungeonScreen = 1, DungeonPopup = 2, PartyScreen = 3 };

    static ContainerPartyFormation* create(Kind kind = Kind::DungeonScreen) { return engine::make<ContainerPartyFormation>(kind); }
    ContainerPartyFormation() : FormationEditor(FormationType::Battle) {}
    bool init(Kind kind);

    FloatsInteger getTotalHeroBP() const { return totalPower_; }
    FloatsInteger getEnteringPower() const;                                     ///< the stage party's if the mode has none
    void setUpdateCallback(Done totalled) { totalled_ = std::move(totalled); }  ///< after the battle power was calculated

    void setFormationSlot(int cell, int heroId);  ///< only shows the hero there; doesn't change the formation
    void updateFormationStatSlot();
    void addFormationStatTouchCallback(Done touched) { groupTouched_ = std::move(touched); }

    void changeFormation(int heroId, Done done) override;  ///< never removes the last fighter
    std::optional<int> resolvePick(int heroId) const override;

private:
    void createFormationStatSlot();
    void reloadSlots() override;
    void showSelection(int place) override;
    void showStageParty(bool enters);
    void updateUI();
    bool isOnlyFighter(int heroId) const;

    Kind kind_ = {};
    FloatsInteger totalPower_;
    Done totalled_;
    Done groupTouched_;

    std::map<int, HeroPortraitSlot*> slots_;
    engine::Node* groupFrame_ = nullptr;
    PartyFormationStatGroupSlot* group_ = nullptr;
    engine::Text* groupLevel_ = nullptr;
    engine::Text* stageParty_ = nullptr;  // says that the stage's party enters while the mode has none
};
