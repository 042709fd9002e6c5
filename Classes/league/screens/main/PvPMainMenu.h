#pragma once

#include "league/screens/LeagueViews.h"

class PvPMainPartyInfo;
class PvPMainTier;

/// The lobby's main tab. Its button always does the next step: join, find an opponent, fight, or buy an entry.
class PvPMainMenu : public engine::Layout {
public:
    bool init(UpdateUIDelegate* lobby);
    void setData(const league::Record* record);  ///< null if the player hasn't joined
    bool isStarting() const { return starting_; }

private:
    enum class Step { Join, Match, Fight, Buy };

    void createButton();
    void createStartOverlay();
    Step nextStep() const;
    void setButton();
    void showCost(std::string_view icon, const std::string& line);

    void act();
    void readyTouchEvent();
    void setStarting(bool starting);
    void playBattleLeague();
    void tellLobby(const league::Record* record);

    engine::Weak<UpdateUIDelegate> lobby_;
    const league::Record* record_ = nullptr;
    bool starting_ = false;

    PvPMainPartyInfo* partyInfo_ = nullptr;
    PvPMainTier* tier_ = nullptr;
    engine::Text* seasonTime_ = nullptr;
    CustomButton* action_ = nullptr;
    CustomButton* cost_ = nullptr;
    engine::Text* entriesLeft_ = nullptr;
    engine::Node* overlay_ = nullptr;
    engine::Text* streak_ = nullptr;
};
