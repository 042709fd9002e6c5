/*
 * Upgrades the wagon, collects from it and claims its advertising reward. Steps paid in wood share
 * WagonStep: its body reports the wood earned so far, and onAnswered settles that same record by
 * the result code, so the body has to be made before the answer arrives. The wagon objects that
 * come back go to the wagon's table.
 */
#include "net/requests/economy/WagonRequests.h"

#include "data/DataHelper.h"
#include "data/FindData.h"
#include "engine/core/JsonText.h"
#include "items/data/Items.h"
#include "items/screens/PopupRewardItem.h"
#include "net/V2Factory.h"
#include "ui/popups/PopupCreator.h"
#include "wagon/WagonDB.h"
#include "wagon/buffs/FunctionBuffData.h"

using namespace engine;

namespace GameServer {

namespace {

int syncWagon(const json::Value& object) { return FindData::syncData(DB::UnitData::Wagon, "WagonSyncWagonData", object); }

/// Rises with every step: combines the grade with the build-up.
std::int64_t wagonLevel()
{
    const auto* wagon = DB::table<DB::WagonDB>().getWagonData();
    // The grade fills the upper 32 bits and so outweighs the build-up: grade 2 with build-up 0
    // gives 8589934592, more than grade 1 with build-up 50 at 4294967346. The cast must come
    // before the shift, as a 32-bit int can't be shifted by 32. Without wagon data the level is 0.
    return wagon ? (std::int64_t(wagon->Grade) << 32) + wagon->BuildUp : 0;
}

}  // namespace

// The callback ignores its argument, because there is only one level to ask for.
void WagonStep::settleCutOff()
{
    CarriedEarnings::settleCutOff(CarriedEarnings::kWood, [](int) { return wagonLevel(); });
}

// Starts a new record at the present level and keeps it in wood_ for onAnswered; another call
// replaces the earlier record.
std::string WagonStep::body(const ValueMap&)
{
    const auto& wood = wood_.emplace(CarriedEarnings::kWood, ItemId::Wood, wagonLevel());
    return json::object({{"Wood", wood.getAmount().isZero() ? "0" : wood.getAmount().toSimpleString()}, {"WoodTimes", wood.getTimes()}});
}

int WagonStep::onParseResponseObject(const json::Value& object) { return syncWagon(object); }

class V2WagonUserDataList : public V2HttpData {
public:
    V2WagonUserDataList() : V2HttpData(Get, "api/User/Wagons/{PlayerId}") {}

protected:
    int onParseResponseList(const json::Value& list) override
    {
        return FindData::syncData(DB::UnitData::Wagon, "WagonSyncUserDataList", list);
    }
};

class V2WagonUpgrade : public WagonStep {
public:
    V2WagonUpgrade() : WagonStep("api/User/Wagons/Upgrade/{PlayerId}?userKey={UserKey}") {}
};

class V2WagonCollect : public V2Claim {
public:
    V2WagonCollect() : V2Claim(Post, "api/User/Wagons/Collect/{PlayerId}?userKey={UserKey}") {}

protected:
    int onParseResponseObject(const json::Value& object) override { return syncWagon(object); }

    int onParseResponseList(const json::Value& list) override
    {
        // An empty list opens no popup, and the buff is shown only if a popup was made. Either way
        // the result is 0.
        if (auto* rewards = list.Empty() ? nullptr : PopupCreator::createRewardPopup(list, {.showCollectBuffs = true}))
            rewards->showFunctionBuff(FunctionBuffType::Reward);
        return 0;
    }
};

class V2WagonAdReward : public V2Claim {
public:
    V2WagonAdReward() : V2Claim(Post, "api/User/Wagons/Advertise/{PlayerId}?userKey={UserKey}&rewardWood={WoodAmount:text}") {}

protected:
    int onParseResponseList(const json::Value& list) override
    {
        PopupCreator::createWoodPopup(list);
        return 0;
    }
};

namespace {

const RequestFamily family = {
    kind<V2WagonUserDataList>(V2Type::WagonUserDataList),
    kind<V2WagonUpgrade>(V2Type::WagonUpgrade),
    kind<V2WagonCollect>(V2Type::WagonCollect),
    kind<V2WagonAdReward>(V2Type::WagonAdReward),
};

}  // namespace

}  // namespace GameServer
