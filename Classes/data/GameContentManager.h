#pragma once

#include "data/ContentData.h"
#include "foundation/Manager.h"

/// What the game asks of the content catalogue: what a content is, and which ones a zone releases.
/// The records belong to the catalogue and last until a restart.
class GameContentManager : public Manager<GameContentManager> {
public:
    DB::Struct::ContentData* getContentData(int contentId) const;              ///< null for an unknown id
    DB::Struct::ContentLockedData* getContentLockedData(int contentId) const;  ///< null for a content that is never locked

    void setInitializeContent(int zone);                                    ///< opens all up to the zone, without notices
    std::vector<DB::Struct::ContentData*> getContentReleaseList(int zone);  ///< releases what has become due, and names it once
    DB::Struct::ContentData* getNextContentReleaseData(int zone) const;     ///< null when nothing is to come

    /// The beginner's reward, while it is due.
    std::vector<DB::Struct::EventContent::InfoData*> getContentCompleteRewardList() const;
    void setInitializeCartoon();  ///< marks the cartoons not yet seen, once after each start or restart

    void init() { areCartoonsPending_ = true; }
    void dailyReset() { init(); }
    void reset() {}

private:
    bool areCartoonsPending_ = true;
};
