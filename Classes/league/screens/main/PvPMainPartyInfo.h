#pragma once

#include "league/screens/LeagueViews.h"

class UIAnimPanel;
namespace party {
class PowerLabel;
}

/// The versus panel in the lobby and the result: the attack party with the player's record against the opponent's defence party.
class PvPMainPartyInfo : public engine::Layout {
public:
    static constexpr engine::Size kSize{720, 360};

    bool init() override;
    void setData(const league::Record* record);  ///< may be null

    void playPvPVSAnimation(std::string_view name);                                          ///< does nothing if it is the last one played
    void onStartBattle(engine::Callback<void()> ended) { startBattle_ = std::move(ended); }  ///< at the end of "start_battle"
    void setResultContainerVisible(bool visible);                                            ///< the season and the win streak
    void showOutcome(bool won);                                                              ///< only the winners cheer

private:
    void setOwnerInfo();
    void setPartyHeroAnim(bool ofUser, bool cheers = true);

    const league::Record* record_ = nullptr;
    std::string lastAnimation_;
    engine::Callback<void()> startBattle_;

    UIAnimPanel* versus_ = nullptr;
    engine::Text* season_ = nullptr;
    engine::Text* streak_ = nullptr;
    party::PowerLabel* power_ = nullptr;
    std::vector<engine::Text*> figures_;  // rank, wins, losses, win rate
    engine::Text* opponentName_ = nullptr;
    engine::Text* opponentRank_ = nullptr;
    party::PowerLabel* opponentPower_ = nullptr;
    engine::Node* ownHeroes_ = nullptr;
    engine::Node* opponentHeroes_ = nullptr;
};
