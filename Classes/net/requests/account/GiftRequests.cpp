#include "app/EventLogManager.h"
#include "engine/core/Format.h"
#include "events/rewards/EventDailyGiftManager.h"
#include "net/Answers.h"
#include "net/V2Factory.h"
#include "net/V2TableList.h"

using namespace engine;

/// The two programmes of login gifts: the daily gift and the event gift. Both have a list of gifts, a list of parts, the player's progress,
/// and a claim.
namespace GameServer {

constexpr auto kDaily = DB::UnitData::DailyGift;
constexpr auto kEvent = DB::UnitData::EventDailyGift;

struct V2DailyGiftList : V2TableList {
    V2DailyGiftList() : V2TableList("api/Resource/Dailygifts", kDaily, "SyncGiftData") {}
};
struct V2DailyGiftPartList : V2TableList {
    V2DailyGiftPartList() : V2TableList("api/Resource/DailyParts", kDaily, "SyncPartData") {}
};
struct V2DailyGiftListByUser : V2TableList {
    V2DailyGiftListByUser() : V2TableList("api/User/Dailygifts/{PlayerId}", kDaily, "SyncUserData") {}
};
struct V2EventDailyGiftList : V2EventTableList {
    V2EventDailyGiftList() : V2EventTableList("api/Resource/Eventgifts", kEvent, "SyncGiftData") {}
};
struct V2EventDailyGiftPartList : V2EventTableList {
    V2EventDailyGiftPartList() : V2EventTableList("api/Resource/EventParts", kEvent, "SyncPartData") {}
};
struct V2EventDailyGiftListByUser : V2EventTableList {
    V2EventDailyGiftListByUser() : V2EventTableList("api/User/Eventgifts/{PlayerId}", kEvent, "SyncUserData") {}
};

/// Switches to another part of the daily gift.
class V2DailyGiftChange : public V2HttpData {
public:
    V2DailyGiftChange() : V2HttpData(Post, "api/User/Dailygifts/Change/{PlayerId}/{PartId}?userKey={UserKey}") {}

protected:
    int onParseResponseObject(const json::Value& object) override { return syncObject(kDaily, "SyncDoUserDailyData", object); }
    int onParseResponseList(const json::Value& list) override { return checkList(list); }
};

/// Claims today's gift. The popup shows it.
class GiftClaim : public V2Claim {
protected:
    GiftClaim(std::string_view path, DB::UnitData::Type table) : V2Claim(Post, path), table_(table) {}

    int onParseResponseObject(const json::Value& object) override { return syncObject(table_, "SyncDoUserDailyData", object); }
    int onParseResponseList(const json::Value& list) override { return leaveToSender(list); }

private:
    DB::UnitData::Type table_;
};

struct V2DailyGiftDo : GiftClaim {
    V2DailyGiftDo() : GiftClaim("api/User/Dailygifts/Do/{PlayerId}?userKey={UserKey}", kDaily) {}

protected:
    int onParseResponseList(const json::Value& list) override
    {
        const auto* part = EventDailyGiftManager::getInstance()->getUseUserPartData(GiftType::Daily);
        if (!list.Empty() && part && part->PartId == 1) EventLogManager::getInstance()->send(format("attendance_%d", part->DailyCount));
        return GiftClaim::onParseResponseList(list);
    }
};
struct V2EventDailyGiftDo : GiftClaim {
    V2EventDailyGiftDo() : GiftClaim("api/User/Eventgifts/Do/{PlayerId}?userKey={UserKey}", kEvent) {}
};

namespace {

const RequestFamily family = {
    kind<V2DailyGiftList>(V2Type::DailyGiftList),
    kind<V2DailyGiftPartList>(V2Type::DailyGiftPartList),
    kind<V2DailyGiftListByUser>(V2Type::DailyGiftListByUser),
    kind<V2DailyGiftChange>(V2Type::DailyGiftChange),
    kind<V2DailyGiftDo>(V2Type::DailyGiftDo),
    kind<V2EventDailyGiftList>(V2Type::EventDailyGiftList),
    kind<V2EventDailyGiftPartList>(V2Type::EventDailyGiftPartList),
    kind<V2EventDailyGiftListByUser>(V2Type::EventDailyGiftListByUser),
    kind<V2EventDailyGiftDo>(V2Type::EventDailyGiftDo),
};

}  // namespace

}  // namespace GameServer
