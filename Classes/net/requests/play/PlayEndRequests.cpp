/*
 * Builds a JSON report of a finished play, posts it and turns the answer into goal progress. The
 * build method gets the document from the subclass's takeReport and fills the address from its top
 * level, while body sends just its Body part. The answer handlers then credit goals from that same
 * kept report, so build has to run before both. A stage stores its report and resets its counters
 * before sending; the dungeon modes shape their Body in describe and reset the counters when the
 * answer is handled.
 */
#include "app/PlayerPrefs.h"
#include "app/TimeEventComponent.h"
#include "battle/stage/PlayCounters.h"
#include "battle/stage/StageController.h"
#include "data/FindData.h"
#include "engine/core/JsonText.h"
#include "engine/net/Http.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/storage/Preferences.h"
#include "events/missions/Goals.h"
#include "foundation/FindComponent.h"
#include "items/data/RewardList.h"
#include "net/V2Factory.h"
#include "party/FormationController.h"
#include "wagon/WoodController.h"

using namespace engine;
using namespace PlayCounters;

/// Closes a fight on the server, and reports everything that it has counted.
namespace GameServer {

namespace {

std::int64_t counted(std::string_view key) { return PlayerPrefs::getInstance()->getForKey(key, 0); }

FloatsInteger countedAmount(std::string_view key) { return FloatsInteger(PlayerPrefs::getInstance()->getForKey(key, "0")); }

// Whole tenths, cut off and not rounded: a stored 12.34 becomes 123.4 and is sent as 123.
int countedTenths() { return int(PlayerPrefs::getInstance()->getForKey(kPlayTime, 0.f) * 10); }

// The factor applies to the kills alone: 30 normal kills with a factor of 3 give a NormalMob of
// 90, and a factor of 0 blanks all three kinds. StageCount goes in as it is, so a mode that scales
// its stages must do so before the call.
json::Part fightBody(std::int64_t stages, int tenths, const Kills& kills, std::int64_t killFactor, const std::vector<json::Member>& earned)
{
    std::vector<json::Member> members = {
        {"StageCount", stages},
        {"PlayTime", tenths},
        {"NormalMob", counted(kills.normal) * killFactor},
        {"EliteMob", counted(kills.elite) * killFactor},
        {"BossMob", counted(kills.boss) * killFactor},
    };
    members.insert(members.end(), earned.begin(), earned.end());
    return json::object(members);
}

json::Part dungeonBody(std::int64_t stages, int tenths, std::int64_t killFactor)
{
    return fightBody(stages, tenths, kDungeonKills, killFactor, {{"Gold", "0"}});
}

bool isWon(const json::Value& answer) { return json::getInt(answer, "PlayResult") > 0; }

}  // namespace

/// The base of the five. An answer credits the goals of the report that was sent.
class PlayEnd : public V2HttpData {
protected:
    struct Outcome {
        int clear;
        int value;
    };

    PlayEnd() : V2HttpData(Post, "api/Play/User/End/{PlayerId}/{PlayId}/{Clear}/{PlayValue}?userKey={UserKey}") {}

    /// Null if the parameters don't say how the play went.
    virtual json::Document takeReport(const ValueMap& parameters) = 0;

    // Clear may be given as a bool or as a number, and a bool becomes 1 or 0. If either value is
    // ABSENT there is no outcome, and the callers then make no report.
    static std::optional<Outcome> readOutcome(const ValueMap& parameters)
    {
        const int clear =
            VMHelper::isBool(parameters, "Clear") ? VMHelper::getBool(parameters, "Clear") : VMHelper::getInt(parameters, "Clear");
        const int value = VMHelper::getInt(parameters, "PlayValue");
        if (clear == VMHelper::ABSENT || value == VMHelper::ABSENT) return {};
        return Outcome{clear, value};
    }

    // The play's id is read from the preference that the begin request filled under the same key.
    // The parts are written as text and parsed back, which gives a document that the request can
    // keep and read later.
    static json::Document makeReport(std::string_view idKey, Outcome outcome, const json::Part& body)
    {
        const std::string report =
            json::object({{"PlayId", counted(idKey)}, {"Clear", outcome.clear}, {"PlayValue", outcome.value}, {"Body", body}});
        return json::parse(report);
    }

    const json::Value& getReport() const { return report_; }
    // Reads the amounts as they were sent. The live counters won't do here, since by the time of
    // the answer they may be reset or have counted further.
    int sent(std::string_view name) const { return json::getInt(json::member(report_, "Body"), name); }

    // The caller picks the function that takes the kills, reportGoal or reportGoalToQuests. The
    // amounts already include the mode's kill factor.
    void reportKills(void (*report)(GoalType, int)) const
    {
        report(GoalType::NormalKills, sent("NormalMob"));
        report(GoalType::EliteKills, sent("EliteMob"));
        report(GoalType::BossKills, sent("BossMob"));
    }

private:
    HttpRequest build(const ValueMap& parameters) override
    {
        report_ = takeReport(parameters);
        // With no report there is no play to close, so an empty request is returned and the
        // address isn't built.
        if (report_.IsNull()) return {};

        ValueMap address;
        // Taken from the report and not from the parameters, because a resend must carry the id
        // and outcome of the old play.
        for (const char* name : {"PlayId", "Clear", "PlayValue"}) address[name] = json::getInt(report_, name);
        return V2HttpData::build(address);
    }

    std::string body(const ValueMap&) override { return json::text(json::member(report_, "Body")); }

    json::Document report_;
};

/// The stage's counters move into the report in one write, and the report stays on the device until it is answered. So anything earned
/// meanwhile counts towards the next report, and a game that was killed sends this one again; the server pays a play only once.
class V2EndStage : public PlayEnd {
    json::Document takeReport(const ValueMap& parameters) override
    {
        // A resend takes the stored report as it stands. It returns before the counters are read
        // or reset, so what the current play has counted isn't mixed in.
        if (VMHelper::getBool(parameters, "Unanswered")) return json::parse(Preferences::getText(kStageReport));
        const auto outcome = readOutcome(parameters);
        if (!outcome) return {};

        const auto wood = WoodController::getUnreported();
        const json::Part body =
            fightBody(counted(kStageCount), countedTenths(), kStageKills, 1,
                      {
                          {"Key", counted(kKeys)},
                          {"KCoin", countedAmount(kKCoin).toInt()},
                          {"Wood", wood.wood.toSimpleString()},
                          {"WoodTimes", wood.times},
                          {"TotalHeroBP", FormationController::getInstance()->getTotalHeroBP(ModeType::Stage).toSimpleString()},
                          {"Gold", "0"},
                      });
        // The body and the play's id are both read from the preferences, so the report has to be
        // complete before the reset below.
        json::Document report = makeReport(kStagePlayId, *outcome, body);

        Preferences::setText(kStageReport, json::text(report));
        PlayerPrefs::getInstance()->resetSyncStageData();
        // The scene may lack this component, and the stage may have no play data, so both steps
        // are skipped when the lookup gives null.
        if (auto* timer = FindComponent::find<TimeEventComponent>(Director::getScene(), "TimeEventComponent", true)) timer->resetPlayTime();
        // Counted when the report is made, whatever the outcome. A resend has returned above, so
        // it doesn't count the same play twice.
        if (auto* zone = StageController::getInstance()->getPlayStageData()) ++zone->PlayCount;
        return report;
    }

    int onParseResponseObject(const json::Value& object) override
    {
        if (!object.IsObject()) return -1;
        // Drops the stored report only if it is the one being answered. If another stage has ended
        // meanwhile, the stored text differs and must wait for its own answer.
        if (Preferences::getText(kStageReport) == json::text(getReport())) PlayerPrefs::getInstance()->setForKey(kStageReport, "");
        // An empty object still counts as an answer, so this check comes after the stored report
        // is dropped; it only skips the goals.
        if (object.ObjectEmpty()) return 0;

        // A won play is a cleared stage only if the report has a boss kill. The kills, keys and
        // KCoin below are credited whatever the result was.
        if (isWon(object) && sent("BossMob") > 0) reportGoal(GoalType::StagesCleared);
        reportKills(reportGoalToQuests);
        reportGoalToQuests(GoalType::KeysGained, sent("Key"));
        reportGoalToQuests(GoalType::KCoinGained, sent("KCoin"));
        return 0;
    }

    int onParseResponseList(const json::Value& list) override
    {
        return FindData::syncData(DB::UnitData::StageMode, "SyncUserStageEndPlay", list);
    }
};

/// A dungeon's counters stay until the answer; the result's popup shows the rewards.
class DungeonEnd : public PlayEnd {
protected:
    // Makes the Body for one mode. The tenths are the PlayTime parameter; the treasure and daily
    // modes ignore them and send the stored play time instead.
    virtual json::Part describe(Outcome outcome, int tenths) const = 0;

    static void clearCounters() { PlayerPrefs::getInstance()->resetSyncDungeonData(); }

private:
    json::Document takeReport(const ValueMap& parameters) override
    {
        const auto outcome = readOutcome(parameters);
        if (!outcome) return {};
        return makeReport(kDungeonPlayId, *outcome, describe(*outcome, VMHelper::getInt(parameters, "PlayTime")));
    }

    int onParseResponseList(const json::Value& list) override { return leaveToSender(list); }
};

class V2EndDungeonTreasure : public DungeonEnd {
    json::Part describe(Outcome, int) const override
    {
        // The factor of 0 sends every kind of kill as 0, so this mode reports its yield through
        // Key and Gold.
        return fightBody(counted(kDungeonCount), countedTenths(), kDungeonKills, 0,
                         {{"Key", counted(kTreasureCount)}, {"Gold", countedAmount(kTreasureGold).toSimpleString()}});
    }

    int onParseResponseObject(const json::Value& object) override
    {
        // An empty object ends with 0 and anything that isn't an object with -1; both leave the
        // counters and the goal alone.
        if (!json::hasMembers(object)) return object.IsObject() ? 0 : -1;
        FindData::syncData(DB::UnitData::Mode, "RenewSyncUserTreasureData", object);
        // One per answer with members: PlayResult isn't consulted in this mode.
        reportGoal(GoalType::TreasureDungeons);
        clearCounters();
        return 0;
    }
};

class V2EndDungeonBoss : public DungeonEnd {
    json::Part describe(Outcome outcome, int tenths) const override
    {
        // Stages are sent only if clear is above 0, and they aren't multiplied; the kills are
        // multiplied by the value in either case. With clear 1, value 2, 5 stages and 40 normal
        // kills, StageCount is 5 and NormalMob is 80.
        return dungeonBody(outcome.clear > 0 ? counted(kDungeonCount) : 0, tenths, outcome.value);
    }

    int onParseResponseObject(const json::Value& object) override
    {
        if (json::hasMembers(object)) FindData::syncData(DB::UnitData::Mode, "SyncUserBossData", object);
        if (isWon(object)) {
            // Credits the StageCount of the report, so a won answer to a report with 0 stages adds
            // 0.
            reportGoal(GoalType::BossDungeons, sent("StageCount"));
            reportKills(reportGoal);
        }
        clearCounters();
        return 0;
    }
};

class V2EndDungeonDaily : public DungeonEnd {
    json::Part describe(Outcome outcome, int) const override
    {
        // Any clear other than 1 makes the factor 0, which sends both stages and kills as 0. With
        // clear 1, value 3, 2 stages and 10 elite kills, StageCount is 6 and EliteMob is 30.
        const std::int64_t factor = outcome.clear == 1 ? outcome.value : 0;
        return dungeonBody(counted(kDungeonCount) * factor, countedTenths(), factor);
    }

    int onParseResponseObject(const json::Value& object) override
    {
        if (!json::hasMembers(object)) return object.IsObject() ? 0 : -1;
        FindData::syncData(DB::UnitData::Mode, "SyncUserDailyData", object);
        if (isWon(object)) {
            reportGoal(GoalType::DailyDungeons, sent("StageCount"));
            reportKills(reportGoalToQuests);
        }
        // A lost fight resets them too. The dungeon modes share these counters, so its counts
        // would otherwise run into the next dungeon's report.
        clearCounters();
        return 0;
    }
};

class V2EndDungeonTower : public DungeonEnd {
    json::Part describe(Outcome outcome, int tenths) const override
    {
        // Unlike the daily mode, this multiplies the kills by the value even when clear isn't 1.
        // With value 2, 4 stages and 10 normal kills, clear 1 sends 8 and 20, while clear 0 sends
        // 0 and 20.
        return dungeonBody(outcome.clear == 1 ? counted(kDungeonCount) * outcome.value : 0, tenths, outcome.value);
    }

    int onParseResponseObject(const json::Value& object) override
    {
        // An answer without members credits nothing and keeps the counters.
        if (!json::hasMembers(object)) return 0;
        if (isWon(object)) {
            reportGoal(GoalType::TowerFloors, sent("StageCount"));
            reportKills(reportGoalToQuests);
        }
        clearCounters();
        return 0;
    }
};

namespace {

const RequestFamily family = {
    kind<V2EndStage>(V2Type::EndStage),
    kind<V2EndDungeonTreasure>(V2Type::EndDungeonTreasure),
    kind<V2EndDungeonBoss>(V2Type::EndDungeonBoss),
    kind<V2EndDungeonDaily>(V2Type::EndDungeonDaily),
    kind<V2EndDungeonTower>(V2Type::EndDungeonTower),
};

}  // namespace

}  // namespace GameServer
