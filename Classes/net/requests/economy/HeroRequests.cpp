/*
 * Levels, upgrades, refunds and extracts heroes, and sends their places, skins and skills to the
 * server. One class covers the first three actions and chooses path, completeness test and answer
 * handling by its type. Extraction shows the stones gained and corrects the local stock of hero
 * stones. The two requests for places take their changes from the formation controller, and
 * building the body empties that collection.
 */
#include "engine/core/JsonText.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/PopupRewardItem.h"
#include "net/Answers.h"
#include "net/V2Factory.h"
#include "party/FormationController.h"
#include "stats/CollectStatManager.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

namespace GameServer {

/// Three requests about one hero: level-up, grade-up, and the refund of all levels.
class V3Hero : public V2Claim {
public:
    // This is the path for a level-up; setV2Type replaces it for the other two actions.
    V3Hero() : V2Claim(Post, "api/User/heroes/LevelUp/{PlayerId}/{Id}/{Level}?userKey={UserKey}") {}

    void setV2Type(V2Type type) override
    {
        // The type has to be stored because isComplete and both answer handlers depend on it.
        V2HttpData::setV2Type(type);
        // A level-up matches neither line and keeps the constructor's path. Setting the type back
        // to level-up would not restore that path, so one object should serve one type.
        if (type == V2Type::HeroUpgrade) setPath(Post, "api/User/heroes/upgrade/{PlayerId}/{Id}?userKey={UserKey}");
        if (type == V2Type::HeroRefund) setPath(Post, "api/User/heroes/Refund/{PlayerId}/{Id}?userKey={UserKey}");
    }

protected:
    bool isComplete(const json::Value& object, const json::Value& list) const override
    {
        return getV2Type() == V2Type::HeroLevelUp || V2Claim::isComplete(object, list);  // the answer to a level-up is empty
    }

    int onParseResponseObject(const json::Value& object) override
    {
        // A level-up has nothing to store, and the object of a failed answer must not reach the
        // hero table. Returning 0 adds no second error to the result code.
        if (getV2Type() == V2Type::HeroLevelUp || getResultCode() != 0) return 0;
        return syncObject(DB::UnitData::Hero, getV2Type() == V2Type::HeroUpgrade ? "SyncHeroUpgrade" : "SyncHeroData", object);
    }

    int onParseResponseList(const json::Value& list) override
    {
        if (getV2Type() == V2Type::HeroLevelUp) return 0;
        // Only the upgrade shows its rewards with bonuses; the refund shows them plain.
        return getV2Type() == V2Type::HeroUpgrade ? showRewardsWithBonuses(list) : showRewards(list);
    }
};

/// Shows the level stones, with the bonus on stones below them.
int showExtracted(const json::Value& list)
{
    // The popup may be null, in which case there is nothing to attach the bonus to.
    if (auto* popup = PopupCreator::createRewardPopup(list)) popup->showCollectBuff(CollectType::Stone);
    return 0;
}

class V2HeroExtract : public V2Claim {
public:
    V2HeroExtract() : V2Claim(Post, "api/User/heroes/Extract/{PlayerId}/{Id}/{Quantity}?userKey={UserKey}") {}

protected:
    int onParseResponseObject(const json::Value& object) override
    {
        // An id of 0 means that the answer names no hero stones, so the stock stays as it is. The
        // quantity comes from the server and is handed over as it stands.
        const int heroId = json::getInt(object, "HeroStoneId");
        if (heroId != 0) UserResourceManager::getInstance()->syncHeroStones(heroId, json::getInt(object, "Quantity"));
        return checkObject(object);
    }

    // Extracting a chosen hero has to yield something, so an empty list is an error and no popup
    // opens.
    int onParseResponseList(const json::Value& list) override { return list.Empty() ? -1 : showExtracted(list); }
};

/// Extracts all common heroes; the server selects them.
class V2HeroesExtracts : public V2HttpData {
public:
    V2HeroesExtracts() : V2HttpData(Post, "api/User/heroes/Extract/Under/{PlayerId}?userKey={UserKey}") {}

protected:
    int onParseResponseList(const json::Value& list) override
    {
        showExtracted(list);
        // The list serves just the popup, so the used hero stones are removed by the client's own
        // rule, which has to match the server's selection. After a failure they must stay, because
        // the server has not taken them.
        if (getResultCode() == 0) UserResourceManager::getInstance()->cleanHeroStoneGradeLte4();
        return 0;
    }
};

/// Sends the changes of position that the formation controller has collected.
class PlacesRequest : public V2HttpData {
protected:
    explicit PlacesRequest(std::string_view path) : V2HttpData(Post, path) {}

    // Gives the members of one hero's entry; body wraps them in an object and puts the objects in
    // a list.
    virtual std::vector<json::Member> describe(int heroId, int place) const = 0;

    std::string body(const ValueMap&) override
    {
        std::vector<json::Part> changes;
        for (const auto& [heroId, place] : FormationController::getInstance()->getChangeHeroState())
            changes.push_back(json::object(describe(heroId, place)));
        // Has to follow the loop, or there would be nothing to send. Because the changes are used
        // up here, body may be called just once for each sending: a second call finds an empty
        // collection. They are also gone if the request fails later.
        FormationController::getInstance()->clearHeroState();
        return json::list(changes);
    }
};

class V2HeroStates : public PlacesRequest {
public:
    V2HeroStates() : PlacesRequest("api/User/heroes/States/{PlayerId}?userKey={UserKey}") {}

protected:
    std::vector<json::Member> describe(int heroId, int place) const override
    {
        // The state follows from the place. Hero 7 at place 3 is sent as fighting; at place 0 the
        // same hero is sent as idle.
        return {{"HeroId", heroId}, {"PositionId", place}, {"ActiveState", place != 0 ? HeroState::Fighting : HeroState::Idle}};
    }
};

class V2HeroSupporter : public PlacesRequest {
public:
    V2HeroSupporter() : PlacesRequest("api/User/Heroes/Supporter/{PlayerId}?userKey={UserKey}") {}

protected:
    // The same collected pairs are used, but the place is sent as a support slot and without a
    // state.
    std::vector<json::Member> describe(int heroId, int place) const override { return {{"HeroId", heroId}, {"SupportSlot", place}}; }
};

class V2ChangeHeroSkin : public V2HttpData {
public:
    V2ChangeHeroSkin() : V2HttpData(Post, "api/User/heroes/Skin/{PlayerId}/{HeroId}/{ItemSkinId}?userKey={UserKey}") {}

protected:
    // Both parts of the answer are only checked. The new skin is not stored here, so that is up to
    // the sender.
    int onParseResponseObject(const json::Value& object) override { return checkObject(object); }
    int onParseResponseList(const json::Value& list) override { return checkList(list); }
};

class V2SkillBuildUp : public V2Claim {
public:
    V2SkillBuildUp() : V2Claim(Post, "api/User/Skills/BuildUp/{PlayerId}/{Id}?userKey={UserKey}") {}

protected:
    // The answer contains the skill's new data, which replaces nothing but goes through the
    // table's own operation.
    int onParseResponseObject(const json::Value& object) override { return syncObject(DB::UnitData::Skill, "SyncSkillData", object); }
};

namespace {

const RequestFamily family = {
    kind<V3Hero>(V2Type::HeroLevelUp),
    kind<V3Hero>(V2Type::HeroUpgrade),
    kind<V3Hero>(V2Type::HeroRefund),
    kind<V2HeroExtract>(V2Type::HeroExtract),
    kind<V2HeroesExtracts>(V2Type::HeroesExtracts),
    kind<V2HeroStates>(V2Type::HeroStates),
    kind<V2HeroSupporter>(V2Type::HeroSupporter),
    kind<V2ChangeHeroSkin>(V2Type::ChangeHeroSkin),
    kind<V2SkillBuildUp>(V2Type::SkillBuildUp),
};

}  // namespace

}  // namespace GameServer
