#include "app/PlayerPrefs.h"
#include "engine/net/Http.h"
#include "net/Answers.h"
#include "net/V2Factory.h"

using namespace engine;

namespace GameServer {

/// Buys a formation group or one of its levels, and answers with the group.
class FormationGroupRequest : public V2HttpData {
protected:
    explicit FormationGroupRequest(std::string_view path) : V2HttpData(Post, path) {}

    int onParseResponseObject(const json::Value& object) override
    {
        return syncObject(DB::UnitData::FormationStat, "SyncFormationStatGroupData", object);
    }
};

class V2UserBuyFormationGroup : public FormationGroupRequest {
public:
    V2UserBuyFormationGroup() : FormationGroupRequest("api/User/ItemFormationGroups/Buy/{PlayerId}/{FormationGroupId}?userKey={UserKey}") {}
};

class V2UserBuildUpFomrationStat : public FormationGroupRequest {
public:
    V2UserBuildUpFomrationStat()
        : FormationGroupRequest("api/User/ItemFormationGroups/BuildUp/{PlayerId}/{FormationGroupId}?userKey={UserKey}")
    {
    }
};

/// Brings along the kcoin that the stage has not reported yet, as the price may need it.
class V2ItemPassiveBuildUp : public V2HttpData {
public:
    V2ItemPassiveBuildUp() : V2HttpData(Post, "api/User/ItemPassives/BuildUp/{PlayerId}/{Id}?userKey={UserKey}&Kcoin={Kcoin}") {}

protected:
    HttpRequest build(const ValueMap& parameters) override
    {
        ValueMap withKCoin = parameters;
        withKCoin["Kcoin"] = sent_ = unreported().toInt();
        return V2HttpData::build(withKCoin);
    }

    // What was earned while the request was under way is still to be reported.
    int onParseResponseObject(const json::Value&) override
    {
        const FloatsInteger left = unreported() - sent_;
        if (left > 0)
            PlayerPrefs::getInstance()->setForKey(kUnreportedKey, left.toStrJSON());
        else
            PlayerPrefs::getInstance()->resetKeyData(kUnreportedKey);
        PlayerPrefs::getInstance()->saveLocalData();
        return 0;
    }

private:
    static constexpr std::string_view kUnreportedKey = "local.save.kcoin";
    static FloatsInteger unreported() { return FloatsInteger(PlayerPrefs::getInstance()->getForKey(kUnreportedKey, "0")); }

    int sent_ = 0;
};

namespace {

const EconomyFamily family = {
    kind<V2UserBuyFormationGroup>(V2Type::UserBuyFormationGroup),
    kind<V2UserBuildUpFomrationStat>(V2Type::UserBuildUpFomrationStat),
    kind<V2ItemPassiveBuildUp>(V2Type::ItemPassiveBuildUp),
};

}  // namespace

}  // namespace GameServer
