#pragma once

#include "league/screens/LeagueViews.h"

namespace engine {
class LoadingBar;
}

/// The strip of grades with the player's progress, and the time until the next ticket.
class PvPMainTier : public engine::Layout {
public:
    bool init() override;
    void setData(const league::Record* record);  ///< may be null

private:
    void createTierSlot();
    void setTierSlot(int grade);
    void setTierBar(int grade);
    void setTierInfo();

    const league::Record* record_ = nullptr;
    std::vector<PvPController::LevelData*> grades_;

    engine::ScrollView* strip_ = nullptr;
    std::vector<engine::Node*> slots_;
    engine::LoadingBar* bar_ = nullptr;
    engine::Node* marker_ = nullptr;
    engine::Text* levelName_ = nullptr;
    engine::Text* standing_ = nullptr;
    engine::Text* ticketTime_ = nullptr;
};
