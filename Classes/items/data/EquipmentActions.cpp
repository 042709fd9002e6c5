// What the player does with equipment through the server. An answer looks its pieces up by id, because they may have gone meanwhile.

#include "app/FinderLocaleManager.h"
#include "engine/scene/Events.h"
#include "events/missions/Goals.h"
#include "hero/model/HeroEvents.h"
#include "items/data/AutoBuildup.h"
#include "items/data/EquipmentDB.h"
#include "items/data/KorvoItemController.h"
#include "items/data/Payment.h"
#include "net/SyncResController.h"
#include "net/V2SM.h"
#include "stats/StatManager.h"

#include <set>

namespace DB {

using GameServer::V2Type;
using Buildup = KorvoItemController::AutoBuildupKind;
namespace json = engine::json;

namespace {

constexpr int kFailed = -1;

// The codes that say that the device's pieces, or its purse, differ from the server's.
bool equipNeedsList(int code) { return code == 1; }
bool extractionNeedsList(int code) { return code == 2 || code == 4; }

KorvoItemController& facade() { return *KorvoItemController::getInstance(); }

void send(V2Type type, const engine::ValueMap& parameters, V2SM::Done done)
{
    V2SM::getInstance()->send(type, parameters, std::move(done));
}

// The answer's code is ignored, so the caller goes on even if the list couldn't be read.
void readListAgain(engine::Callback<void()> done)
{
    send(V2Type::EquipmentItems, {}, [done](int) { done(); });
}

void reloadStats(int recordId) { StatManager::getInstance()->reload(STAT::Category::Equipment, recordId); }

void clearAutoBuildup()
{
    facade().clearAutoBuildupMap(Buildup::Targets);
    facade().clearAutoBuildupMap(Buildup::Materials);
}

}  // namespace

void EquipmentDB::itemEquip(int recordId, int heroId, PieceDone done)
{
    // A piece that isn't in the list is refused without a request. A null piece is how these
    // actions report failure.
    if (!getUserItemData(recordId)) return done(nullptr);
    send(V2Type::EquipmentEquip, {{"RecordId", recordId}, {"LinkHeroId", heroId}}, [=, this](int code) {
        // The equip itself still counts as failed after the list has been read, and the caller is
        // told only once the pieces are up to date.
        if (equipNeedsList(code)) return readListAgain([done] { done(nullptr); });
        if (code != 0) return done(nullptr);
        reportGoal(GoalType::Equips, 1);
        done(getUserItemData(recordId));
    });
}

void EquipmentDB::itemUnEquip(int recordId, PieceDone done)
{
    if (!getUserItemData(recordId)) return done(nullptr);
    send(V2Type::EquipmentUnEquip, {{"RecordId", recordId}},
         [=, this](int code) { done(code == 0 ? getUserItemData(recordId) : nullptr); });
}

void EquipmentDB::itemEquipAll(CodeDone done)
{
    send(V2Type::EquipmentEquipAll, {}, [done](int code) {
        if (code != 0) return done(code);
        // Counts as one equip, however many pieces were put on.
        reportGoal(GoalType::Equips, 1);
        done(0);
        // Sent after `done`, and only on success. The hero's skill tab listens to it to draw its
        // values again.
        engine::Events::send(HeroEvent::StatsChanged);
    });
}

void EquipmentDB::itemBuildUp(int recordId, int materialId, PieceDone done)
{
    const Piece* piece = getUserItemData(recordId);
    const Piece* material = getUserItemData(materialId);
    // The piece must have a level left, and the material must be another piece that nobody wears.
    // Otherwise nothing is sent.
    if (!piece || !piece->hasLevelsLeft() || !material || material == piece || material->isWorn()) return done(nullptr);

    send(V2Type::EquipmentBuildUp, {{"RecordId", recordId}, {"ConsumeEquipmentRecordId", materialId}}, [=, this](int code) {
        if (code != 0) return done(nullptr);
        // The answer brings only a code here, so the device repeats the change itself: the
        // material goes, and the piece rises by one level.
        useUp(materialId);
        reportGoal(GoalType::EquipmentBuildUps, 1);
        Piece* raised = getUserItemData(recordId);
        if (raised) setBuildUp(*raised, raised->BuildUp + 1);
        // Follows the new level, so that the stats are computed from it.
        reloadStats(recordId);
        done(raised);
    });
}

void EquipmentDB::itemUpgrade(int recordId, PieceDone done)
{
    const Piece* piece = getUserItemData(recordId);
    // The price is taken before the request. An unknown piece gives an empty payment, which ends
    // the upgrade just like a price that can't be taken.
    const Payment payment = piece ? Payment::take(priceOf(piece->UpgradeDataList)) : Payment();
    if (!payment) return done(nullptr);

    // The next kind is read now, because the piece may be gone when the answer comes and the
    // pointer must not be used then.
    send(V2Type::EquipmentUpgrade, {{"RecordId", recordId}}, [=, this, nextId = piece->BasicData->NextEquipmentId](int code) {
        // Has to come before the returns below, so that the payment is settled whatever the code
        // is.
        payment.settle(code);
        // The server found too little where the device found enough, so the resources are synced
        // before the failure is reported.
        if (isShortage(code))
            return SyncResController::getInstance()->syncResourceByV2Type(V2Type::EquipmentUpgrade, [done] { done(nullptr); });
        if (code != 0) return done(nullptr);

        Piece* raised = getUserItemData(recordId);
        // If the piece has gone or the next kind is unknown, nothing changes on the device, and
        // `done` gets the piece as it is.
        if (const auto* next = findKind(nextId); raised && next) {
            // The piece keeps its id and becomes the next kind, at that kind's own grade and
            // level.
            setKind(*raised, *next, next->BasicGrade, next->BuildUp);
            reportGoal(GoalType::EquipmentGradeUps, 1);
            reloadStats(recordId);
        }
        done(raised);
    });
}

void EquipmentDB::itemExtract(int recordId, CodeDone done)
{
    if (!getUserItemData(recordId)) return done(kFailed);
    send(V2Type::EquipmentExtract, {{"RecordId", recordId}}, [=, this](int code) {
        if (code != 0) return done(code);
        reportGoal(GoalType::Extractions, 1);
        useUp(recordId);
        done(0);
    });
}

void EquipmentDB::itemExtractAll(CodeDone done)
{
    // The ids are copied when the request is made, so the answer uses up those pieces even if the
    // list has changed since.
    facade().send12002([this, done, recordIds = facade().getEquipmentExtractAllList()](int code) {
        // Unlike for a single extraction, these codes lead to a new list first. `done` then gets
        // the original code.
        if (extractionNeedsList(code)) return readListAgain([done, code] { done(code); });
        if (code != 0) return done(code);
        // Counts pieces and not requests: seven ids report seven extractions.
        reportGoal(GoalType::Extractions, int(recordIds.size()));
        for (const int recordId : recordIds) useUp(recordId);
        done(0);
    });
}

void EquipmentDB::itemAutoBuildup(int equipmentType, CodeDone done)
{
    // Pieces of an earlier run must not be mixed into this one.
    clearAutoBuildup();
    const AutoBuildup::Plan plan = AutoBuildup::plan(ofType(equipmentType));
    // Having nothing to raise is no failure: `done` gets 0 and no request is made.
    if (!plan.isWorthSending()) return done(0);

    // send12001() is given no pieces, so both maps have to be filled before the call.
    for (Piece* target : plan.targets) facade().addAutoBuildupMap(Buildup::Targets, target);
    for (Piece* material : plan.materials) facade().addAutoBuildupMap(Buildup::Materials, material);
    facade().send12001([done](int code) {
        // A failed run leaves no pieces behind in the maps. After a success they stay as they are.
        if (code != 0) clearAutoBuildup();
        // Only kFailed calls for a new list, other codes go straight to the caller.
        if (code != kFailed) return done(code);
        readListAgain([done] {
            // The notification is replaced after the list has been read and before `done`, so the
            // caller already finds the new text in place.
            V2SM::getInstance()->replaceNotification(kFailed, FinderLocaleManager::getInstance()->getServerCode("enhance", kFailed));
            done(kFailed);
        });
    });
}

// Applies the steps that the server reports and fills the target map again from them, so it holds
// the pieces really raised and not the planned ones.
void EquipmentDB::syncAutoItemUpgradeList(const json::Value& list)
{
    clearAutoBuildup();
    // A set, so that a material named in several steps is used up once.
    std::set<int> usedUp;
    for (const json::Value& step : json::items(list)) {
        const int level = json::getInt(step, "BuildUp"), materialId = json::getInt(step, "ConsumeUserEquipmentId");
        // Level 0 marks a step to be skipped, and its material is kept.
        if (level == 0) continue;
        if (getUserItemData(materialId)) usedUp.insert(materialId);

        Piece* target = getUserItemData(json::getInt(step, "TargetUserEquipmentId"));
        if (!target) continue;
        // Several steps can name the same target. With levels 2, 4 and 3 it ends at 4, and a level
        // already reached is never lowered.
        setBuildUp(*target, std::max(level, target->BuildUp));
        facade().addAutoBuildupMap(Buildup::Targets, target);
        reportGoal(GoalType::EquipmentBuildUps, 1);
    }

    // Materials go only after the whole list has been read, so lookups in later steps don't depend
    // on earlier removals.
    for (const int recordId : usedUp) useUp(recordId);
    // Stats are reloaded last, when the levels are final, so a target raised by several steps
    // isn't recomputed at each of them.
    for (const auto& [kind, targets] : facade().getAutoBuildupMap(Buildup::Targets)) {
        for (const Piece* target : targets) reloadStats(target->Id);
    }
}

}  // namespace DB
