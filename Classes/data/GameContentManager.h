#pragma once

#include "data/ContentData.h"
#include "foundation/Manager.h"

/// Everything that the game asks the content catalogue: what a content is, and which ones a zone releases.
/// The records belong to the catalogue and are valid until a restart.
class GameContentManager : public Manager<GameContentManager> {
public:
    DB::Struct::ContentData* getContentData(int contentId) const;              ///< null for an unknown id
    DB::Struct::ContentLockedData* getContentLockedData(int contentId) const;  ///< null for a content that is never locked

    void setInitializeContent(int zone);                                    ///< opens everything up to this zone, without notices
    std::vector<DB::Struct::ContentData*> getContentReleaseList(int zone);  ///< releases the contents that are due, and returns them
    DB::Struct::ContentData* getNextContentReleaseData(int zone) const;     ///< null if there is none

    /// The beginner's reward, while it can be claimed.
    std::vector<DB::Struct::EventContent::InfoData*> getContentCompleteRewardList() const;
    void setInitializeCartoon();  ///< marks unseen cartoons, once after each start or restart

    void init() { areCartoonsPending_ = true; }
    void dailyReset() { init(); }
    void reset() {}

private:
    bool areCartoonsPending_ = true;
};
