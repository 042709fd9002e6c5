#pragma once

#include "engine/core/Callback.h"
#include "foundation/FloatsInteger.h"

#include <string>
#include <string_view>

/// Wood or kcoin that the stage has not reported yet, on its way to the server with a purchase whose price may need it.
/// It moves from the play's counters into a note in one write, so no other request carries it too. The answer settles the note.
/// When a kill or a restart has cut the answer off, the next login does: the purchase has arrived if its level has been reached.
class CarriedEarnings {
public:
    struct Counters {
        std::string_view amount, times, notes;  ///< preferences; only wood counts its times
    };
    static const Counters kWood, kKCoin;

    /// Takes all that the counters hold, for the purchase that leads an item on from this level.
    CarriedEarnings(const Counters& counters, int item, std::int64_t level);

    const FloatsInteger& getAmount() const { return amount_; }
    int getTimes() const { return times_; }

    void settle(bool hasArrived) const;  ///< if not, it waits in the counters again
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
