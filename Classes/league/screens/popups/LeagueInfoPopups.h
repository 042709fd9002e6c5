#pragma once

#include "league/screens/LeagueViews.h"
#include "ui/popups/PopupInterface.h"

/// Announces the player's new level. Its data is the league record.
class PopupBattleLeagueUpgrade : public PopupInterface {
public:
    PopupBattleLeagueUpgrade() : PopupInterface({.dimming = 0.9f}) {}
    void onExit() override;

protected:
    void createUI() override;
    void setData(const engine::Payload& record) override;

private:
    static void addAdvantages(engine::Node* area, const DB::Struct::PvP::LevelData& level);
};

/// The rewards of fights and seasons for the levels of one grade. Its data is a level of that grade.
class PopupBattleLeagueRewardInfo : public PopupInterface {
public:
    PopupBattleLeagueRewardInfo() : PopupInterface({.dimming = 0.85f}) {}

protected:
    void createUI() override {}
    void setData(const engine::Payload& level) override;
};

/// The additional rewards for the first places of the top grade.
class PopupBattleLeagueTopRankReward : public PopupInterface {
public:
    PopupBattleLeagueTopRankReward() : PopupInterface({.box = {420, 740}}) {}

protected:
    void createUI() override;
};
