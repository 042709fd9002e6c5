#include "events/missions/AdventureManager.h"

#include "app/Reset.h"
#include "battle/stage/StageController.h"
#include "data/DataHelper.h"
#include "data/GameContentDB.h"
#include "engine/scene/Events.h"
#include "events/missions/QuestController.h"
#include "purchase/VIPManager.h"
#include "ui/Request.h"
#include "ui/popups/PopupCreator.h"

using DB::Struct::ContentData;

namespace {

const ResetAtRestart reset(Reset::Managers, [] { AdventureManager::getInstance()->dailyReset(); });

}  // namespace

AdventureManager::Milestone* AdventureManager::find(int ContentData::*member, int value) const
{
    const auto found = std::ranges::find(milestones_, value, [member](const Milestone* each) { return each->contentData->*member; });
    return found == milestones_.end() ? nullptr : *found;
}

bool AdventureManager::hasPass() const { return pass_ && pass_->active; }

bool AdventureManager::isNormalRewradCollect(const Milestone* milestone) const
{
    const ContentData& content = *milestone->contentData;
    return content.Quantity != 0 && content.RewardType != 0 && !content.isRewarded;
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

std::vector<AdventureManager::Claim> AdventureManager::getCollectable() const
{
    const int zone = StageController::getInstance()->getHighZoneNum();
    std::vector<Claim> claims;
    for (const auto track : {AdventureType::Normal, AdventureType::Vip}) {
        for (const Milestone* milestone : milestones_) {
            const int number = milestone->contentData->ContentNo;
            if (isCollectAdventure(track, milestone, zone) && getAdventureDataByNo(number) == milestone) claims.push_back({track, number});
        }
    }
    return claims;
}

void AdventureManager::rewardAdventure(AdventureType track, int contentNo, Rewarded done)
{
    const auto claim = track == AdventureType::Normal ? &DB::GameContentDB::claimReward : &DB::GameContentDB::claimVipReward;
    (DB::table<DB::GameContentDB>().*claim)(contentNo, {{"ContentNo", contentNo}}, [done](Milestone* paid) {
        if (!done) return;
        done(paid);
        engine::Events::send(QuestController::kReloadEvent);
    });
}

void AdventureManager::rewardAdventureAll(Done done)
{
    const auto claims = getCollectable();
    if (claims.empty() || collectingAll_) return done(-1);

    collectingAll_ = true;
    const auto ended = [this, done](int code) {
        endRun();
        done(code);
    };
    rewardEach(claims, ui::orElse(ui::waitFor(nullptr, ended), [this] { endRun(); }));
}

void AdventureManager::rewardEach(std::vector<Claim> claims, Done done)
{
    if (claims.empty()) return done(0);
    const auto goOn = [this, rest = std::vector(claims.begin() + 1, claims.end()), done](Milestone* paid) {
        paid ? rewardEach(rest, done) : done(-1);
    };
    rewardAdventure(claims.front().track, claims.front().contentNo, goOn);
}

// What was paid before a refusal is the player's too.
void AdventureManager::endRun()
{
    collectingAll_ = false;
    collectAdventureReward();
}

void AdventureManager::collectAdventureReward()
{
    if (!rewards_.empty()) PopupCreator::createRewardPopup(std::exchange(rewards_, {}).toMaps());
}
