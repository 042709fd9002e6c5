#pragma once

#include "menu/MenuDelegates.h"
#include "party/editors/ContainerPartyFormation.h"

class BMPartyStatList;
class ContainerSupport;

/// The supporters' panel, which slides in over the fighters.
class BMPartyTopSup : public engine::Layout {
public:
    bool init(SlideDelegate* owner);

    ContainerSupport* getEditor() const { return editor_; }

private:
    engine::Weak<SlideDelegate> owner_;
    ContainerSupport* editor_ = nullptr;
};

/// The upper part of the party screen: the stage's fighters and supporters.
class BMPartyTop : public engine::Node, public FormationUpdateDelegate, public SlideDelegate, private ui::Parts {
public:
    static BMPartyTop* find();  ///< null unless the party screen is open

    bool init(BMContentDelegate* screen);
    void onEnter() override;
    void onExit() override;

    void udpateFormation(FormationType type, int heroId) override;
    void slide(SlideType type) override;
    void updateFormationStat();
    void reportParty();  ///< sends any changes to the server; called at the latest when this exits

    /// While disabled, changes to the battle power add up until actionBattlePower() shows them as one.
    void setEnabledActionBattlePower(bool enabled);
    void actionBattlePower();

private:
    void createFormation();
    void createSupport();
    void createSwipeArea();
    void setBattlePowerTotal();
    void setFormationSupport();
    void slideSupportUI(bool in);
    void showPartyStatUI();

    engine::Weak<BMContentDelegate> screen_;
    FormationController::Lineup reportedFighters_;  // last sent to the server
    FormationController::Lineup reportedSupporters_;
    FloatsInteger baseline_;
    bool showsPowerChanges_ = false;

    ContainerPartyFormation* fighters_ = nullptr;
    BMPartyTopSup* supporters_ = nullptr;
    BMPartyStatList* statList_ = nullptr;
};
