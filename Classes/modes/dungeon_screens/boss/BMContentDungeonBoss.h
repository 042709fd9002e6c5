#pragma once

#include "modes/dungeon/ModeData.h"
#include "modes/dungeon_screens/DungeonScreen.h"

class BMDungeonSlot;
class CharElementType;
class RankStrip;
class UIAnimPanel;

/// The boss and the relic dungeon: a card for each boss, its ranks, its drops, and buttons for fighting it.
/// Its data is a map with "ModeType"; without one, the open menu decides.
class BMContentDungeonBoss : public DungeonScreen, public SelectDelegate {
public:
    void reloadContentUI() override { setUI(); }
    void setSelectedUI(const engine::Payload& group) override;

protected:
    void loadData() override;
    void createContentUI() override;

private:
    using Level = DB::Struct::Renew::BossModeData;

    void createBossSlot();
    void createPanels();
    void createButton();

    void chooseGroup(int group);  ///< with the last rank entered there
    void chooseRank(int rank);
    int getOpenRank() const;

    void setUI();
    void setBossInfo();
    void setBossRank();
    void setButton();

    void enterDungeon(int count);
    void clearNow();
    void instanceDungeon();
    void rememberChoice() const;

    bool isBossDungeon() const { return mode_ == ModeType::BossDungeon; }
    int getDungeonType() const { return isBossDungeon() ? Level::Boss : Level::Relic; }

    ModeType mode_ = ModeType::None;
    const Level* level_ = nullptr;  ///< null if the dungeon has none

    engine::ScrollView* cardRow_ = nullptr;
    std::vector<BMDungeonSlot*> cards_;  ///< tagged with their groups
    RankStrip* ranks_ = nullptr;
    UIAnimPanel* boss_ = nullptr;
    CharElementType* element_ = nullptr;
    engine::Text* zone_ = nullptr;
    engine::Node* drops_ = nullptr;
    CustomButton* instant_ = nullptr;
    CustomButton* enter_ = nullptr;
    engine::Text* instantNotice_ = nullptr;
};
