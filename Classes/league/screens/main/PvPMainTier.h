#pragma once

#include "league/screens/LeagueViews.h"

namespace engine {
class LoadingBar;
}

/// The strip of grades with the player's way along them, and the clock that brings a ticket every hour.
class PvPMainTier : public engine::Layout {
public:
    bool init(engine::Callback<void()> ticketCame);
    void setData(const league::Record* record);  ///< may be null

private:
    void createTierSlot();
    void setTierSlot(int grade);
    void setTierBar(int grade);
    void setTierInfo();
    void updateTicketTime();

    const league::Record* record_ = nullptr;
    engine::Callback<void()> ticketCame_;
    std::vector<PvPController::LevelData*> grades_;

    engine::ScrollView* strip_ = nullptr;
    std::vector<engine::Node*> slots_;
    engine::LoadingBar* bar_ = nullptr;
    engine::Node* marker_ = nullptr;
    engine::Text* levelName_ = nullptr;
    engine::Text* standing_ = nullptr;
    engine::Text* ticketTime_ = nullptr;
};
