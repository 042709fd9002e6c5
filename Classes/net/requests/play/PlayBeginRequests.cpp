/*
 * Starts a play on the server and stores the id that comes back, so that the request that ends the
 * play can name it. The shared base writes the answer's Id under the preference key that its
 * subclass handed over: the stage has its own key, while the four dungeon modes share one. The
 * stage request also gives the id to StageController, sets the stage count to zero and fills the
 * wave data from a list answer.
 */
#include "app/PlayerPrefs.h"
#include "battle/stage/PlayCounters.h"
#include "battle/stage/StageController.h"
#include "net/V2Factory.h"

using namespace engine;

/// Opens a fight on the server. The answer has the play's id, which is kept in the preferences until the play ends.
namespace GameServer {

class PlayBegin : public V2HttpData {
protected:
    static constexpr int kEmptyAnswer = 9001;

    PlayBegin(std::string_view path, std::string_view idKey) : V2HttpData(Post, path), idKey_(idKey) {}

    int onParseResponseObject(const json::Value& object) override
    {
        // An answer without members fails before the write, so the id of the previous play stays
        // in the preferences.
        if (!json::hasMembers(object)) return kEmptyAnswer;
        PlayerPrefs::getInstance()->setForKey(idKey_, json::getInt(object, "Id"));
        return 0;
    }

private:
    // A view owns no characters, so the key that is passed in must outlive the request.
    std::string_view idKey_;
};

struct V2BeginStage : PlayBegin {
    V2BeginStage()
        : PlayBegin("api/Play/User/Begin/{PlayerId}/{PlayType}/{Zone}/?userKey={UserKey}&beginValue={BeginValue}&endValue={EndValue}",
                    PlayCounters::kStagePlayId)
    {
    }

    int onParseResponseObject(const json::Value& object) override
    {
        // The base goes first: if it fails, neither the controller's play id nor the stage count
        // is touched.
        if (const int code = PlayBegin::onParseResponseObject(object)) return code;
        StageController::getInstance()->setPlayID(json::getInt(object, "Id"));
        PlayerPrefs::getInstance()->setForKey(PlayCounters::kStageCount, 0);  // the waves of an unfinished play don't count here
        return 0;
    }

    int onParseResponseList(const json::Value& list) override
    {
        // Returning before clearWaveData keeps the waves that are already loaded when the list is
        // empty.
        if (list.Empty()) return kEmptyAnswer;
        auto* stage = StageController::getInstance();
        stage->setWave(1);
        // addWaveData runs once for each item, so without this the new waves would join those of
        // the play before.
        stage->clearWaveData();
        for (const auto& wave : json::items(list))
            stage->addWaveData(json::getInt(wave, "Stage"), json::getInt(wave, "KeyCount"), json::getInt(wave, "KCoin"));
        return 0;
    }
};

// Only the address sets it apart from the level modes: {DungeonCode} stands where they have {Id}.
// The play id goes under the same key, so beginning a dungeon of one kind replaces the id left by
// another.
struct V2BeginDungeonTreasure : PlayBegin {
    V2BeginDungeonTreasure()
        : PlayBegin(
              "api/Play/User/Begin/{PlayerId}/{PlayType}/{DungeonCode}/?userKey={UserKey}&beginValue={BeginValue}&endValue={EndValue}",
              PlayCounters::kDungeonPlayId)
    {
    }
};

/// For modes that are entered with the id of a level.
struct LevelBegin : PlayBegin {
    LevelBegin()
        : PlayBegin("api/Play/User/Begin/{PlayerId}/{PlayType}/{Id}/?userKey={UserKey}&beginValue={BeginValue}&endValue={EndValue}",
                    PlayCounters::kDungeonPlayId)
    {
    }
};
struct V2BeginDungeonBoss : LevelBegin {};
struct V2BeginDungeonDaily : LevelBegin {};
struct V2BeginDungeonTower : LevelBegin {};

namespace {

const RequestFamily family = {
    kind<V2BeginStage>(V2Type::BeginStage),
    kind<V2BeginDungeonTreasure>(V2Type::BeginDungeonTreasure),
    kind<V2BeginDungeonBoss>(V2Type::BeginDungeonBoss),
    kind<V2BeginDungeonDaily>(V2Type::BeginDungeonDaily),
    kind<V2BeginDungeonTower>(V2Type::BeginDungeonTower),
};

}  // namespace

}  // namespace GameServer
