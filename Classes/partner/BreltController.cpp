/*
 * Decides which activities of the pack run, what can be claimed in them and whether the side menu
 * shows its button and notice. The activities and the player's progress are read from
 * DBStructActivity; zones, heroes and resources come from their own controllers. Activity events,
 * zone changes and a tick each minute lead to updateMainIcon, which works through isOpen and the
 * checkNotice methods. A new day, or reaching the unlock zone, asks the server for progress again.
 * Claims go out as numbered commands with the caller's callback.
 */
#include "partner/BreltController.h"

#include "app/GameEvents.h"
#include "app/Renewal.h"
#include "app/Reset.h"
#include "app/Texts.h"
#include "app/TimeManager.h"
#include "battle/stage/StageController.h"
#include "data/GameContentManager.h"
#include "engine/core/JsonText.h"
#include "hero/model/Heroes.h"
#include "items/data/UserResourceManager.h"
#include "menu/SideMenuOffer.h"
#include "menu/UIMenuNoticeController.h"
#include "menu/UISideMenuFactory.h"
#include "net/V2SM.h"

#include <algorithm>

using namespace engine;
using enum DBStructActivity::ActivityType;

namespace {

constexpr SideMenu kButton = SideMenu::PartnerEvents;
constexpr int kShownActivities[] = {SevenDayGift, NewPresent, BlockAdventure, ForgeTask};

const DBStructActivity& store() { return *DBStructActivity::getInstance(); }
int highestZone() { return StageController::getInstance()->getHighZoneNum(); }

int unlockZone()
{
    const auto* content = GameContentManager::getInstance()->getContentData(int(kButton));
    // Without content data the unlock zone is 0, so the pack doesn't count as locked.
    return content ? content->Zone : 0;
}

void send(int command, const std::string& parameters = "{}", BreltController::Done done = {})
{
    V2SM::getInstance()->sendCommand(command, parameters, std::move(done));
}

class UISideMenuBrelt : public UISideMenuBase {
    void setUI() override { BreltController::getInstance()->updateMainIcon(); }
    void slotTouchEvent() override
    {
        setUI();  // the last event may have ended a moment ago
        // A tap on a pack that has closed only takes the button away.
        if (BreltController::getInstance()->isOpen()) UISideMenuBase::slotTouchEvent();
    }
};

// An activity ends by the clock alone, so the button is checked each minute instead of waiting for
// an event.
const RenewAt ends(Turn::Minute, [] { BreltController::getInstance()->updateMainIcon(); });
// The login days come with the player's progress and aren't worked out here, so a new day needs a
// fresh answer.
const RenewAt signInDays(Turn::Day, [] { BreltController::getInstance()->askForProgress(); });

const SideMenuClass<UISideMenuBrelt> buttonClass({kButton});
const SideMenuOffer offer(kButton, [] { return BreltController::getInstance()->isOpen(); }, SideMenuOffer::kShowsItsLock);
const ResetAtRestart reset(Reset::Managers, [] { BreltController::getInstance()->reset(); });

}  // namespace

BreltController* BreltController::getInstance()
{
    auto* self = Singleton<BreltController>::getInstance();
    // The list of listeners doubles as the mark that the subscriptions exist; without this check
    // each call would add another set. The callbacks can hold the pointer because a reset assigns
    // to the same object.
    if (!self->listeners_.empty()) return self;
    for (const char* name : {ActivityEvent::SevenDayGift, ActivityEvent::Wheel, ActivityEvent::Exploration, ActivityEvent::TaskBoard})
        self->listeners_.push_back(Events::listen(name, [self](const Payload&) { self->updateMainIcon(); }));
    self->listeners_.push_back(Events::listen(event::kZoneChanged, [self](const Payload&) {
        // Progress is asked for when the highest zone is exactly the unlock zone; changes beyond
        // it only refresh the button.
        if (highestZone() == unlockZone()) self->askForProgress();
        self->updateMainIcon();  // a zone may be a task's goal
    }));
    return self;
}

// Empties the listeners as well, so the next getInstance subscribes anew.
void BreltController::reset() { *this = {}; }

const DB::Struct::BaseActivity* BreltController::getActivityInfo(int type) const
{
    const auto activity = std::ranges::find(store().baseActivityArray, type, &DB::Struct::BaseActivity::Id);
    return activity == store().baseActivityArray.end() ? nullptr : &*activity;
}

bool BreltController::isActivityEnabled(int type) const
{
    const auto* activity = getActivityInfo(type);
    // The last second still counts: with an EndTimestamp of 1000 the activity is on at 1000 and
    // off at 1001.
    return activity && TimeManager::getInstance()->getTimeStamp() <= activity->EndTimestamp && highestZone() >= activity->OpenZone;
}

std::vector<int> BreltController::getValidActivityIds() const
{
    std::vector<int> running;
    // Walks every value from SevenDayGift to ForgeTask, so an enabled type in that range is listed
    // even if kShownActivities lacks it.
    for (int type = SevenDayGift; type <= ForgeTask; ++type) {
        if (isActivityEnabled(type)) running.push_back(type);
    }
    return running;
}

bool BreltController::isOpen() const
{
    return highestZone() < unlockZone() || std::ranges::any_of(kShownActivities, [this](int type) { return isActivityEnabled(type); });
}

// Whole days and the whole hours left over: 100000 seconds is 1 day and 13600 seconds, which gives
// 1 and 3. Less than an hour gives 0 and 0.
std::string BreltController::getRemainTimeStr(std::int64_t seconds)
{
    constexpr int kHour = 3600, kDay = 24 * kHour;
    return text("ui_remain_time", int(seconds / kDay), int(seconds % kDay / kHour));
}

bool BreltController::getSevenDayGiftIsClaimedByDay(int giftId) const
{
    const auto& gifts = store().sevenDayGiftUserData;
    // Bit number giftId tells whether the gift is claimed: a RewardState of 5 has bits 0 and 2
    // set, so gifts 0 and 2 are claimed and gift 1 isn't. The range check is needed because
    // shifting a 32-bit value by a negative amount or by 32 and more is undefined.
    return gifts && giftId >= 0 && giftId < 32 && (unsigned(gifts->RewardState) >> giftId & 1);
}

int BreltController::getNewPresentRewardTotalTimes() const
{
    // Summed in 64 bits, since the counts together may exceed an int, and then clamped to 0 and
    // the largest int.
    std::int64_t spins = 0;
    for (const auto& prize : store().baseActivityNewPresentArray) spins += prize.Count;
    return int(std::clamp<std::int64_t>(spins, 0, INT32_MAX));
}

bool BreltController::hasSpinsLeft() const
{
    // Until the wheel's progress is there, spins count as left. After that, prizes with counts 1,
    // 2 and 5 allow 8 spins, so a DrawTime of 7 still leaves one and 8 leaves none.
    return !store().newPresentUserData || store().newPresentUserData->DrawTime < getNewPresentRewardTotalTimes();
}

const DB::Struct::Client::RewardData* BreltController::getSpinPrice() const
{
    const auto& prizes = store().baseActivityNewPresentArray;
    // The first cost of the first prize stands for the whole wheel; costs of other prizes aren't
    // read. The pointer leads into the store's array, so use it at once and don't keep it.
    return prizes.empty() || prizes.front().Cost.empty() ? nullptr : &prizes.front().Cost.front();
}

bool BreltController::canPaySpin() const
{
    const auto* price = getSpinPrice();
    // No price means not payable, so such a wheel never raises a notice.
    return price && UserResourceManager::getInstance()->isUserResCmp(price->ItemId, price->ItemCategory, FloatsInteger(price->Quantity));
}

bool BreltController::getExploreIsClaimedById(int taskId) const
{
    return store().blockAdventureUserData && std::ranges::count(store().blockAdventureUserData->FinishTask, taskId) > 0;
}

// Zones come from the stage controller, login days from the activity's progress, and the grade
// from the hero whose id is the first condition. A hero that is unknown or not owned gives 0, as
// does any other goal type.
int BreltController::getExploreProgress(const ExploreTask& task) const
{
    if (task.GoalType == Zone) return highestZone();
    if (task.GoalType == LoginDays) return store().blockAdventureUserData ? store().blockAdventureUserData->LoginDay : 0;
    if (task.GoalType != HeroGrade || task.Condition.empty()) return 0;
    const auto* hero = heroes::find(task.Condition.front());
    return hero && hero->isOwned() ? hero->Grade : 0;
}

bool BreltController::isCanClaim(const Gift& gift) const
{
    return store().sevenDayGiftUserData && store().sevenDayGiftUserData->LoginDay >= gift.Day;
}

bool BreltController::isCanClaim(const ExploreTask& task) const
{
    // For a hero's grade the first condition is the hero and the second the target: {12, 5} asks
    // for hero 12 at grade 5. The other goals have their target first.
    const std::size_t target = task.GoalType == HeroGrade ? 1 : 0;
    const bool isKnown = task.GoalType == Zone || task.GoalType == LoginDays || task.GoalType == HeroGrade;
    // An unknown goal has a progress of 0, which would meet a target of 0, so it is refused
    // outright. The size check comes before the index for tasks with too few conditions.
    return isKnown && target < task.Condition.size() && getExploreProgress(task) >= task.Condition[target];
}

bool BreltController::getForceTaskIsFinishById(int taskId) const
{
    return store().forgeTaskUserData && std::ranges::count(store().forgeTaskUserData->FinishTask, taskId) > 0;
}

int BreltController::getForceTaskProgByGoalType(int goalType) const
{
    const auto& board = store().forgeTaskUserData;
    // A goal type without an entry has no progress yet and counts as 0; at would throw for it.
    return board && board->Task.contains(goalType) ? board->Task.at(goalType) : 0;
}

bool BreltController::isCanClaim(const BoardTask& task) const
{
    // Only the first condition is compared, with progress that tasks of the same goal type share.
    return !task.Condition.empty() && getForceTaskProgByGoalType(task.GoalType) >= task.Condition.front();
}

bool BreltController::checkNoticeSevenDayGift() const
{
    const auto waits = [this](const Gift& gift) { return !getSevenDayGiftIsClaimedByDay(gift.Id) && isCanClaim(gift); };
    return isActivityEnabled(SevenDayGift) && std::ranges::any_of(store().baseActivitySevenDayGiftArray, waits);
}

bool BreltController::checkNoticeNewPresent() const { return isActivityEnabled(NewPresent) && hasSpinsLeft() && canPaySpin(); }

bool BreltController::checkNoticeExplore() const
{
    const auto waits = [this](const auto& task) { return !getExploreIsClaimedById(task.Id) && isCanClaim(task); };
    // Zone goals are met without any activity progress, and without it no task looks claimed. So
    // this waits for the progress, or tasks that are already claimed could raise the notice.
    return isActivityEnabled(BlockAdventure) && store().blockAdventureUserData &&
           std::ranges::any_of(store().baseActivityBlockAdventureArray, waits);
}

bool BreltController::checkNoticeTjddd() const
{
    const auto waits = [this](const BoardTask& task) { return !getForceTaskIsFinishById(task.Id) && isCanClaim(task); };
    return isActivityEnabled(ForgeTask) && std::ranges::any_of(store().baseActivityForgeTaskArray, waits);
}

bool BreltController::checkNotice(int type) const
{
    if (type == SevenDayGift) return checkNoticeSevenDayGift();
    if (type == NewPresent) return checkNoticeNewPresent();
    if (type == BlockAdventure) return checkNoticeExplore();
    return type == ForgeTask && checkNoticeTjddd();
}

bool BreltController::checkMainUIIconNotice() const
{
    return std::ranges::any_of(kShownActivities, [this](int type) { return checkNotice(type); });
}

void BreltController::updateMainIcon()
{
    // A closed pack loses its button, and the notice isn't worked out for it.
    if (!isOpen()) return Events::send(MenuEvent::RemoveSideMenu, int(kButton));
    UIMenuNoticeController::getInstance()->setNotice(int(kButton), checkMainUIIconNotice());
}

void BreltController::askForProgress()
{
    // Fetches the progress with empty parameters and no callback, so a caller isn't told when the
    // answers are in.
    for (const int command : {11031, 11041, 11061, 11071}) send(command);
}

void BreltController::send11032(int giftId, Done done) { send(11032, json::object({{"Id", giftId}}), std::move(done)); }
// Unlike the claims around it, this names no prize: its parameters are empty.
void BreltController::send11042(Done done) { send(11042, "{}", std::move(done)); }
void BreltController::send11062(int taskId, Done done) { send(11062, json::object({{"TaskId", taskId}}), std::move(done)); }
void BreltController::send11072(int taskId, Done done) { send(11072, json::object({{"TaskId", taskId}}), std::move(done)); }
