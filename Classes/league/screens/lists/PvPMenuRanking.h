#pragma once

#include "league/screens/PvPMenuBase.h"

/// The tab of the rankings, of all and of the player's level, page by page; and of the last season with its reward.
class PvPMenuRanking : public PvPMenuBase {
protected:
    void createUI() override;
    void reloadUI() override;

private:
    struct Ranking {
        engine::ListView* list = nullptr;
        int pages = 0;  ///< that have come
        bool isLoading = false;
        bool isOutdated = false;  ///< the page on its way was asked for before all began anew
        bool hasEnded = false;
        int firstRank = 0;  ///< among all, of its top row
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
