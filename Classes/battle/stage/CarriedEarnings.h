#pragma once

#include "engine/core/Callback.h"
#include "foundation/FloatsInteger.h"

#include <string>
#include <string_view>

/// Wood or kcoin that the stage hasn't reported yet, sent along with a purchase whose price may need it.
/// One write moves it from the play's counters into a note, so no other request sends it too. The answer settles the note.
/// If the game was killed or restarted before the answer, the next login does: the purchase succeeded if its level has been reached.
class CarriedEarnings {
public:
    struct Counters {
        std::string_view amount, times, notes;  ///< preferences; only wood has `times`
    };
    static const Counters kWood, kKCoin;

    /// Takes everything from the counters, for the purchase that raises an item from this level.
    CarriedEarnings(const Counters& counters, int item, std::int64_t level);

    const FloatsInteger& getAmount() const { return amount_; }
    int getTimes() const { return times_; }

    void settle(bool hasArrived) const;  ///< if it hasn't, returns it to the counters
    static void settleCutOff(const Counters& counters, const engine::Callback<std::int64_t(int item)>& levelOf);

private:
    CarriedEarnings(const Counters& counters, std::string_view note);
    std::string getNote() const;

    const Counters* counters_;
    int item_ = 0;
    std::int64_t level_ = 0;
    FloatsInteger amount_;
    int times_ = 0;
};
