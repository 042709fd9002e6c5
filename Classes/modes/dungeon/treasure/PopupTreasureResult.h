#pragma once

#include "items/data/OwedRewards.h"
#include "modes/dungeon/ModeData.h"
#include "ui/popups/PopupInterface.h"

class ContainerTreasureResult;

/// The end of a treasure run: the player's level in that game, and the kills and the reward counting up. Its button pays out the reward.
class PopupTreasureResult : public PopupInterface {
public:
    struct Run {
        int kills = 0;
        int maxKills = 0;
        bool clear = false;
        int level = 0, exp = 0, maxExp = 0;  ///< before the run
        OwedRewards paid = {};
    };

    /// Opens it for the chosen level, below "PopupDungeonLevelup" if the player's level has risen.
    /// `closed` is called when the player has closed it.
    static void open(const Run& run, Done closed);

    PopupTreasureResult();
    void closeBack(bool close) override;
    void onExit() override;

protected:
    void createUI() override;
    void setData(const engine::Payload& run) override;

private:
    void addBanner(std::string_view title);
    void setTreasureIcon(const DB::Struct::Renew::TreasureModeData& level, const Run& run);
    void reward();

    ContainerTreasureResult* resultBox_ = nullptr;
    CustomButton* receiveButton_ = nullptr;
    OwedRewards paid_;
    bool showsGoldBuff_ = false;
    Done closed_;
};
