/*
 * Buys and improves formation groups, and improves party passives. The group requests share a base
 * that stores the returned group in the formation table. The passive request works in two steps:
 * while it is built, it takes the carried kcoin and puts the amount into the path, and when the
 * answer comes, it settles that amount as accepted or not.
 */
#include "battle/stage/CarriedEarnings.h"
#include "data/DataHelper.h"
#include "engine/net/Http.h"
#include "foundation/VMHelper.h"
#include "net/Answers.h"
#include "net/V2Factory.h"
#include "party/PartyPassiveDB.h"

#include <optional>

using namespace engine;

namespace GameServer {

/// Buys a formation group or one of its levels. The answer contains the group.
class FormationGroupRequest : public V2HttpData {
protected:
    explicit FormationGroupRequest(std::string_view path) : V2HttpData(Post, path) {}

    // The result of storing becomes the result of the request, so for a level an unusable group
    // can count as a failure. Buying a group overrides this.
    int onParseResponseObject(const json::Value& object) override
    {
        return syncObject(DB::UnitData::FormationStat, "SyncFormationStatGroupData", object);
    }
};

class V2UserBuyFormationGroup : public FormationGroupRequest {
public:
    V2UserBuyFormationGroup() : FormationGroupRequest("api/User/ItemFormationGroups/Buy/{PlayerId}/{FormationGroupId}?userKey={UserKey}") {}

protected:
    /// The server has taken the price, whatever its answer says about the group.
    int onParseResponseObject(const json::Value& object) override
    {
        // Called for its storing alone. Passing its result on could make a paid purchase look
        // failed.
        FormationGroupRequest::onParseResponseObject(object);
        return 0;
    }
};

class V2UserBuildUpFomrationStat : public FormationGroupRequest {
public:
    V2UserBuildUpFomrationStat()
        : FormationGroupRequest("api/User/ItemFormationGroups/BuildUp/{PlayerId}/{FormationGroupId}?userKey={UserKey}")
    {
    }
};

/// Also reports the kcoin from the stage, because the price may need it.
class V2ItemPassiveBuildUp : public V2HttpData {
public:
    V2ItemPassiveBuildUp() : V2HttpData(Post, "api/User/ItemPassives/BuildUp/{PlayerId}/{Id}?userKey={UserKey}&Kcoin={Kcoin}") {}

protected:
    // Kcoin is not given by the caller but added to a copy of the parameters here, before the base
    // fills the path. The passive's level is read at this moment, so it is the level before the
    // improvement.
    HttpRequest build(const ValueMap& parameters) override
    {
        const int id = VMHelper::getInt(parameters, "Id");
        ValueMap withKCoin = parameters;
        withKCoin["Kcoin"] = kcoin_.emplace(CarriedEarnings::kKCoin, id, DB::table<DB::PartyPassiveDB>().getLevel(id)).getAmount().toInt();
        return V2HttpData::build(withKCoin);
    }

    // Relies on build having run, because kcoin_ must not be dereferenced while it is empty.
    // Settling gets true only for result code 0.
    void onAnswered() override { kcoin_->settle(getResultCode() == 0); }

private:
    // Keeps the reported amount from build until the answer. It is optional because id and level
    // are not known when the request is constructed.
    std::optional<CarriedEarnings> kcoin_;
};

namespace {

const RequestFamily family = {
    kind<V2UserBuyFormationGroup>(V2Type::UserBuyFormationGroup),
    kind<V2UserBuildUpFomrationStat>(V2Type::UserBuildUpFomrationStat),
    kind<V2ItemPassiveBuildUp>(V2Type::ItemPassiveBuildUp),
};

}  // namespace

}  // namespace GameServer
