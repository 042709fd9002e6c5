/*
 * Works out which level of each buff type is in force and tells the delegates about it.
 * FunctionBuffDB adds its rows through addData() and writes their ExpireTime; levelsNow() derives
 * RemainTime and IsActive from that, and the getters for active buffs read the result. The result
 * is kept for the current time stamp, so whoever changes an ExpireTime must call
 * checkActiveDatas() afterwards. A timer compares the active list with the one last shown and
 * picks reload() or timeUpdate(). The rows belong to the table, so dailyReset() must run before
 * they are destroyed.
 */
#include "wagon/buffs/FunctionBuffController.h"

#include "app/Reset.h"
#include "app/TimeManager.h"
#include "app/TimeObject.h"
#include "data/Rows.h"
#include "scenes/KorvoSceneController.h"

#include <cmath>
#include <limits>
#include <ranges>

namespace {

const ResetAtRestart reset(Reset::Managers, [] { FunctionBuffController::getInstance()->dailyReset(); });

using Buff = FunctionBuffController::Buff;
using Scenes = KorvoSceneController;

constexpr float kTestSpeed = 20;
constexpr float kDungeonSpeed = 2;
constexpr float kLeagueSpeed = 1.5f;
constexpr int kWhole = 10000;

/// A level starts when the higher ones have ended.
void shareTime(const std::vector<Buff*>& levels)
{
    std::int64_t start = TimeManager::getInstance()->getTimeStamp();
    bool isFirst = true;
    // Runs from the highest level down. At time 100, with level 2 ending at 160 and level 1 at
    // 220, both get 60 seconds and level 2 is active.
    for (Buff* buff : levels | std::views::reverse) {
        buff->RemainTime = int(std::clamp<std::int64_t>(buff->ExpireTime - start, 0, std::numeric_limits<int>::max()));
        // The flag is used up only by a level with time left, so an ended higher level doesn't
        // keep a lower one from being active.
        buff->IsActive = buff->RemainTime > 0 && std::exchange(isFirst, false);
        // An ended level lies in the past and must not move the start back.
        start = std::max(start, buff->ExpireTime);
    }
}

}  // namespace

FunctionBuffController::FunctionBuffController() = default;
FunctionBuffController::~FunctionBuffController() = default;

float FunctionBuffController::getGameSpeed() const
{
    switch (Scenes::getInstance()->getPlaySceneType()) {
        case Scenes::Stage: {
            if (testSpeed_) return kTestSpeed;
            const Buff* speed = getActiveData(FunctionBuffType::GameSpeed);
            // A speed of zero or less would stop or reverse play, so the basic speed takes its
            // place.
            return speed && speed->FunctionDetails > 0 ? speed->FunctionDetails : basicSpeed_;
        }
        case Scenes::BossDungeon:
        case Scenes::RelicDungeon:
        case Scenes::DailyDungeon:
        case Scenes::Tower:
            return kDungeonSpeed;
        case Scenes::BattleLeague:
            return kLeagueSpeed;
        default:
            return basicSpeed_;
    }
}

int FunctionBuffController::getAutoTap() const
{
    const Buff* taps = getActiveData(FunctionBuffType::AutoTap);
    return taps && Scenes::getInstance()->getPlaySceneType() == Scenes::Stage ? int(taps->FunctionDetails) : 0;
}

/// Goes by the clock, not by frames, so time in the background counts as it does on the server.
const FunctionBuffController::Levels& FunctionBuffController::levelsNow() const
{
    const std::int64_t now = TimeManager::getInstance()->getTimeStamp();
    // Stores the new time and compares the old one, so several getters within one second share a
    // single calculation.
    if (std::exchange(judgedAt_, now) == now) return levels_;
    for (const auto& [type, levels] : levels_) shareTime(levels);
    return levels_;
}

Buff* FunctionBuffController::getActiveData(int type) const
{
    const auto levels = levelsNow().find(type);
    // levelsNow() returns levels_ itself, so its iterator can be compared with this end.
    if (levels == levels_.end()) return nullptr;
    const auto active = std::ranges::find_if(levels->second, &Buff::IsActive);
    return active == levels->second.end() ? nullptr : *active;
}

std::vector<Buff*> FunctionBuffController::getActiveList() const
{
    std::vector<Buff*> active;
    for (const auto& [type, levels] : levelsNow()) std::ranges::copy_if(levels, std::back_inserter(active), &Buff::IsActive);
    return DB::sortedBy(std::move(active), &Buff::Sorting);
}

std::vector<Buff*> FunctionBuffController::getActiveTypeList(int type) const
{
    // A copy, so erasing the ended levels leaves levels_ whole. Levels that still wait for a
    // higher one stay in.
    auto levels = levelsNow().contains(type) ? levels_.at(type) : std::vector<Buff*>();
    std::erase_if(levels, [](const Buff* buff) { return buff->RemainTime <= 0; });
    return levels;
}

Buff* FunctionBuffController::getFunctionBuffData(int type, int level) const
{
    const auto levels = levels_.find(type);
    if (levels == levels_.end()) return nullptr;
    const auto buff = std::ranges::find(levels->second, level, &Buff::FunctionLevel);
    return buff == levels->second.end() ? nullptr : *buff;
}

FloatsInteger FunctionBuffController::raise(int type, const FloatsInteger& amount) const
{
    const Buff* buff = getActiveData(type);
    // Calculated in ten-thousandths, which rounds off the float's error: a share of 0.2 turns 50
    // into 50 * 12000 / 10000 = 60.
    return buff ? amount * (kWhole + std::lround(buff->FunctionDetails * kWhole)) / kWhole : amount;
}

void FunctionBuffController::addTimeDelegate(SystemBuffDelegate* delegate)
{
    delegates_.add(delegate);
    // Without this a new delegate would stay empty until the set next changes.
    delegate->reload(getActiveList());
}

void FunctionBuffController::reloadDelegates()
{
    // Noted before the delegates are told, so the next tick compares with what they show.
    shown_ = getActiveList();
    delegates_.tell([this](SystemBuffDelegate& delegate) { delegate.reload(getActiveList()); });
}

void FunctionBuffController::addData(Buff* buff)
{
    // Made here and not in the constructor, since dailyReset() drops it and the next rows need a
    // new one.
    if (!timer_) timer_ = std::make_unique<TimeObject>(1.f, [this] { timeCurrent(); });
    // For a repeated type and level the first row stays.
    if (getFunctionBuffData(buff->FunctionType, buff->FunctionLevel)) return;
    auto& levels = levels_[buff->FunctionType];
    // Keeps the levels in ascending order, which shareTime() and getActiveTypeList() rely on.
    levels.insert(std::ranges::upper_bound(levels, buff->FunctionLevel, {}, &Buff::FunctionLevel), buff);
}

void FunctionBuffController::checkActiveDatas()
{
    // Forces a new calculation; otherwise a change within the same second would go unnoticed.
    judgedAt_ = 0;
    reloadDelegates();
}

void FunctionBuffController::timeCurrent()
{
    if (getActiveList() != shown_) return reloadDelegates();
    delegates_.tell([](SystemBuffDelegate& delegate) { delegate.timeUpdate(); });
}

void FunctionBuffController::syncFunctionBuffTime()
{
    if (timer_) timer_->restart();
    checkActiveDatas();
}

void FunctionBuffController::dailyReset()
{
    // The delegates stay registered, as they belong to the screens and not to the table.
    timer_.reset();
    levels_.clear();
    shown_.clear();
    basicSpeed_ = 1;
    testSpeed_ = false;
}
