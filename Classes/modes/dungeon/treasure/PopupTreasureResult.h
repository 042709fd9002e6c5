#pragma once

#include "modes/dungeon/ModeData.h"
#include "ui/popups/PopupInterface.h"

class ContainerTreasureResult;

/// The end of a treasure run: the player's level in that game, and kills and reward counting up. Its button hands the reward over.
class PopupTreasureResult : public PopupInterface {
public:
    struct Run {
        int kills = 0;
        int maxKills = 0;
        bool clear = false;
        int level = 0, exp = 0, maxExp = 0;  ///< as they were before it
    };

    /// For the chosen level and ModeDataManager's rewards, under "PopupDungeonLevelup" when the level has risen.
    /// `closed` comes when the player has closed it.
    static void open(const Run& run, Done closed);

    PopupTreasureResult();
    void closeBack(bool close) override;
    void onExit() override;

protected:
    void createUI() override;
    void setData(const engine::Payload& run) override;

private:
    void setTreasureIcon(const DB::Struct::Renew::TreasureModeData& level, const Run& run);
    void reward();

    ContainerTreasureResult* resultBox_ = nullptr;
    CustomButton* receiveButton_ = nullptr;
    engine::ValueList rewards_;  // until they are handed over
    bool showsGoldBuff_ = false;
    Done closed_;
};
