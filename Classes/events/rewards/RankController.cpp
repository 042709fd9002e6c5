#include "events/rewards/RankController.h"

#include "app/Renewal.h"
#include "app/Reset.h"
#include "data/DataHelper.h"
#include "events/rewards/RankingDB.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuNoticeController.h"
#include "net/V2SM.h"
#include "ui/NextPage.h"

using DB::Struct::Rank::EventData;
using engine::Callback;

namespace {

const ResetAtRestart reset(Reset::Managers, [] { RankController::getInstance()->dailyReset(); });

const RenewAt standings(Turn::Day, [](const Renewing& turn) {
    RankController::getInstance()->callbackRankingInitialize([turn](const RankController::Standings&) {});
});

/// Each week has its own groups.
const RenewAt groups(Turn::Week, [](const Renewing& turn) {
    for (const EventData* event : RankController::getInstance()->getRankEventList())
        V2SM::getInstance()->send(GameServer::V2Type::GetRankEventGroupList, {{"RankEventId", event->Id}}, [turn](int) {});
});

DB::RankingDB& rankings() { return DB::table<DB::RankingDB>(); }

void updateNotice()
{
    const bool waits = std::ranges::any_of(rankings().getStandings(), &RankController::Standing::isRewardReady);
    UIMenuNoticeController::getInstance()->setNotice(int(SideMenu::Ranking), waits);
}

}  // namespace

std::vector<EventData*> RankController::getRankEventList() const { return DB::sortedBy(rankings().getRankEventList(), &EventData::Id); }

RankController::Standing* RankController::getUserRankEventData(int eventId) const { return rankings().getUserRankEventData(eventId); }

void RankController::callbackRankingInitialize(Callback<void(const Standings&)> done)
{
    rankings().callbackPopupOpen([done](const Standings& standings) {
        updateNotice();
        done(standings);
    });
}

void RankController::callbackUserRankEventList(Callback<void(const Standings&)> done) { rankings().callbackUserRankEventList(done); }

void RankController::callbackRewardInfoList(int eventId, Callback<void(const Tiers&)> done)
{
    rankings().callbackRewardInfoList(eventId, done);
}

void RankController::callbackRecordList(int eventId, int groupNo, Callback<void(const Records&)> done)
{
    pageNo_ = 0;
    nextRecordList(eventId, groupNo, done);
}

void RankController::nextRecordList(int eventId, int groupNo, Callback<void(const Records&)> done)
{
    ui::askNextPage(pageNo_, done, [=](int page, const Callback<void(const Records&)>& listed) {
        rankings().callbackRecordList(eventId, groupNo, page, listed);
    });
}

void RankController::joinRankEvent(int eventId, Done done) { rankings().callbackJoinRankEvent(eventId, done); }

void RankController::doUserRankReward(int eventId, Done done)
{
    rankings().callbackDoUserRankReward(eventId, [done](Standing* standing) {
        updateNotice();
        done(standing);
    });
}
