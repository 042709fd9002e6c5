#pragma once

#include "engine/ui/Layout.h"
#include "party/editors/ContainerPartyFormation.h"
#include "party/groups/FormationStatSlots.h"
#include "ui/UpdateUIDelegate.h"

// The panels with which dungeons, tower, world boss and league show and edit their parties.

/// One half of a party in the dungeon party popup, framed as a tab. Its position is its centre.
class ContainerDungeonFormation : public engine::Node {
public:
    static ContainerDungeonFormation* create(FormationType type) { return engine::make<ContainerDungeonFormation>(type); }
    bool init(FormationType type);

    void setData(ModeType mode, FormationType selectedType, int selectedPlace);
    FormationEditor* getEditor() const { return editor_; }
    void updateFormationStat();

private:
    void createContainerFormation();

    FormationType type_ = {};
    engine::Sprite* background_ = nullptr;
    engine::Sprite* tabIcon_ = nullptr;
    FormationEditor* editor_ = nullptr;
    ContainerPartyFormation* fighters_ = nullptr;
};

/// All formation groups in a strip; a tap equips one for the mode and sends the owner UpType::Select.
class ContainerDungeonFormationStat : public engine::Layout, public UIPartyFormationStatInterface {
public:
    /// The party index is the league's: 1 attack, 2 defence.
    static ContainerDungeonFormationStat* create(ModeType mode, int partyIndex, UpdateUIDelegate* owner);
    bool init() override;

    void setParty(ModeType mode, int partyIndex);
    void setData(const Group* equipped) override;  ///< null hides it

private:
    void equip(int groupId);

    ModeType mode_ = ModeType::Stage;
    int partyIndex_ = 0;
    engine::Weak<UpdateUIDelegate> owner_;
    engine::ScrollView* strip_ = nullptr;
    std::vector<PartyFormationStatGroupSlot*> slots_;
};

/// The bar of the tower and the world boss: the mode's fighters, their battle power, and a button for the party popup.
class UIDungeonFormation : public engine::Layout {
public:
    static UIDungeonFormation* create(ModeType mode, engine::Size size) { return engine::make<UIDungeonFormation>(mode, size); }
    bool init(ModeType mode, engine::Size size);
    void onEnter() override;

    void setUpdateCallback(engine::Callback<void()> changed) { changed_ = std::move(changed); }
    void reloadUI();
    FloatsInteger getFormationCombat() const { return fighters_->getTotalHeroBP(); }
    void showMiniPartyPopup();

private:
    ModeType mode_ = {};
    engine::Callback<void()> changed_;
    ContainerPartyFormation* fighters_ = nullptr;
};
