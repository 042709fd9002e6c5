/*
 * Loads the contents, their locks, the guides and the completion events, links the rows by
 * pointer, and answers named operations on them. The constructor binds each name to a method.
 * load() also builds the chain of adventure milestones; the sync methods then mark what the player
 * has completed or collected, from the server's records. Reaching a zone opens the contents due by
 * it, through release() or openUpTo(). Claims go to the server, and its answer reaches the caller
 * through a callback.
 */
#include "data/GameContentDB.h"

#include "events/missions/AdventureManager.h"
#include "menu/UIMenuStateController.h"
#include "net/V2SM.h"
#include "tutorial/TutorialManager.h"

namespace DB {

using namespace Struct;
using EventContent::InfoData;
using EventContent::RewardData;
namespace json = engine::json;

namespace {

// Columns are matched by name, so their order here is free, but a name that the table lacks is
// only logged and reads as 0 or an empty text. The reward flags and lockedData aren't columns:
// syncAdventure() and loadLocks() set them.
constexpr Column<ContentData> kContentColumns[] = {
    {"Id", &ContentData::Id},
    {"ContentNo", &ContentData::ContentNo},
    {"ContentId", &ContentData::ContentId},
    {"Zone", &ContentData::Zone},
    {"RewardType", &ContentData::RewardType},
    {"ContentName", &ContentData::ContentName},
    {"Icon", &ContentData::Icon},
    {"SpineMotion", &ContentData::SpineMotion},
    {"DetailsText", &ContentData::DetailsText},
    {"DetailsTextInfo", &ContentData::DetailsTextInfo},
    {"Description", &ContentData::Description},
    {"BGMRes", &ContentData::BGMRes},
    {"ItemCategory", &ContentData::ItemCategory},
    {"RewardItemId", &ContentData::RewardItemId},
    {"Quantity", &ContentData::Quantity},
    {"VIPRewardId", &ContentData::VIPRewardId},
    {"VIPItemCategory", &ContentData::VIPItemCategory},
    {"VIPRewardItemId", &ContentData::VIPRewardItemId},
    {"VIPRewardQuantity", &ContentData::VIPRewardQuantity},
};

// The names must be spelled as in the database: if InitalizeLocked didn't match a column, every
// lock would read as 0 and so count as released.
constexpr Column<ContentLockedData> kLockColumns[] = {
    {"Id", &ContentLockedData::Id},
    {"ContentId", &ContentLockedData::ContentId},
    {"InitalizeLocked", &ContentLockedData::InitalizeLocked},
    {"AutoRelease", &ContentLockedData::AutoRelease},
    {"DetailsText", &ContentLockedData::DetailsText},
};

// A template because a Column is typed by its row: the inherited members convert to members of
// TutorialContentData or TipContentData, so one list serves both.
template <class Guide>
constexpr Column<Guide> kGuideColumns[] = {
    {"Id", &Guide::Id},
    {"ContentId", &Guide::ContentId},
    {"RewardItemId", &Guide::RewardItemId},
    {"Quantity", &Guide::Quantity},
    {"AnimRes", &Guide::AnimRes},
    {"TextRes", &Guide::TextRes},
    {"BGMRes", &Guide::BGMRes},
    {"DetailsText", &Guide::DetailsText},
    {"Description", &Guide::Description},
};

constexpr Column<InfoData> kCompletionColumns[] = {
    {"Id", &InfoData::Id},
    {"ContentTutorialId", &InfoData::ContentTutorialId},
    {"Zone", &InfoData::Zone},
    {"ContentName", &InfoData::ContentName},
    {"TitleImage", &InfoData::TitleImage},
    {"BGImage", &InfoData::BGImage},
    {"SpineRes", &InfoData::SpineRes},
    {"DetailsText", &InfoData::DetailsText},
};

constexpr Column<RewardData> kRewardColumns[] = {
    {"Id", &RewardData::Id},
    {"ContentCompleteId", &RewardData::ContentCompleteId},
    {"ItemId", &RewardData::ItemId},
    {"ItemCategory", &RewardData::ItemCategory},
    {"Quantity", &RewardData::Quantity},
    {"DetailsText", &RewardData::DetailsText},
};

// Ignores a record for an unknown row and one that isn't an object. It sets the flag and never
// clears it, so a repeated record changes nothing.
template <class Row>
void markComplete(Row* row, const json::Value& record)
{
    if (row && record.IsObject()) row->isComplete = true;
}

}  // namespace

/// One of the two rows of rewards of the adventure pass.
struct GameContentDB::Track {
    GameServer::V2Type request;
    bool ContentData::* isCollected;
};

GameContentDB::GameContentDB()
{
    add<Op::GetData>("GetGameContentData", &GameContentDB::getContent, "Id");
    add<Op::GetData>("GetGameContentLockedData", &GameContentDB::getLock, "Id");
    add<Op::GetData>("GetNextContentReleaseData", &GameContentDB::getNextRelease, "Zone");
    add<Op::GetData>("GetTutorialContentData", &GameContentDB::getTutorial, "Id");
    add<Op::GetData>("GetTipContentData", &GameContentDB::getTip, "Id");
    add<Op::GetData>("GetCompleteContentData", &GameContentDB::getCompletion, "ContentTutorialId");

    // CheckContentRelease changes state although it is a list query: it opens the locks that it
    // reports, so asking again with the same zone gives an empty list.
    add<Op::GetList>("CheckContentRelease", &GameContentDB::release, "Zone");
    add<Op::GetList>("GetGameContentList", &GameContentDB::getLockableContents);
    add<Op::GetList>("GetTutorialContentList", &GameContentDB::getTutorials);
    add<Op::GetList>("DB::Query::GameContent::GetTipList", &GameContentDB::getTips);
    add<Op::GetList>("GetCompleteContentList", &GameContentDB::getCompletions);

    add<Op::SetData>("InitializeContent", &GameContentDB::openUpTo, "Zone");
    add<Op::CallbackData>("DoUserAdventureReward", &GameContentDB::claimReward, "ContentNo");
    add<Op::CallbackData>("DoUserAdventureRewardVIP", &GameContentDB::claimVipReward, "ContentNo");

    add<Op::Sync>("SyncUserTutorial", &GameContentDB::syncTutorial);
    add<Op::Sync>("SyncUserTip", &GameContentDB::syncTip);
    add<Op::Sync>("SyncUserComplete", &GameContentDB::syncCompletion);
    add<Op::Sync>("SyncUserAdventure", &GameContentDB::syncAdventure);
    addSyncEach("SyncUserTutorialList", &GameContentDB::syncTutorial);
    addSyncEach("SyncUserTipList", &GameContentDB::syncTip);
    addSyncEach("SyncUserCompleteList", &GameContentDB::syncCompletion);
    addSyncEach("SyncUserAdventureList", &GameContentDB::syncAdventure);
}

void GameContentDB::clear()
{
    // Rows that hold pointers go before the rows they point to: milestones before contents,
    // contents before locks, events before their rewards.
    milestones_.clear();
    contents_.clear();
    locks_.clear();
    tutorials_.clear();
    tips_.clear();
    completions_.clear();
    completionRewards_.clear();
}

void GameContentDB::load(const TSqliteConnection& connection)
{
    contents_.load(connection, "SELECT * FROM tb_game_content", kContentColumns);
    loadLocks(connection);
    loadCompletions(connection);
    loadGuides(connection);
    buildMilestones();
}

void GameContentDB::loadLocks(const TSqliteConnection& connection)
{
    readRows<ContentLockedData>(connection, "SELECT * FROM tb_game_content_initalize", kLockColumns, [this](ContentLockedData&& lock) {
        UIMenuStateController::getInstance()->setMenuState(lock.ContentId, lock.InitalizeLocked != 0);
        locks_.add(std::move(lock));
    });
    // Linked only after the last lock is added, so that no pointer is taken while the container
    // still grows. A content without a lock row isn't lockable, and release() and openUpTo() pass
    // it over.
    for (ContentData& content : contents_) content.lockedData = locks_.find(content.ContentId);
}

void GameContentDB::loadCompletions(const TSqliteConnection& connection)
{
    completionRewards_.load(connection, "SELECT * FROM tb_game_content_complete_reward", kRewardColumns);
    completions_.load(connection, "SELECT * FROM tb_game_content_complete", kCompletionColumns);
    for (RewardData& reward : completionRewards_) {
        if (InfoData* event = completions_.find(reward.ContentCompleteId)) event->rewardList.push_back(&reward);
    }
}

void GameContentDB::loadGuides(const TSqliteConnection& connection)
{
    tutorials_.load(connection, "SELECT * FROM tb_game_content_tutorial", kGuideColumns<TutorialContentData>);
    for (TutorialContentData& tutorial : tutorials_) TutorialManager::getInstance()->addData(&tutorial);
    tips_.load(connection, "SELECT * FROM tb_game_content_tip", kGuideColumns<TipContentData>);
}

void GameContentDB::buildMilestones()
{
    const auto hasZone = [](const ContentData& content) { return content.Zone != 0; };
    for (ContentData* content : sortedBy(contents_.where(hasZone), &ContentData::Zone)) {
        // The entry added before gets this content as its successor: zones 30, 10 and 20 become
        // the chain 10, 20, 30, and the last one keeps null.
        if (!milestones_.empty()) milestones_.back().nextContentData = content;
        milestones_.push_back({content});
    }

    std::vector<AdventureData*> list;
    // The addresses are taken in a second pass, because adding to milestones_ could move its
    // entries.
    for (AdventureData& milestone : milestones_) list.push_back(&milestone);
    AdventureManager::getInstance()->addAdventureList(list);
}

std::vector<ContentData*> GameContentDB::getLockableContents() { return contents_.where(&ContentData::lockedData); }
std::vector<TutorialContentData*> GameContentDB::getTutorials() { return sortedBy(tutorials_.all(), &TutorialContentData::ContentId); }
std::vector<TipContentData*> GameContentDB::getTips() { return sortedBy(tips_.all(), &TipContentData::ContentId); }

ContentData* GameContentDB::getNextRelease(int zone)
{
    ContentData* next = nullptr;
    for (ContentData* content : getLockableContents()) {
        // Keeps the lowest zone above the given one: with zones 12, 5 and 8 and a given zone of 5,
        // 12 is taken first, then 8 replaces it. Of two contents with the same zone, the first is
        // kept.
        if (content->Zone > zone && (!next || content->Zone < next->Zone)) next = content;
    }
    return next;
}

std::vector<ContentData*> GameContentDB::getDueContents(int zone)
{
    // A missing zone reads as a number larger than all real zones, and would release the whole game.
    if (zone == VMHelper::ABSENT) return {};
    // The given zone counts as reached, and a lockable content with zone 0 is due at any zone from
    // 0 up.
    return contents_.where([zone](const ContentData& content) { return content.lockedData && content.Zone <= zone; });
}

std::vector<ContentData*> GameContentDB::release(int zone)
{
    std::vector<ContentData*> released;
    for (ContentData* content : getDueContents(zone)) {
        // The exchange opens the lock and tells whether it was closed before, so only newly opened
        // contents are listed. With contents locked at zones 5 and 10, release(10) returns both,
        // and a second release(10) returns none.
        if (std::exchange(content->lockedData->InitalizeLocked, 0) != 0) released.push_back(content);
    }
    return released;
}

// Opens everything due without reporting it and, unlike release(), also updates the menu states.
// What it has opened, release() no longer lists afterwards.
void GameContentDB::openUpTo(int zone)
{
    for (ContentData* content : getDueContents(zone)) {
        content->lockedData->InitalizeLocked = 0;
        UIMenuStateController::getInstance()->setMenuState(content->ContentId, false);
    }
}

void GameContentDB::syncTutorial(const json::Value& record)
{
    // The record's ContentTutorialId is matched with the Id of the tutorial, not with its
    // ContentId.
    markComplete(tutorials_.findBy(&TutorialContentData::Id, json::getInt(record, "ContentTutorialId")), record);
}

void GameContentDB::syncTip(const json::Value& record)
{
    markComplete(tips_.findBy(&TipContentData::Id, json::getInt(record, "ContentTipId")), record);
}

void GameContentDB::syncCompletion(const json::Value& record)
{
    markComplete(completions_.find(json::getInt(record, "ContentTutorialId")), record);
}

void GameContentDB::syncAdventure(const json::Value& record)
{
    const int contentNo = json::getInt(record, "ContentNo");
    const bool isRewarded = json::getInt(record, "ContentId") != 0;
    const bool isVipRewarded = json::getInt(record, "VipRewardedId") != 0;
    // A record with neither mark leaves the flags as they are. Otherwise both are overwritten:
    // ContentId 7 with VipRewardedId 0 sets isRewarded and clears isVipRewarded.
    if (!isRewarded && !isVipRewarded) return;

    for (const AdventureData& milestone : milestones_) {
        if (milestone.contentData->ContentNo != contentNo) continue;
        milestone.contentData->isRewarded = isRewarded;
        milestone.contentData->isVipRewarded = isVipRewarded;
    }
}

AdventureData* GameContentDB::findMilestone(int contentNo)
{
    const auto found = std::ranges::find(milestones_, contentNo, [](const AdventureData& entry) { return entry.contentData->ContentNo; });
    return found == milestones_.end() ? nullptr : &*found;
}

void GameContentDB::claimReward(int contentNo, const engine::ValueMap& parameters, Claimed done)
{
    claim({GameServer::V2Type::AdventurePathReward, &ContentData::isRewarded}, contentNo, parameters, std::move(done));
}

void GameContentDB::claimVipReward(int contentNo, const engine::ValueMap& parameters, Claimed done)
{
    claim({GameServer::V2Type::AdventurePathRewardVIP, &ContentData::isVipRewarded}, contentNo, parameters, std::move(done));
}

void GameContentDB::claim(const Track& track, int contentNo, const engine::ValueMap& parameters, Claimed done)
{
    const AdventureData* milestone = findMilestone(contentNo);
    // An unknown number or a reward already taken ends here with null, and nothing is sent.
    if (!milestone || milestone->contentData->*track.isCollected) return done(nullptr, {});

    // The answer sets the flag. A restart may free the milestone meanwhile, so it is looked up again.
    V2SM::getInstance()->send(track.request, parameters, [this, contentNo, done](const ServerAnswer& answer) {
        // A result other than 0 gives null. track isn't captured, because it refers to a temporary
        // of claimReward() or claimVipReward() that may be gone when the answer comes.
        done(answer == 0 ? findMilestone(contentNo) : nullptr, answer.rewards);
    });
}

}  // namespace DB
