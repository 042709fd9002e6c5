/*
 * Loads the player's equipment, improves pieces, moves them between heroes and extracts them.
 * Improvements store the returned piece in the equipment table. Changes of wearer only check the
 * answer and store nothing, and the request for many changes at once takes them from the item
 * controller instead of the caller's parameters. Extraction hands its list to the same controller.
 */
#include "data/FindData.h"
#include "engine/core/JsonText.h"
#include "items/data/KorvoItemController.h"
#include "net/Answers.h"
#include "net/V2Factory.h"

using namespace engine;

namespace GameServer {

class V2CheckEquipmentItems : public V2HttpData {
public:
    V2CheckEquipmentItems() : V2HttpData(Post, "api/User/Equipments/Check/{PlayerId}?userKey={UserKey}") {}
};

/// An empty list is valid. An answer without a list leaves the bag unchanged.
class V2EquipmentItems : public V2HttpData {
public:
    V2EquipmentItems() : V2HttpData(Get, "api/User/Equipments/{PlayerId}") {}

protected:
    // The object is merely checked; the items are in the list.
    int onParseResponseObject(const json::Value& object) override { return checkObject(object); }
    // The list is passed on without a test for emptiness, so an empty bag reaches the table as
    // well.
    int onParseResponseList(const json::Value& list) override { return FindData::syncData(DB::UnitData::Equipment, "SyncItemList", list); }
};

/// The answer contains the improved piece.
class EquipmentGrowth : public V2HttpData {
protected:
    explicit EquipmentGrowth(std::string_view path) : V2HttpData(Post, path) {}

    // The result of storing is not passed on: the request returns 0 even if the object could not
    // be used.
    int onParseResponseObject(const json::Value& object) override
    {
        syncObject(DB::UnitData::Equipment, "SyncItemData", object);
        return 0;
    }
};

class V2EquipmentBuildUp : public EquipmentGrowth {
public:
    // Besides the piece to improve, the path names a second one to be consumed, so the caller has
    // to supply both record ids.
    V2EquipmentBuildUp()
        : EquipmentGrowth(
              "api/User/Equipments/BuildUp/{PlayerId}/{RecordId}/1?consumeUserEquipmentId={ConsumeEquipmentRecordId}&userKey={UserKey}")
    {
    }
};

class V2EquipmentUpgrade : public EquipmentGrowth {
public:
    V2EquipmentUpgrade() : EquipmentGrowth("api/User/Equipments/Upgrade/{PlayerId}/{RecordId}?userKey={UserKey}") {}
};

/// Changes who wears what. The calling hero applies the change.
class EquipmentChange : public V2HttpData {
protected:
    // A subclass adds its path; for a single change the ids in the path are all the server gets.
    explicit EquipmentChange(std::string_view path) : V2HttpData(Post, path) {}

    int onParseResponseObject(const json::Value& object) override { return checkObject(object); }
};

class V2EquipmentEquip : public EquipmentChange {
public:
    // Names both the piece and the hero, whereas taking off needs just the piece.
    V2EquipmentEquip() : EquipmentChange("api/User/Equipments/Equip/{PlayerId}/{RecordId}/{LinkHeroId}?userKey={UserKey}") {}
};

class V2EquipmentUnEquip : public EquipmentChange {
public:
    V2EquipmentUnEquip() : EquipmentChange("api/User/Equipments/Unequip/{PlayerId}/{RecordId}?userKey={UserKey}") {}
};

class V2EquipmentEquipAll : public EquipmentChange {
public:
    V2EquipmentEquipAll() : EquipmentChange("api/User/Equipments/Equip/All/{PlayerId}?userKey={UserKey}") {}

protected:
    // Makes one object for each changed piece. If the controller's map has 501 for hero 12 and 640
    // for hero 7, the list has two objects: UserEquipmentId 501 with LinkHeroId 12, and 640 with
    // 7. The parameters are not used. The map is only read, so it still has its entries after the
    // body is built, unlike the hero positions in PlacesRequest.
    std::string body(const ValueMap&) override
    {
        std::vector<json::Part> changes;
        for (const auto& [recordId, heroId] : KorvoItemController::getInstance()->getEquipmentChangeMap())
            changes.push_back(json::object({{"UserEquipmentId", recordId}, {"LinkHeroId", heroId}}));
        return json::list(changes);
    }

    // The single changes leave the list to the base; here it is checked too.
    int onParseResponseList(const json::Value& list) override { return checkList(list); }
};

class V2EquipmentExtract : public V2HttpData {
public:
    V2EquipmentExtract() : V2HttpData(Post, "api/User/Equipments/Extract/{PlayerId}/{RecordId}?userKey={UserKey}") {}

protected:
    // What was gained is handled entirely by the controller, and the request returns 0 in any
    // case.
    int onParseResponseList(const json::Value& list) override
    {
        KorvoItemController::getInstance()->handle12002(list);
        return 0;
    }
};

namespace {

const RequestFamily family = {
    kind<V2CheckEquipmentItems>(V2Type::CheckEquipmentItems), kind<V2EquipmentItems>(V2Type::EquipmentItems),
    kind<V2EquipmentBuildUp>(V2Type::EquipmentBuildUp),       kind<V2EquipmentUpgrade>(V2Type::EquipmentUpgrade),
    kind<V2EquipmentEquip>(V2Type::EquipmentEquip),           kind<V2EquipmentUnEquip>(V2Type::EquipmentUnEquip),
    kind<V2EquipmentEquipAll>(V2Type::EquipmentEquipAll),     kind<V2EquipmentExtract>(V2Type::EquipmentExtract),
};

}  // namespace

}  // namespace GameServer
