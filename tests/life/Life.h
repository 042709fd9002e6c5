#pragma once

#include "tests/life/Habits.h"
#include "tests/life/Person.h"

#include <map>

namespace life {

/// A person with habits, and how often these succeed. README.md explains the diary.
class Life {
public:
    struct Tally {
        int tries = 0, successes = 0;
        double firstSuccess = 0;  ///< play time
        double lastTry = -1e9;    ///< real time
    };

    Life(server::Server& server, double secondsPerFrame, bool isOnSlowLine = false)
        : me_(server, secondsPerFrame, isOnSlowLine), server_(server)
    {
    }

    void begin();  ///< after the game has been launched
    void play(double seconds, int untilZone = 0);
    void tryEveryHabit();  ///< once, even if it isn't due
    void splurge();        ///< makes the purchases and tries the whims
    void comeBackAfter(double seconds);
    void deleteAccount();

    const std::vector<std::string>& getFaults() const { return me_.getFaults(); }
    double getPlayTime() const { return me_.getPlayTime(); }
    const std::map<int, int>& getDefeats() const { return me_.getDefeats(); }
    double getTimeOfZone(int zone) const;  ///< the play time when it was reached; infinite if it wasn't
    const Tally& getTally(std::string_view habit) { return tallies_[habit]; }
    std::vector<std::string_view> getFruitlessHabits();                         ///< includes purchases and whims
    double getLongestLull() const { return longestLull_; }                      ///< seconds of play without anything to buy, claim or win
    const std::map<int, double>& getGuideTimes() const { return guideTimes_; }  ///< seconds spent on each step of the guide chain

private:
    void performAll(std::span<const Habit> habits);
    bool isDue(const Habit& habit);
    void perform(const Habit& habit);
    void writeDiary(std::string_view deed) const;

    Person me_;
    server::Server& server_;
    std::map<std::string_view, Tally> tallies_;
    std::vector<double> zoneTimes_;
    std::map<int, double> guideTimes_;
    double lastSuccess_ = 0, longestLull_ = 0;
};

}  // namespace life
