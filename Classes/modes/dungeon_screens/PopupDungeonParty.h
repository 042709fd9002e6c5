#pragma once

#include "party/editors/DungeonFormationPanels.h"
#include "ui/popups/PopupInterface.h"

class BMHeroList;

/// The party editor that slides up over the screen of a dungeon, the tower or the world boss.
/// A mode without a party starts with the stage's.
class PopupDungeonParty : public PopupInterface, public BMHeroDelegate, public UpdateUIDelegate {
public:
    PopupDungeonParty();

    static PopupDungeonParty* find();  ///< null unless it is open
    /// Null if it is already open. The map may also have the place to select first: "HeroFormationType" and "PositionId".
    static PopupDungeonParty* open(const engine::ValueMap& place);
    static PopupDungeonParty* open(ModeType mode) { return open(engine::ValueMap{{"ModeType", int(mode)}}); }

    void setData(const engine::Payload& place) override;  ///< later calls only move the selection
    void updateHeroUI(int picked) override;
    void updateUI(UpType kind, const engine::Payload& data) override;

protected:
    void createUI() override;

private:
    void initializeDungeonParty();
    void reloadUI();

    ModeType mode_ = ModeType::None;
    FormationType type_ = FormationType::Battle;
    int place_ = 0;

    ContainerDungeonFormation* fighters_ = nullptr;
    ContainerDungeonFormation* supporters_ = nullptr;
    ContainerDungeonFormationStat* groups_ = nullptr;
    BMHeroList* list_ = nullptr;
};
