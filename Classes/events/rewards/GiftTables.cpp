/*
 * Stores the login gifts, their calendars and the player's progress, and decides when a gift may
 * be claimed. Both programmes share GiftTable; Programme holds what differs, such as column names
 * and request types. Lists from the server enter through the sync methods, which end in link(): it
 * joins the three tables by pointers and then evaluates what can be received. Claims check that
 * result before anything is sent. The two classes at the end add the change of calendar and the
 * event's active flag.
 */
#include "events/rewards/GiftTables.h"

#include "app/TimeManager.h"
#include "events/rewards/EventDailyGiftManager.h"
#include "events/rewards/ServerRows.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuNoticeController.h"
#include "net/V2SM.h"

namespace DB {

using namespace engine;
using GameServer::V2Type;
using Struct::Event::GiftData;

/// The differences between the two programmes.
struct GiftTable::Programme {
    GiftType type;
    SideMenu button;
    // For the event, "EventCount" names both a gift's day and the number of days claimed. They do
    // not clash, because they belong to different lists.
    const char *giftDay, *length, *claimed;  // the server's names for them
    V2Type giftList, partList, progressList, claim;

    // The columns are built per programme, as the name of the day column differs. The same holds
    // for the two lists of columns below.
    std::vector<Column<GiftData>> giftColumns() const
    {
        return {{"Id", &GiftData::Id},
                {"PartId", &GiftData::PartId},
                {giftDay, &GiftData::DayCount},
                {"GiftNo", &GiftData::GiftNo},
                {"ItemCategory", &GiftData::ItemCategory},
                {"ItemId", &GiftData::ItemId},
                {"Quantity", &GiftData::Quantity}};
    }

    std::vector<Column<Part>> partColumns() const
    {
        return {{"Id", &Part::Id},
                {length, &Part::DailyMax},
                {"Repeatable", &Part::Repeatable},
                {"Code", &Part::Code},
                {"NameKr", &Part::NameKr},
                {"TitleImage", &Part::TitleImage},
                {"CharImage", &Part::CharImage},
                {"BGImage", &Part::BGImage},
                {"PartBegin", &Part::PartBegin},
                {"PartEnd", &Part::PartEnd}};
    }

    std::vector<Column<Progress>> progressColumns() const
    {
        return {{"Id", &Progress::Id},
                {"PartId", &Progress::PartId},
                {claimed, &Progress::DailyCount},
                {"IsUse", &Progress::IsUse},
                {"UpdatedAt", &Progress::UpdatedAt}};
    }

    // Defined after the struct, since a type cannot hold initialised objects of itself while it is
    // incomplete.
    static const Programme kDaily, kEvent;
};

const GiftTable::Programme GiftTable::Programme::kDaily = {.type = GiftType::Daily,
                                                           .button = SideMenu::DailyGift,
                                                           .giftDay = "DayCount",
                                                           .length = "DailyMax",
                                                           .claimed = "DailyCount",
                                                           .giftList = V2Type::DailyGiftList,
                                                           .partList = V2Type::DailyGiftPartList,
                                                           .progressList = V2Type::DailyGiftListByUser,
                                                           .claim = V2Type::DailyGiftDo};
const GiftTable::Programme GiftTable::Programme::kEvent = {.type = GiftType::Event,
                                                           .button = SideMenu::EventGift,
                                                           .giftDay = "EventCount",
                                                           .length = "EventMax",
                                                           .claimed = "EventCount",
                                                           .giftList = V2Type::EventDailyGiftList,
                                                           .partList = V2Type::EventDailyGiftPartList,
                                                           .progressList = V2Type::EventDailyGiftListByUser,
                                                           .claim = V2Type::EventDailyGiftDo};

namespace {

constexpr std::int64_t kDay = 86400;

std::int64_t now() { return TimeManager::getInstance()->getTimeStamp(); }
std::int64_t timeOf(const std::string& text) { return TimeManager::getInstance()->getTimeStamp(text); }

}  // namespace

// Registers the operations under fixed names, with "PartId" as the argument where one is needed.
// Renaming a method must leave its string alone.
GiftTable::GiftTable(const Programme& programme) : programme_(programme)
{
    add<Op::GetData>("GetPartData", &GiftTable::getPartData, "PartId");
    add<Op::GetData>("GetUserPartData", &GiftTable::getUserPartData, "PartId");
    add<Op::GetData>("GetUseUserPartData", &GiftTable::getUseUserPartData);
    add<Op::IsData>("CheckDoUserReward", &GiftTable::checkDoUserReward, "PartId");
    add<Op::CallbackData>("DoUserDaily", &GiftTable::callbackDoUserDaily, "PartId");
    add<Op::CallbackData>("DB::Query::DailyGift::ReloadList", &GiftTable::reloadList);
    add<Op::Sync>("SyncPartData", &GiftTable::syncParts);
    add<Op::Sync>("SyncGiftData", &GiftTable::syncGifts);
    add<Op::Sync>("SyncUserData", &GiftTable::syncProgressList);
    add<Op::Sync>("SyncDoUserDailyData", &GiftTable::syncProgress);
}

// Clears what points before what is pointed to: the listed pointers first, then progress, which
// points to parts, then parts, which point to gifts.
void GiftTable::clear()
{
    listedGifts_.clear();
    listedParts_.clear();
    progress_.clear();
    parts_.clear();
    gifts_.clear();
    progressDay_ = 0;
}

// Numbers the days by whole multiples of 86400 seconds. A timestamp of 1700000000 gives day 19675.
std::int64_t GiftTable::getGiftDay() { return now() / kDay; }

// Runs from 86399 in the first second of a day down to 0 in its last. At 1700000000, 80000 seconds
// of the day have passed and 6399 remain.
std::int64_t GiftTable::getSecondsToNextGift() { return kDay - 1 - now() % kDay; }

// Searches the parts of the latest list rather than all stored ones, so a calendar that the server
// has dropped is no longer found.
GiftTable::Part* GiftTable::getPartData(int partId) const
{
    const auto part = std::ranges::find(listedParts_, partId, &Part::Id);
    return part == listedParts_.end() ? nullptr : *part;
}

// Both ends of the period count as open. The order by Id matters to getNextPartData(), which takes
// the first match.
std::vector<GiftTable::Part*> GiftTable::getOpenParts() const
{
    auto open = sortedBy(listedParts_, &Part::Id);
    std::erase_if(open, [](const Part* part) { return now() < timeOf(part->PartBegin) || now() > timeOf(part->PartEnd); });
    return open;
}

// Takes the first record if several are marked. The sync methods clear old marks to keep it at
// one.
GiftTable::Progress* GiftTable::getUseUserPartData()
{
    const auto inUse = progress_.where(&Progress::IsUse);
    return inUse.empty() ? nullptr : inUse.front();
}

// --- Claims

bool GiftTable::canReceive(const Progress& progress) const
{
    // The daily programme pays for the present calendar alone, while an event's record need not be
    // marked as in use.
    if (programme_.type == GiftType::Daily && !progress.IsUse) return false;
    // Without a listed calendar its length is unknown, so nothing can be claimed. A count of 7
    // with DailyMax 7 means that it is finished.
    if (!progress.Part || progress.DailyCount >= progress.Part->DailyMax) return false;
    // The first gift is due at once, whatever UpdatedAt says. Later ones need a change of day:
    // last updated on day 19675, the next is due on 19676, even if only minutes have passed.
    return progress.DailyCount == 0 || timeOf(progress.UpdatedAt) / kDay != getGiftDay();
}

// CanReceive is a stored result that goes stale when the day turns, so this has to run again then.
// The menu notice follows the record in use alone.
void GiftTable::evaluate()
{
    for (Progress& progress : progress_) progress.CanReceive = canReceive(progress);
    const Progress* inUse = getUseUserPartData();
    UIMenuNoticeController::getInstance()->setNotice(int(programme_.button), inUse && inUse->CanReceive);
}

// Evaluates first, so that a claim just after the day has turned is judged by the new day.
bool GiftTable::checkDoUserReward(int partId)
{
    evaluate();
    const Progress* progress = getUserPartData(partId);
    return progress && progress->CanReceive;
}

void GiftTable::callbackDoUserDaily(int partId, Claimed done)
{
    // A gift that is not due is refused here, without a request to the server.
    if (!checkDoUserReward(partId)) return done(nullptr, {});
    V2SM::getInstance()->send(
        programme_.claim, [this, done](const ServerAnswer& answer) { done(answer == 0 ? getUseUserPartData() : nullptr, answer.rewards); });
}

// --- The server's lists

void GiftTable::reloadDailyGiftList(Callback<void(bool)> done)
{
    // The requests run one after another and go on even if one fails. The final result is true if
    // all three codes are 0.
    V2SM::getInstance()->send(programme_.giftList, [this, done](int gifts) {
        V2SM::getInstance()->send(programme_.partList, [this, done, gifts](int parts) {
            V2SM::getInstance()->send(programme_.progressList, [=](int progress) { done(gifts == 0 && parts == 0 && progress == 0); });
        });
    });
}

void GiftTable::reloadList(RowCallback done)
{
    // Passes null in any case, as there is no single row to hand over. The caller learns that the
    // reload ended, not whether it worked.
    reloadDailyGiftList([done](bool) { done(nullptr); });
}

void GiftTable::syncGifts(const json::Value& list)
{
    listedGifts_ = syncRows(gifts_, list, programme_.giftColumns());
    link();
}

void GiftTable::syncParts(const json::Value& list)
{
    listedParts_ = syncRows(parts_, list, programme_.partColumns());
    link();
    // Comes after link(), so a programme that reacts to new calendars finds them joined and
    // evaluated.
    partsChanged();
}

void GiftTable::syncProgressList(const json::Value& list)
{
    // Records missing from the new list would otherwise keep their old mark, and two calendars
    // could seem to be in use.
    for (Progress& progress : progress_) progress.IsUse = 0;
    syncRows(progress_, list, programme_.progressColumns());
    // The day is noted for a whole list only; a single record in syncProgress() does not renew it.
    progressDay_ = getGiftDay();
    link();
}

void GiftTable::syncProgress(const json::Value& record)
{
    Progress* synced = syncRow(progress_, record, programme_.progressColumns());
    for (Progress& other : progress_) {
        // When the player moves from calendar 3 to 4, the record for 4 arrives marked and 3 loses
        // its mark. A record that arrives unmarked leaves the others alone.
        if (synced->IsUse && &other != synced) other.IsUse = 0;
    }
    link();
}

// Runs after each sync, so the lists may arrive in any order: a gift whose calendar is not there
// yet is passed over and joined by a later run.
void GiftTable::link()
{
    for (Part& part : parts_) part.DayGifts.clear();
    for (GiftData* gift : listedGifts_) {
        // If two gifts share a day, emplace() keeps the first.
        if (Part* part = parts_.find(gift->PartId)) part->DayGifts.emplace(gift->DayCount, gift);
    }
    for (Progress& progress : progress_) {
        progress.GiftType = programme_.type;
        // Becomes null if the calendar is not listed, which makes canReceive() refuse.
        progress.Part = getPartData(progress.PartId);
    }
    // Must come last, because it reads the Part pointers set just above.
    evaluate();
}

// --- The daily gift

RenewDailyGiftDB::RenewDailyGiftDB() : GiftTable(Programme::kDaily)
{
    add<Op::GetData>("GetNextPartData", &RenewDailyGiftDB::getNextPartData);
    add<Op::CallbackData>("ChangeUserPartData", &RenewDailyGiftDB::callbackChangeUserDaily);
}

// Returns the open, repeatable calendar with the lowest Id above the present one. From calendar 3,
// with 2, 4 and 5 open and 4 not repeatable, it is 5. Without a present calendar there is no next
// one.
GiftTable::Part* RenewDailyGiftDB::getNextPartData()
{
    const Progress* current = getUseUserPartData();
    for (Part* part : getOpenParts()) {
        if (current && part->Repeatable && part->Id > current->PartId) return part;
    }
    return nullptr;
}

/// The old calendar stays in use until an answer names the new one.
void RenewDailyGiftDB::callbackChangeUserDaily(Done done)
{
    const Part* next = getNextPartData();
    // With no calendar to change to, the caller gets null and nothing is sent.
    if (!next) return done(nullptr);
    V2SM::getInstance()->send(V2Type::DailyGiftChange, {{"PartId", next->Id}},
                              [this, done](int code) { done(code == 0 ? getUseUserPartData() : nullptr); });
}

// --- The event gift

EventDailyGiftDB::EventDailyGiftDB() : GiftTable(Programme::kEvent) {}

// Computed when a list of calendars arrives, so the flag does not by itself follow an event that
// begins or ends later.
void EventDailyGiftDB::partsChanged() { EventDailyGiftManager::getInstance()->setActiveEventGift(!getOpenParts().empty()); }

}  // namespace DB
