/*
 * Keeps track of the selected tower and carries its fights, rewards and rankings between the
 * screens, the tower table and the server. A screen first asks for a record with initTower and
 * selects its tower with setDungeonId; the other calls mostly work on that selection. After a won
 * fight the record is asked for again, and only then is the cleared floor noted, while a lost
 * fight is booked on the local record. The reward methods compare a floor with the record's
 * highest cleared rank before they ask the table for anything.
 */
#include "modes/tower/TowerManager.h"

#include "app/Renewal.h"
#include "app/Reset.h"
#include "app/TimeManager.h"
#include "data/DataHelper.h"
#include "events/missions/Goals.h"
#include "items/data/ClaimAll.h"
#include "modes/dungeon/DungeonPlays.h"
#include "modes/tower/TowerDB.h"
#include "net/V2SM.h"
#include "ui/NextPage.h"

#include <ranges>

using namespace engine;
using GameServer::V2Type;
using Floor = TowerManager::Floor;
using Record = TowerManager::Record;

namespace {

const ResetAtRestart resetAtRestart(Reset::Managers, [] { TowerManager::getInstance()->dailyReset(); });

// The callback does nothing with the answer, but its copy of turn lives as long as the callback
// does.
const RenewAt tickets(Turn::Day, [](const Renewing& turn) { V2SM::getInstance()->send(V2Type::UserTowerCheck, [turn](int) {}); });
const RenewAt season(Turn::Week, {10129, 10085});

DB::TowerDB& towers() { return DB::table<DB::TowerDB>(); }

bool isRefillDue(const Record* record)
{
    const auto* clock = TimeManager::getInstance();
    return clock->isResetChecker(ResetType(record->Info->EnterResetType), clock->getTimeStamp(record->EnterTime));
}

}  // namespace

// One outdated record is enough to ask the server, though only the first tower is handed back.
// Without a request, done runs before this returns. After a request the record is looked up again
// by id, so no pointer is kept across the answer, and a failed check still yields what the table
// holds.
void TowerManager::initTower(RecordDone done)
{
    const auto records = getUserTowerDataList();
    if (records.empty()) return done(nullptr);
    if (std::ranges::none_of(records, isRefillDue)) return done(records.front());
    V2SM::getInstance()->send(V2Type::UserTowerCheck, [id = records.front()->DungeonTowerId, done](int) { done(towers().findRecord(id)); });
}

std::vector<Record*> TowerManager::getUserTowerDataList() const { return towers().getTowerList(); }

Record* TowerManager::getUserTowerData() const { return towers().findRecord(dungeonId_); }

const Floor* TowerManager::getTowerLevelData(int rank) const
{
    // Only rank 0 depends on the player's record. It gives null without a record, and also when
    // the record has no next floor.
    if (rank != 0) return towers().getLevelData(dungeonId_, rank);
    const Record* record = getUserTowerData();
    return record ? record->CurrentLevel : nullptr;
}

std::vector<Floor*> TowerManager::getTowerLevelList() const { return towers().getLevelList(dungeonId_); }

const DB::Struct::Renew::ZoneSetData* TowerManager::getTowerSettingData(int rank) const
{
    const Floor* floor = getTowerLevelData(rank);
    return floor ? floor->setting : nullptr;
}

int TowerManager::getLastRankEnterCount() const
{
    const Record* record = getUserTowerData();
    return record ? record->LastRankEnterCount : 0;
}

// A tower without a finished fight since the last reset has no entry and gives 0, the same as a
// lost fight.
int TowerManager::getLastClearRank() const { return lastClearRanks_.contains(dungeonId_) ? lastClearRanks_.at(dungeonId_) : 0; }

// --- The fight

float TowerManager::getPlayTime() { return PlayMode::getFightSeconds(); }

void TowerManager::beginPlay(Done done)
{
    const Floor* floor = getPlayFloor();
    if (!floor) return done(-1);
    PlayMode::beginPlayTower(floor->Id, 1, 1, std::move(done));
}

void TowerManager::endPlay(bool clear, Done done)
{
    // The record counts as outdated until the server sends it again, so the screen makes up for a lost answer when it opens.
    if (Record* record = getUserTowerData()) record->EnterTime.clear();

    // The tower's id is copied, so the answer is booked on the tower that was fought even if
    // another one is selected meanwhile.
    PlayMode::endPlayTower(int(clear), getPlayTime(), [this, clear, towerId = dungeonId_, done](const ServerAnswer& answer) {
        const ServerAnswer ended(0, answer.rewards);
        if (clear) {
            // The floor is won and rewarded even if the check fails.
            V2SM::getInstance()->send(V2Type::UserTowerCheck, ui::always([this, towerId, ended, done](int) {
                                          floorCleared(towerId);
                                          done(ended);
                                      }));
            return;
        }
        // A loss is booked here without a further request: with 2 tickets and 0 failed tries, the
        // record then shows 1 and 1. Tickets stop at 0.
        if (Record* record = towers().findRecord(towerId)) {
            record->EnterTicket = std::max(0, record->EnterTicket - 1);
            ++record->LastRankEnterCount;
        }
        lastClearRanks_[towerId] = 0;
        done(ended);
    });
}

// Must run after the check's answer, because it reads the new LastRank from the record. The goal
// is reported only for a new best: with 12 stored, another 12 returns early, while 13 is stored
// and reported. A tower not seen before starts at 0.
void TowerManager::floorCleared(int towerId)
{
    const Record* record = towers().findRecord(towerId);
    if (!record) return;
    lastClearRanks_[towerId] = record->LastRank;
    if (bestRanks_[towerId] >= record->LastRank) return;
    bestRanks_[towerId] = record->LastRank;
    reportGoal(GoalType::BestTowerFloors);
}

void TowerManager::instancePlay(Done done)
{
    // Giving up is booked as a loss, so it takes a ticket and adds a failed try. If the start is
    // refused, nothing is booked and the code is passed on.
    beginPlay([this, done](int code) { PlayMode::checkPlayError(code) ? done(code) : endPlay(false, done); });
}

void TowerManager::buyTowerEnterTicket(RecordDone done) { towers().callbackBuyEnterTicket(dungeonId_, std::move(done)); }

// --- Rewards

bool TowerManager::isReached(const Floor* floor) const
{
    // A null floor or one without a reward ends up with no record and so gives false, which lets
    // callers use floor->Reward after a true. The record is that of the floor's own tower, not of
    // the selected one. With LastRank 12, floor 12 is reached and 13 is not.
    const Record* record = floor && floor->Reward ? towers().findRecord(floor->DungeonId) : nullptr;
    return record && floor->Rank <= record->LastRank;
}

void TowerManager::collectReward(const Floor* floor, RecordDone done)
{
    if (!isReached(floor) || floor->Reward->IsReceive) return done(nullptr);
    towers().callbackCollectReward(floor->DungeonId, floor->Rank, std::move(done));
}

void TowerManager::collectVIPReward(const Floor* floor, RecordDone done)
{
    if (!isReached(floor) || floor->Reward->IsVIPReceive) return done(nullptr);
    towers().callbackCollectVIPReward(floor->DungeonId, floor->Rank, std::move(done));
}

std::vector<int> TowerManager::getCollectableRanks() const
{
    std::vector<int> ranks;
    for (const Floor* floor : getTowerLevelList()) {
        if (isReached(floor) && !floor->Reward->IsReceive) ranks.push_back(floor->Rank);
    }
    return ranks;
}

void TowerManager::collectRewardAll(Done done)
{
    std::vector<Claim> claims;
    // The ranks come highest first, so they are reversed to claim from the bottom: 12, 11, 10
    // becomes 10, 11, 12.
    for (const int rank : getCollectableRanks() | std::views::reverse) {
        claims.push_back([towerId = dungeonId_, rank](const AnswerCallback& answered) {
            // After a refusal, the next floors may still pay.
            towers().collect(false, towerId, rank, [answered](const ServerAnswer& answer) { answered({0, answer.rewards}); });
        });
    }
    claimAll(std::move(claims), true, std::move(done));
}

// --- Rankings

void TowerManager::callbackRecordList(PageDone done)
{
    // The two rankings have separate page counters, so starting one over leaves the other where it
    // was.
    rankPageNo_ = 0;
    nextRecordList(std::move(done));
}

void TowerManager::nextRecordList(PageDone done)
{
    ui::askNextPage(rankPageNo_, done,
                    [this](int page, const PageDone& listed) { towers().callUserRankingList(dungeonId_, page, listed); });
}

void TowerManager::callbackPrevRecordList(PageDone done)
{
    prevRankPageNo_ = 0;
    prevNextRecordList(std::move(done));
}

void TowerManager::prevNextRecordList(PageDone done)
{
    ui::askNextPage(prevRankPageNo_, done,
                    [this](int page, const PageDone& listed) { towers().callUserPrevRankingList(dungeonId_, page, listed); });
}

void TowerManager::dailyReset()
{
    // The assignment below resets the rest, including the selected tower, so setDungeonId is
    // needed again afterwards.
    const auto* pass = vipData_;  // it belongs to the passes' manager, which clears it
    *this = {};
    vipData_ = pass;
}
