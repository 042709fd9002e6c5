#include "tests/life/Life.h"

#include "app/Texts.h"
#include "desktop/Hand.h"
#include "desktop/Standing.h"
#include "engine/storage/Config.h"
#include "events/missions/MissionController.h"
#include "net/V2HttpSession.h"
#include "server/Server.h"
#include "tests/life/Belongings.h"

using namespace engine;

namespace life {
namespace {

/// The most important ones first.
std::span<const Habit> habits()
{
    static const auto all = [] {
        std::vector<Habit> list;
        for (const auto family : {offerHabits(), growthHabits(), fightHabits()}) list.insert(list.end(), family.begin(), family.end());
        std::ranges::stable_sort(list, {}, &Habit::everySeconds);
        return list;
    }();
    return all;
}

}  // namespace

void Life::begin()
{
    Config::addOverride("option.menu", "all");  // with the slot that deletes the account
    Config::load();
    me_.intend("start");
    me_.enterGame();
    me_.wait(2);
    me_.goHome();
}

void Life::play(double seconds, int untilZone)
{
    const double end = getPlayTime() + seconds;
    while (getPlayTime() < end && !me_.hasGivenUp() && (untilZone == 0 || me_.zone() < untilZone)) {
        const double began = getPlayTime();
        const auto* guide = MissionController::getInstance()->getAcitveGuideData();
        const int step = guide ? guide->MissionNo : 0;
        const auto due = std::ranges::find_if(habits(), [this](const Habit& habit) { return isDue(habit); });
        due == habits().end() ? me_.wait(3) : perform(*due);
        me_.goHome();
        me_.intend("watching");
        guideTimes_[step] += getPlayTime() - began;
        if (me_.zone() > std::ssize(zoneTimes_)) zoneTimes_.resize(me_.zone(), getPlayTime());
    }
}

void Life::tryEveryHabit() { performAll(habits()); }

void Life::splurge()
{
    performAll(purchases());
    performAll(whims());
}

void Life::performAll(std::span<const Habit> habits)
{
    for (const Habit& habit : habits) {
        if (me_.hasGivenUp()) return;
        me_.waitUntil([] { return Person::sees("btn_option"); }, kMinute);  // the buttons are hidden during a boss fight
        perform(habit);
        me_.goHome();
    }
}

bool Life::isDue(const Habit& habit)
{
    constexpr double kWhileAsked = 180;
    const double pause = isAskedFor(habit.goal) ? kWhileAsked : habit.everySeconds;
    return me_.zone() >= habit.fromZone && Clock::seconds() >= tallies_[habit.name].lastTry + pause && me_.canTap(habit.way) &&
           (!habit.isCalledFor || habit.isCalledFor(me_));
}

void Life::perform(const Habit& habit)
{
    Tally& tally = tallies_[habit.name];
    me_.intend(habit.name);
    if (!habit.way.empty() && !me_.tap(habit.way, 2)) return writeDiary(format("%s: covered", habit.name));

    const bool hasSucceeded = habit.perform(me_);
    writeDiary(format("%s%s", habit.name, hasSucceeded ? "" : ": nothing"));
    if (!hasSucceeded && tally.successes == 0 && std::getenv("DIARY")) std::puts(me_.describeScreen().c_str());
    tally.lastTry = Clock::seconds();
    ++tally.tries;
    if (!hasSucceeded) return;
    if (tally.successes++ == 0) tally.firstSuccess = getPlayTime();
    longestLull_ = std::max(longestLull_, getPlayTime() - std::exchange(lastSuccess_, getPlayTime()));
}

void Life::comeBackAfter(double seconds)
{
    me_.intend("coming back");
    me_.stayAway(seconds);
    me_.wait(3);
    me_.enterGame();
    me_.goHome();
    writeDiary("back again");
}

void Life::deleteAccount()
{
    const auto id = GameServer::V2HttpSession::getInstance()->getPID();
    me_.intend("deleting the account");
    if (!me_.taps({"btn_option", "slot_delete", "edit_confirmation"})) return me_.giveUp("there is no way to it");
    desktop::type(text("ui_0076_13") + "\n");
    if (!me_.taps({"btn_delete", "btn_notice_middle"})) return me_.giveUp("it can't be confirmed");
    me_.wait(10);
    me_.enterGame();
    me_.goHome();
    if (server_.hasPlayer(id) || me_.zone() != 1) me_.giveUp("the player is still there");
}

double Life::getTimeOfZone(int zone) const { return zone <= std::ssize(zoneTimes_) ? zoneTimes_[zone - 1] : INFINITY; }

std::vector<std::string_view> Life::getFruitlessHabits()
{
    std::vector<std::string_view> names;
    for (const auto family : {habits(), purchases(), whims()}) {
        for (const Habit& habit : family) {
            if (tallies_[habit.name].successes == 0) names.push_back(habit.name);
        }
    }
    return names;
}

void Life::writeDiary(std::string_view deed) const
{
    if (!std::getenv("DIARY")) return;
    std::string line = format("%7.1f min  %-26s", getPlayTime() / 60, deed);
    for (const auto& [name, number] : desktop::clientStanding()) line += name == "id" ? "" : format(" %s %s", name, number.toString());
    std::puts(line.c_str());
    std::fflush(stdout);  // keeps the order with the log
}

}  // namespace life
