/*
 * Claims one-time rewards and records what has been claimed. In most requests the answer's object
 * updates a table or manager, while its list holds the rewards, which are either shown at once or
 * left to the sender. The reward for time away takes two steps: one request stores the last time
 * online in the session, and a later one sends that time back with the wood amount and notes what
 * was granted. Two ad requests add nothing to the base but their paths.
 */
#include "engine/net/Http.h"
#include "events/rewards/OffRewardManager.h"
#include "events/rewards/TimeRewardManager.h"
#include "foundation/VMHelper.h"
#include "items/data/Items.h"
#include "net/Answers.h"
#include "net/V2Factory.h"
#include "net/V2HttpSession.h"

using namespace engine;

/// Rewards that are paid once: for milestones, tutorials, tips, cartoons, time spent away and ads.
namespace GameServer {

/// A milestone of the adventure pass.
class AdventureReward : public V2Claim {
protected:
    // The free and the VIP milestone differ in their path alone; both store their answer through
    // the same operation.
    explicit AdventureReward(std::string_view path) : V2Claim(Post, path) {}

    int onParseResponseObject(const json::Value& object) override
    {
        return syncObject(DB::UnitData::GameContent, "SyncUserAdventure", object);
    }
    int onParseResponseList(const json::Value& list) override { return leaveToSender(list); }
};

struct V2AdventurePathReward : AdventureReward {
    V2AdventurePathReward() : AdventureReward("api/User/GameContents/Do/{PlayerId}/{ContentNo}?userKey={UserKey}") {}
};
struct V2AdventurePathRewardVIP : AdventureReward {
    V2AdventurePathRewardVIP() : AdventureReward("api/User/GameContents/Do/Vip/{PlayerId}/{ContentNo}?userKey={UserKey}") {}
};

class V2DoUserTutorial : public V2HttpData {
public:
    V2DoUserTutorial() : V2HttpData(Post, "api/User/ContentTutorials/Do/{PlayerId}/{ContentTutorialId}?userKey={UserKey}") {}

protected:
    // One object feeds two operations on the same table. Their results are not passed on: the
    // answer fails with -1 only if it is no object at all.
    int onParseResponseObject(const json::Value& object) override
    {
        if (!object.IsObject()) return -1;
        syncObject(DB::UnitData::GameContent, "SyncUserComplete", object);
        syncObject(DB::UnitData::GameContent, "SyncUserTutorial", object);
        return 0;
    }
    // The rewards are not shown here, in contrast to tips and cartoons, so the sender of the
    // request has to deal with them.
    int onParseResponseList(const json::Value& list) override { return leaveToSender(list); }
};

class V2DoUserTip : public V2HttpData {
public:
    V2DoUserTip() : V2HttpData(Post, "api/User/ContentTips/Do/{PlayerId}/{ContentTipId}?userKey={UserKey}") {}

protected:
    // Storing the tip and showing its reward are independent: the object goes to the table, the
    // list to the popup.
    int onParseResponseObject(const json::Value& object) override { return syncObject(DB::UnitData::GameContent, "SyncUserTip", object); }
    int onParseResponseList(const json::Value& list) override { return showRewards(list); }
};

class V2DoUserCartoon : public V2HttpData {
public:
    V2DoUserCartoon() : V2HttpData(Post, "api/User/ContentCartoons/Do/{PlayerId}/{ContentCartoonId}?userKey={UserKey}") {}

protected:
    int onParseResponseObject(const json::Value& object) override { return syncObject(DB::UnitData::Cartoon, "SyncUserCartoon", object); }
    int onParseResponseList(const json::Value& list) override { return showRewards(list); }
};

/// Buys a convenience; the table gives the price back if the server refuses it.
class V2UserDoConvenience : public V2HttpData {
public:
    V2UserDoConvenience() : V2HttpData(Post, "api/User/Requests/Do/{PlayerId}/{RequestType}?userKey={UserKey}") {}

protected:
    // The result of storing the object becomes the result of the request.
    int onParseResponseObject(const json::Value& object) override
    {
        return syncObject(DB::UnitData::Convenience, "SyncConvenient", object);
    }
};

/// A reward for playing at this hour.
class V2DoUserTimeReward : public V2HttpData {
public:
    V2DoUserTimeReward() : V2HttpData(Post, "api/User/TimeRewardEvents/Request/{PlayerId}?userKey={UserKey}") {}

protected:
    int onParseResponseObject(const json::Value& object) override
    {
        // An object without members leaves the manager unchanged and counts as success. Otherwise
        // the manager's own result decides.
        return json::hasMembers(object) ? TimeRewardManager::getInstance()->syncUserTimeRewardData(object) : 0;
    }
    int onParseResponseList(const json::Value& list) override { return showRewards(list); }
};

/// When the player was last online, by the server's clock.
class V2UserOfftime : public V2HttpData {
public:
    V2UserOfftime() : V2HttpData(Get, "api/User/Infos/Offtime/{PlayerId}?userKey={UserKey}") {}

protected:
    // Guards onParseResponseList, which reads the third entry as a string without a test of its
    // own. A list of two entries, or one with a number in third place, is incomplete. The size is
    // tested first so that list[2] exists when it is read.
    bool isComplete(const json::Value&, const json::Value& list) const override
    {
        return json::items(list).size() >= 3 && list[2].IsString();
    }
    int onParseResponseObject(const json::Value& object) override { return checkObject(object); }
    int onParseResponseList(const json::Value& list) override
    {
        // The time is kept as the server's text and not parsed, so V2UserOffRewardDo can send back
        // the same characters.
        V2HttpSession::getInstance()->setLogoff(list[2].GetString());
        return 0;
    }
};

/// The reward for the time away.
class V2UserOffRewardDo : public V2HttpData {
public:
    // The path ends in an open logOff parameter. Its value is appended in path, so nothing may be
    // added to the string after it.
    V2UserOffRewardDo() : V2HttpData(Post, "api/User/OffRewards/Do/{PlayerId}?userKey={UserKey}&logOff=") {}

protected:
    // The base fills the placeholders first, then the two values that come from managers and not
    // from the caller are appended: the result ends in logOff=, the stored time, &rewardWood= and
    // the encoded amount. The time is the one V2UserOfftime puts into the session, so that request
    // has to be answered before this path is built.
    std::string path(const ValueMap& parameters) const override
    {
        return V2HttpData::path(parameters) + V2HttpSession::getInstance()->getLogoff() +
               "&rewardWood=" + urlEncode(OffRewardManager::getInstance()->getRewardWoodOnce().toStrJSON());
    }

    // At least one reward is expected; an answer with an empty list is incomplete.
    bool isComplete(const json::Value&, const json::Value& list) const override { return !json::items(list).empty(); }
    int onParseResponseObject(const json::Value& object) override { return checkObject(object); }
    int onParseResponseList(const json::Value& list) override
    {
        // The sender gets the whole list, and the loop below additionally notes three kinds of
        // reward in the manager.
        leaveToSender(list);
        auto* granted = OffRewardManager::getInstance();
        // Other categories are passed over here and reach the sender alone. Keys and kcoin are
        // converted to int, while wood is passed on unconverted, so a wood amount beyond the range
        // of int is not cut off at this point. With 2 keys and 5000000000 wood, setRewardKey gets
        // the number 2 and setRewardWood the full quantity.
        for (const auto& reward : RewardList(list).entries()) {
            if (reward.ItemCategory == ItemCategory::DungeonKey) granted->setRewardKey(VMHelper::stoi(reward.Quantity));
            if (reward.ItemCategory == ItemCategory::KCoin) granted->setRewardKCoin(VMHelper::stoi(reward.Quantity));
            if (reward.ItemCategory == ItemCategory::Wood) granted->setRewardWood(reward.Quantity);
        }
        return 0;
    }
};

/// The same reward again, for watching an ad.
class V2UserOffRewardAdv : public V2HttpData {
public:
    // Unlike the first claim, this path carries neither the time nor the wood amount.
    V2UserOffRewardAdv() : V2HttpData(Post, "api/User/OffRewards/Do/Advertise/{PlayerId}?userKey={UserKey}") {}
};

/// An ad has been watched to its end.
class V2SetAdvertiseRecord : public V2HttpData {
public:
    // The caller has to supply AdPlatform and RewardType along with the player's values.
    V2SetAdvertiseRecord() : V2HttpData(Post, "api/User/Advertises/Record/{PlayerId}/{AdPlatform}?userKey={UserKey}&advType={RewardType}")
    {
    }
};

class V2UserAdvertiseList : public V2HttpData {
public:
    V2UserAdvertiseList() : V2HttpData(Get, "api/User/Advertiserewards/{PlayerId}") {}

protected:
    int onParseResponseList(const json::Value& list) override
    {
        // An empty list is a success that does not touch the table, so records stored earlier
        // stay.
        return list.Empty() ? 0 : syncList(DB::UnitData::Advertise, "SyncUserAdvertiseList", list);
    }
};

namespace {

// Each class serves a single type here, so none has to look at its type when the answer comes.
const RequestFamily family = {
    kind<V2AdventurePathReward>(V2Type::AdventurePathReward),
    kind<V2AdventurePathRewardVIP>(V2Type::AdventurePathRewardVIP),
    kind<V2DoUserTutorial>(V2Type::DoUserTutorial),
    kind<V2DoUserTip>(V2Type::DoUserTip),
    kind<V2DoUserCartoon>(V2Type::DoUserCartoon),
    kind<V2UserDoConvenience>(V2Type::UserDoConvenience),
    kind<V2DoUserTimeReward>(V2Type::DoUserTimeReward),
    kind<V2UserOfftime>(V2Type::UserOfftime),
    kind<V2UserOffRewardDo>(V2Type::UserOffRewardDo),
    kind<V2UserOffRewardAdv>(V2Type::UserOffRewardAdv),
    kind<V2SetAdvertiseRecord>(V2Type::SetAdvertiseRecord),
    kind<V2UserAdvertiseList>(V2Type::UserAdvertiseList),
};

}  // namespace

}  // namespace GameServer
