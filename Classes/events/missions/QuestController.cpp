/*
 * Keeps a progress entry for each daily quest beside the database record, so that actions count at
 * once without waiting for the server. Reported counts are added to the entry, and each reload
 * from the record replaces the entry and drops the local part. Lists are built from the stored
 * pointers on demand, sorted and filtered by the zone reached. Collecting sends a request, then
 * looks the quest up again by id when the answer arrives. The pointers belong to QuestDB, which
 * resets this controller before it releases its rows.
 */
#include "events/missions/QuestController.h"

#include "app/EventLogManager.h"
#include "app/Renewal.h"
#include "battle/stage/StageController.h"
#include "data/DataHelper.h"
#include "data/Rows.h"
#include "events/missions/QuestDB.h"
#include "items/data/ClaimAll.h"
#include "menu/UIMenuNoticeController.h"
#include "net/V2ErlHttp.h"
#include "net/V2SM.h"
#include "ui/Request.h"
#include "ui/popups/PopupCreator.h"

using Quest = QuestController::Quest;

namespace {

constexpr int kQuestState[] = {10054, 10055, 10056};  // goal counts, achievement levels, daily rewards

const RenewAt beginDay(Turn::Day, [] { DB::table<DB::QuestDB>().beginDay(); });
const RenewAt counts(Turn::Day, {10054, 10055, 10056, 10077});

bool isOpen(const Quest* quest) { return quest->ReqZone <= StageController::getInstance()->getHighZoneNum(); }

template <class Member, class T>
Quest* findBy(const QuestController::Quests& quests, Member member, T value)
{
    const auto found = std::ranges::find(quests, value, member);
    return found == quests.end() ? nullptr : *found;
}

}  // namespace

// --- Counting

void QuestController::init(ContentType type, Quest* quest)
{
    if (type == ContentType::Daily) reloadDailyData(quest);
    // Achievements are stored by goal, so a later one with the same goal replaces the earlier one.
    // Those with the goal OtherQuests are left out, as they are for daily quests.
    if (type == ContentType::Achievement && quest->goal() != GoalType::OtherQuests) achievements_[quest->goal()] = quest;
}

void QuestController::initializeQuest(Done done) { GameServer::Cmd10Send::send10012(kQuestState, ui::waitFor(nullptr, std::move(done))); }

void QuestController::reloadDailyData(Quest* quest)
{
    if (!quest || !quest->isDaily() || quest->goal() == GoalType::OtherQuests) return;
    // The entry is replaced as a whole, which sets localCount back to 0. Otherwise actions already
    // in the server's count would be added twice: with 3 from the server and 2 local, a new server
    // count of 5 must give 5, not 7.
    dailies_[quest->goal()] = {.quest = quest, .done = quest->isDone(), .rewarded = quest->rewarded};
}

void QuestController::updateData(GoalType goal, int count)
{
    const auto entry = dailies_.find(goal);
    if (count == 0 || entry == dailies_.end() || entry->second.rewarded) return;
    DailyData& daily = entry->second;
    // A quest that was already done only marks the button again. Returning here keeps the deed
    // below from being logged a second time.
    if (daily.done) return sendNoticeEvent(daily);

    daily.localCount += count;
    // With a goal of 10 and 6 from the server, the quest turns done when localCount reaches 4.
    daily.done = daily.quest->userCount + daily.localCount >= daily.quest->GoalQuantity;
    if (!daily.done) return;
    sendNoticeEvent(daily);
    // Quests whose zone has not been reached don't hold this back, because the player can't see
    // them yet.
    if (std::ranges::all_of(dailies_, [](const auto& each) { return each.second.done || !isOpen(each.second.quest); }))
        logDeed("act_quests_clear");
}

void QuestController::checkAllDailyQuest()
{
    for (const auto& [goal, daily] : dailies_) {
        if (daily.done && !daily.rewarded) sendNoticeEvent(daily);
    }
}

void QuestController::sendNoticeEvent(const DailyData& daily)
{
    if (isOpen(daily.quest)) UIMenuNoticeController::getInstance()->setNotice(int(SideMenu::Quest), true);
}

// --- The lists

QuestController::Quests QuestController::getList(ContentType type) const
{
    Quests quests;
    if (type == ContentType::Daily) {
        for (const auto& [goal, daily] : dailies_) quests.push_back(daily.quest);
    } else if (type == ContentType::Achievement) {
        for (const auto& [goal, achievement] : achievements_) quests.push_back(achievement);
    }
    // False sorts before true, so a collectable quest has (false, false), one in progress (false,
    // true) and a rewarded one (true, true). SortNum decides within each group.
    return DB::sortedBy(quests, [](const Quest* each) { return std::tuple(each->rewarded, !each->isCollectable(), each->SortNum); });
}

QuestController::Quests QuestController::getOpenList(ContentType type) const
{
    Quests quests = getList(type);
    std::erase_if(quests, std::not_fn(isOpen));
    return quests;
}

QuestController::Quests QuestController::getCollectable(ContentType type) const
{
    Quests quests = getOpenList(type);
    std::erase_if(quests, std::not_fn(&Quest::isCollectable));
    return quests;
}

Quest* QuestController::getData(ContentType type, GoalType goal) const { return findBy(getList(type), &Quest::goal, goal); }

Quest* QuestController::getData(ContentType type, int id) const { return findBy(getList(type), &Quest::Id, id); }

const QuestController::DailyData* QuestController::getDailyData(GoalType goal) const
{
    const auto entry = dailies_.find(goal);
    return entry == dailies_.end() ? nullptr : &entry->second;
}

const QuestController::DailyData* QuestController::getDailyData(int id) const
{
    const Quest* quest = getData(ContentType::Daily, id);
    return quest ? getDailyData(quest->goal()) : nullptr;
}

// --- Collecting

void QuestController::request(const Quest& quest, AnswerCallback done)
{
    using GameServer::V2Type;
    // The callback keeps the type and id instead of the record, which may have been released by
    // the time the answer comes. A missing quest or an achievement passes through reloadDailyData
    // without effect.
    const auto answered = [this, type = quest.contentType, id = quest.Id, done](const ServerAnswer& answer) {
        reloadDailyData(getData(type, id));
        done(answer);
    };
    if (quest.isDaily())
        V2SM::getInstance()->send(V2Type::DoUserDaily, {{"QuestDailyId", quest.Id}}, answered);
    else
        V2SM::getInstance()->send(V2Type::DoUserAchieve, {{"AchieveId", quest.Id}, {"Difficulty", quest.Difficulty}}, answered);
}

void QuestController::reward(ContentType type, Quest* quest, Rewarded done)
{
    // A call during a running request is dropped without calling done, so callers can't count on
    // an answer.
    if (rewardRunning_) return;
    if (!quest || quest->contentType != type) return done(nullptr);

    rewardRunning_ = true;
    const auto answered = [this, type, id = quest->Id, done](const ServerAnswer& answer) {
        // Lowered before done is called, so that the callback can start the next reward.
        rewardRunning_ = false;
        PopupCreator::createRewardPopup(answer.rewards.take());
        done(answer == 0 ? getData(type, id) : nullptr);
    };
    // The fallback lowers the flag too, since a flag left raised would block every later reward.
    request(*quest, ui::orElse(answered, [this] { rewardRunning_ = false; }));
}

void QuestController::rewardAll(ContentType type, Done done)
{
    std::vector<Claim> claims;
    for (const Quest* collectable : getCollectable(type)) {
        // Each claim looks its quest up only when it runs, and answers -1 if the quest has gone by
        // then. It calls request directly, so rewardRunning_ plays no part here.
        claims.push_back([this, type, id = collectable->Id](const AnswerCallback& answered) {
            const Quest* quest = getData(type, id);
            quest ? request(*quest, answered) : answered(-1);
        });
    }
    claimAll(std::move(claims), true, std::move(done));
}
