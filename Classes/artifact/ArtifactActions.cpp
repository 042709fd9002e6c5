#include "app/Texts.h"
#include "artifact/ArtifactDB.h"
#include "events/missions/Goals.h"
#include "net/SyncResController.h"
#include "net/V2SM.h"
#include "ui/Request.h"

using GameServer::V2Type;

namespace DB {

namespace {

constexpr int kChangeRefused = 2;

/// Artifacts are paid for with relic stones and basic resources. The answer for the latter includes the number of slots.
void readPurse(engine::Callback<void()> done)
{
    SyncResController::getInstance()->syncRelic([done] { SyncResController::getInstance()->syncBasic(done); });
}

}  // namespace

// ---- Paid for after the answer

void ArtifactDB::itemBuy(int listNo, Done done)
{
    const auto* price = getBuyData(listNo);
    if (!price) return done(nullptr);
    V2SM::getInstance()->send(V2Type::ArtifactSlotBuy, [this, price = costOf(*price), done](int code) {
        if (code != 0) return restoreArtifact(done);
        Payment::take({price}).keep();
        done(nullptr);
    });
}

void ArtifactDB::itemCreate(Done done)
{
    const auto* price = getCreateData();
    if (!price) return done(nullptr);
    receive(V2Type::ArtifactSelect, {}, costOf(*price), 0, done);
}

void ArtifactDB::itemChange(int id, Done done)
{
    const Record* old = find(id);
    if (!old || !old->ArtifactChangeData) return done(nullptr);
    receive(V2Type::ArtifactChange, {{"ListNo", old->ListNo}}, costOf(*old->ArtifactChangeData), id, done);
}

void ArtifactDB::receive(V2Type request, const engine::ValueMap& parameters, Cost price, int replacedId, Done done)
{
    answer_ = {};
    V2SM::getInstance()->send(request, parameters, [this, price, replacedId, done](int code) {
        const Answer answer = std::exchange(answer_, {});
        Record* artifact = find(answer.artifactId);
        if (code == kChangeRefused && replacedId != 0) V2SM::getInstance()->replaceNotification(code, text("ui_0015_22"));
        if (code != 0 || !artifact) return restoreArtifact(done);

        if (price.itemId != answer.countedStone) Payment::take({price}).keep();
        if (Record* old = find(replacedId); old && old != artifact) removeArtifact(*old);
        equipArtifact(*artifact);
        finishChanges();
        done(artifact);
    });
}

/// The artifacts stay as they are until the server's list arrives.
void ArtifactDB::restoreArtifact(Done done)
{
    const auto finish = ui::waitFor(nullptr, [done](int) { done(nullptr); });
    const auto ended = ui::orElse(finish, [finish] { finish(-1); });
    readPurse([ended] { V2SM::getInstance()->send(V2Type::Artifacts, ended); });
}

// ---- Paid for in advance

void ArtifactDB::itemBuildUp(int id, Done done)
{
    const Record* artifact = find(id);
    if (!artifact || !artifact->IsOwned || !artifact->hasLevelsLeft()) return done(nullptr);
    const auto nextLevel = [](Record& raised) {
        ++raised.BuildUp;
        reportGoal(GoalType::ArtifactBuildUps);
    };
    raise(V2Type::ArtifactBuildUp, id, priceOf(artifact->BuildDataList), nextLevel, done);
}

void ArtifactDB::itemUpgrade(int id, Done done)
{
    const Record* artifact = find(id);
    if (!artifact || !artifact->IsOwned || !artifact->isDueForGradeUp()) return done(nullptr);
    const auto nextGrade = [](Record& raised) {
        ++raised.Grade;
        raised.BuildUp = 1;
        reportGoal(GoalType::ArtifactGradeUps);
    };
    raise(V2Type::ArtifactUpgrade, id, priceOf(artifact->UpgradeDataList), nextGrade, done);
}

void ArtifactDB::raise(V2Type request, int id, const Price& price, void (*apply)(Record&), Done done)
{
    const Payment payment = Payment::take(price);
    if (!payment) return done(nullptr);
    V2SM::getInstance()->send(request, {{"Id", id}, {"BuildUp", 1}}, [this, id, payment, apply, done](int code) {
        if (isShortage(code)) {
            payment.keep();
            return readPurse([done] { done(nullptr); });
        }
        Record* artifact = find(id);
        if (!payment.settle(code) || !artifact || !artifact->IsOwned) return done(nullptr);
        apply(*artifact);
        equipArtifact(*artifact);
        finishChanges();
        done(artifact);
    });
}

}  // namespace DB
