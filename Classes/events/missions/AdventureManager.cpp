#include "events/missions/AdventureManager.h"

#include "app/Reset.h"
#include "battle/stage/StageController.h"
#include "data/DataHelper.h"
#include "data/GameContentDB.h"
#include "engine/scene/Events.h"
#include "events/missions/QuestController.h"
#include "items/data/ClaimAll.h"
#include "purchase/VIPManager.h"

using DB::Struct::ContentData;

namespace {

const ResetAtRestart reset(Reset::Managers, [] { AdventureManager::getInstance()->dailyReset(); });

}  // namespace

AdventureManager::Milestone* AdventureManager::find(int ContentData::* member, int value) const
{
    const auto found = std::ranges::find(milestones_, value, [member](const Milestone* each) { return each->contentData->*member; });
    return found == milestones_.end() ? nullptr : *found;
}

bool AdventureManager::hasPass() const { return pass_ && pass_->active; }

bool AdventureManager::isNormalRewradCollect(const Milestone* milestone) const
{
    return milestone->contentData->hasReward() && !milestone->contentData->isRewarded;
}

bool AdventureManager::isVipRewradCollect(const Milestone* milestone) const
{
    const ContentData& content = *milestone->contentData;
    return hasPass() && content.VIPRewardQuantity != 0 && !content.isVipRewarded;
}

bool AdventureManager::isCollectAdventure(AdventureType track, const Milestone* milestone, int zone) const
{
    if (milestone->contentData->Zone > zone) return false;
    return track == AdventureType::Normal ? isNormalRewradCollect(milestone) : isVipRewradCollect(milestone);
}

std::vector<AdventureManager::Collectable> AdventureManager::getCollectable() const
{
    const int zone = StageController::getInstance()->getHighZoneNum();
    std::vector<Collectable> collectable;
    for (const auto track : {AdventureType::Normal, AdventureType::Vip}) {
        for (const Milestone* milestone : milestones_) {
            const int number = milestone->contentData->ContentNo;
            if (isCollectAdventure(track, milestone, zone) && getAdventureDataByNo(number) == milestone)
                collectable.push_back({track, number});
        }
    }
    return collectable;
}

void AdventureManager::rewardAdventure(AdventureType track, int contentNo, Rewarded done)
{
    const auto claim = track == AdventureType::Normal ? &DB::GameContentDB::claimReward : &DB::GameContentDB::claimVipReward;
    (DB::table<DB::GameContentDB>().*claim)(contentNo, {{"ContentNo", contentNo}}, [done](Milestone* rewarded, const OwedRewards& paid) {
        if (!done) return;
        done(rewarded, paid);
        engine::Events::send(QuestController::kReloadEvent);
    });
}

void AdventureManager::rewardAdventureAll(Done done)
{
    std::vector<Claim> claims;
    for (const auto& [track, contentNo] : getCollectable()) {
        claims.push_back([this, track = track, contentNo = contentNo](const AnswerCallback& answered) {
            rewardAdventure(track, contentNo,
                            [answered](Milestone* rewarded, const OwedRewards& paid) { answered({rewarded ? 0 : -1, paid}); });
        });
    }
    claimAll(std::move(claims), false, std::move(done));
}
