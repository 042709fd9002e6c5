#pragma once

#include "items/data/OwedRewards.h"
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
        OwedRewards paid = {};
    };

    /// For the chosen level, under "PopupDungeonLevelup" when that has risen.
    /// `closed` comes when the player has closed it.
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
