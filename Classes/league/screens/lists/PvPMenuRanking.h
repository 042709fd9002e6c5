#pragma once

#include "league/screens/PvPMenuBase.h"

/// The tab with the rankings of all players and of the player's level, loaded page by page, and with the last season's reward.
class PvPMenuRanking : public PvPMenuBase {
protected:
    void createUI() override;
    void reloadUI() override;

private:
    struct Ranking {
        engine::ListView* list = nullptr;
        int pages = 0;  ///< loaded so far
        bool isLoading = false;
        bool isOutdated = false;  ///< the page being loaded was requested before the ranking was restarted
        bool hasEnded = false;
        int firstRank = 0;  ///< overall rank of the top row
    };

    void setContainerRanking();
    void loadNextPage(PvPMenu view);
    void setContainerRankingList(PvPMenu view, const std::vector<league::Record*>& rows);
    void setContainerRankingUser();
    void setContainerRankingPrev();

    std::map<PvPMenu, Ranking> rankings_;
    engine::Node* listBox_ = nullptr;
    engine::Node* ownBox_ = nullptr;
    engine::Node* prevSeason_ = nullptr;
};
