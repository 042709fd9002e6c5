/*
 * Sends the player's collection bonuses as one flat JSON object. The entries of
 * CollectStatManager's rate map become members, whose names come from a table by collect type.
 */
#include "engine/core/Format.h"
#include "engine/core/JsonText.h"
#include "net/V2Factory.h"
#include "net/V2HttpSession.h"
#include "stats/CollectStatManager.h"
#include "stats/Stat.h"

using namespace engine;

namespace GameServer {

namespace {

constexpr std::pair<int, const char*> kCollectMembers[] = {
    {CollectType::Gold, "GoldCollect"},   {CollectType::Ruby, "RubyCollect"},       {CollectType::Key, "KeyCollect"},
    {CollectType::KCoin, "KCoinCollect"}, {CollectType::Offline, "OfflineCollect"}, {CollectType::Wood, "WoodCollect"},
    {CollectType::Stone, "StoneCollect"}, {CollectType::Relic, "RelicCollect"},
};

// A type that isn't in the table doesn't stop the report: its number goes into the name instead,
// so an unlisted 99 gives NONE_ERROR_Type:99.
std::string memberOf(int collectType)
{
    for (const auto& [type, member] : kCollectMembers) {
        if (type == collectType) return member;
    }
    return format("NONE_ERROR_Type:%d", collectType);
}

}  // namespace

/// Reports the player's present bonuses on income.
class V2UserUpdateStatCollect : public V2HttpData {
public:
    V2UserUpdateStatCollect() : V2HttpData(Post, "api/User/StatCollects/Change/{PlayerId}?userKey={UserKey}") {}

protected:
    std::string body(const ValueMap&) override
    {
        std::vector<json::Member> members = {{"Id", 0}, {"UserId", V2HttpSession::getInstance()->getPID()}};
        // The rate is added to the full rate, so a bonus of 0 is sent as kFullRate and not as 0.
        // Types without an entry in the map are left out of the body.
        for (const auto& [type, rate] : CollectStatManager::getInstance()->getStatRateMap())
            members.emplace_back(memberOf(type), STAT::kFullRate + rate);
        return json::object(members);
    }
};

namespace {

const RequestFamily family = {kind<V2UserUpdateStatCollect>(V2Type::UserUpdateStatCollect)};

}  // namespace

}  // namespace GameServer
