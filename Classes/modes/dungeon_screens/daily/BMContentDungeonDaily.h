#pragma once

#include "modes/dungeon/ModeData.h"
#include "modes/dungeon_screens/DungeonScreen.h"

class BMDungeonSlot;
class ContainerPartyFormation;
class RankStrip;

/// One daily dungeon: its ranks, its rewards in stones, its own party and the day's tickets.
/// Its data is a map with "DungeonId"; without one it shows the last chosen dungeon.
class BMContentDungeonDaily : public DungeonScreen, public SelectDelegate {
public:
    void reloadContentUI() override { setUI(); }
    void setSelectedUI(const engine::Payload& level) override;

protected:
    void loadData() override;
    void createContentUI() override;

private:
    using Level = DB::Struct::Renew::DailyModeData;

    void createRewardBox();
    void createFormation();
    void setTimer();

    void choose(const Level* level);
    void chooseRank(int rank);

    void setUI();
    void setDailyRank();
    void setRewardBox();
    void setButton();
    void enterDaily();

    const Level* level_ = nullptr;  ///< null if the dungeon has none

    BMDungeonSlot* card_ = nullptr;
    engine::Text* zone_ = nullptr;
    RankStrip* ranks_ = nullptr;
    std::vector<CustomUI*> stones_;
    ContainerPartyFormation* party_ = nullptr;
    CustomButton* enter_ = nullptr;
};
