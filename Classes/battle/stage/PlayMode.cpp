#include "battle/stage/PlayMode.h"

#include "app/FinderLocaleManager.h"
#include "app/PlayerPrefs.h"
#include "battle/stage/PlayCounters.h"
#include "battle/stage/StageController.h"
#include "foundation/VMHelper.h"
#include "net/V2SM.h"
#include "scenes/KorvoSceneController.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"

#include <algorithm>

using namespace engine;
using GameServer::V2Type;

namespace {

struct PlayRequests {
    PlayType type;
    V2Type begin;
    V2Type end;
};

constexpr PlayRequests kPlayRequests[] = {
    {PlayType::Stage, V2Type::BeginStage, V2Type::EndStage},
    {PlayType::Treasure, V2Type::BeginDungeonTreasure, V2Type::EndDungeonTreasure},
    {PlayType::Boss, V2Type::BeginDungeonBoss, V2Type::EndDungeonBoss},
    {PlayType::Daily, V2Type::BeginDungeonDaily, V2Type::EndDungeonDaily},
    {PlayType::Tower, V2Type::BeginDungeonTower, V2Type::EndDungeonTower},
};

void send(V2Type PlayRequests::* step, const ValueMap& parameters, const PlayMode::Done& done)
{
    const auto type = PlayType(std::int16_t(VMHelper::getInt(parameters, "PlayType")));
    const auto* requests = std::ranges::find(kPlayRequests, type, &PlayRequests::type);
    if (requests == std::end(kPlayRequests)) return done(-1);
    V2SM::getInstance()->send(requests->*step, parameters, done);
}

}  // namespace

ModeType PlayMode::getModeType() { return ModeType(KorvoSceneController::getInstance()->getPlayModeType()); }

PlayType PlayMode::getPlayTypeByModeType(ModeType mode)
{
    switch (mode) {
        case ModeType::TreasureDungeon:
            return PlayType::Treasure;
        case ModeType::BossDungeon:
        case ModeType::RelicDungeon:
            return PlayType::Boss;
        case ModeType::DailyDungeon:
            return PlayType::Daily;
        case ModeType::Tower:
            return PlayType::Tower;
        default:
            return PlayType::Stage;
    }
}

void PlayMode::beginPlay(const ValueMap& parameters, Done done) { send(&PlayRequests::begin, parameters, done); }

void PlayMode::endPlay(const ValueMap& parameters, Done done) { send(&PlayRequests::end, parameters, done); }

void PlayMode::endPlayStage(Done done, bool noClear)
{
    auto* prefs = PlayerPrefs::getInstance();
    if (noClear && !prefs->getForKey(PlayCounters::kStageReport, "").empty()) {
        V2SM::getInstance()->send(V2Type::EndStage, {{"Unanswered", true}}, [prefs, done](int) {
            prefs->setForKey(PlayCounters::kStageReport, "");  // a refusal is an answer too
            endPlayStage(done, true);
        });
        return;
    }

    const int count = prefs->getForKey(PlayCounters::kStageCount, 0);
    auto* zone = noClear ? nullptr : StageController::getInstance()->getPlayStageData();
    if (zone) zone->MaxStage = std::max(zone->MaxStage, count);

    if (prefs->getForKey(PlayCounters::kStagePlayId, 0) == 0) return done(0);
    endPlay({{"PlayType", int(PlayType::Stage)}, {"PlayValue", count}, {"Clear", zone && count >= zone->StageCount}}, std::move(done));
}

bool PlayMode::checkPlayError(int code)
{
    if (code != 0) createErrorPopup();
    return code != 0;
}

void PlayMode::createErrorPopup()
{
    auto* notice =
        PopupCreator::createBasicNoticePopup(1, "", FinderLocaleManager::getInstance()->getString("%s_server_code.json", "stage_err"));
    if (notice)
        notice->onButton(ButtonPoint::Middle, [] { KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Stage); });
}
