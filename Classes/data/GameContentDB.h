#pragma once

#include "data/ContentData.h"
#include "data/Rows.h"
#include "data/UnitData.h"
#include "items/data/OwedRewards.h"

namespace DB {

/// The content catalogue: which content opens at which zone, and the tutorials, tips and rewards that belong to it.
class GameContentDB : public UnitData {
public:
    static constexpr Type kType = GameContent;
    using Claimed = engine::Callback<void(Struct::AdventureData*, const OwedRewards&)>;  ///< null if it was refused

    GameContentDB();
    void clear() override;

    Struct::ContentData* getContent(int contentId) const { return contents_.find(contentId); }
    Struct::ContentLockedData* getLock(int contentId) const { return locks_.find(contentId); }
    Struct::TutorialContentData* getTutorial(int contentId) const { return tutorials_.find(contentId); }
    Struct::TipContentData* getTip(int contentId) const { return tips_.find(contentId); }
    Struct::EventContent::InfoData* getCompletion(int tutorialId) const { return completions_.find(tutorialId); }

    std::vector<Struct::ContentData*> getLockableContents();
    std::vector<Struct::TutorialContentData*> getTutorials();  ///< sorted by content id
    std::vector<Struct::TipContentData*> getTips();            ///< sorted by content id
    std::vector<Struct::EventContent::InfoData*> getCompletions() { return completions_.all(); }

    Struct::ContentData* getNextRelease(int zone);
    std::vector<Struct::ContentData*> release(int zone);  ///< the newly released contents; the caller opens the menus
    void openUpTo(int zone);                              ///< releases and opens the menus, without notices

    void claimReward(int contentNo, const engine::ValueMap& parameters, Claimed done);
    void claimVipReward(int contentNo, const engine::ValueMap& parameters, Claimed done);

private:
    struct Track;

    void load(const TSqliteConnection& connection) override;
    void loadLocks(const TSqliteConnection& connection);
    void loadCompletions(const TSqliteConnection& connection);
    void loadGuides(const TSqliteConnection& connection);
    void buildMilestones();

    void syncTutorial(const engine::json::Value& record);
    void syncTip(const engine::json::Value& record);
    void syncCompletion(const engine::json::Value& record);
    void syncAdventure(const engine::json::Value& record);

    std::vector<Struct::ContentData*> getDueContents(int zone);
    Struct::AdventureData* findMilestone(int contentNo);
    void claim(const Track& track, int contentNo, const engine::ValueMap& parameters, Claimed done);

    Rows<Struct::ContentData, &Struct::ContentData::ContentId> contents_;
    Rows<Struct::ContentLockedData, &Struct::ContentLockedData::ContentId> locks_;
    Rows<Struct::TutorialContentData, &Struct::TutorialContentData::ContentId> tutorials_;
    Rows<Struct::TipContentData, &Struct::TipContentData::ContentId> tips_;
    Rows<Struct::EventContent::InfoData, &Struct::EventContent::InfoData::ContentTutorialId> completions_;
    Rows<Struct::EventContent::RewardData> completionRewards_;
    std::vector<Struct::AdventureData> milestones_;  ///< sorted by zone
};

}  // namespace DB
