#include "battle/stage/CarriedEarnings.h"

#include "battle/stage/PlayCounters.h"
#include "engine/core/Format.h"
#include "engine/storage/Preferences.h"

using namespace engine;

const CarriedEarnings::Counters CarriedEarnings::kWood = {PlayCounters::kWood, PlayCounters::kWoodTimes, "local.save.carried.wood"};
const CarriedEarnings::Counters CarriedEarnings::kKCoin = {PlayCounters::kKCoin, {}, "local.save.carried.kcoin"};

namespace {

std::vector<std::string> notesOf(const CarriedEarnings::Counters& counters) { return split(Preferences::getText(counters.notes), ";"); }

FloatsInteger waitingIn(const CarriedEarnings::Counters& counters) { return FloatsInteger(Preferences::getText(counters.amount, "0")); }

}  // namespace

CarriedEarnings::CarriedEarnings(const Counters& counters, int item, std::int64_t level)
    : counters_(&counters), item_(item), level_(level), amount_(waitingIn(counters)), times_(Preferences::getInt(counters.times))
{
    for (const std::string& note : notesOf(counters)) {
        const CarriedEarnings earlier(counters, note);
        if (earlier.item_ == item) level_ = std::max(level_, earlier.level_ + 1);
    }
    Preferences::setText(counters.notes, Preferences::getText(counters.notes) + getNote());
    Preferences::remove(counters.amount);
    Preferences::remove(counters.times);
    Preferences::flush();
}

CarriedEarnings::CarriedEarnings(const Counters& counters, std::string_view note) : counters_(&counters)
{
    auto words = split(note, " ");
    words.resize(4);
    item_ = toInt(words[0]);
    level_ = toInt64(words[1]);
    amount_ = FloatsInteger(words[2]);
    times_ = toInt(words[3]);
}

std::string CarriedEarnings::getNote() const { return format("%d %lld %s %d;", item_, level_, amount_.toSimpleString(), times_); }

void CarriedEarnings::settle(bool hasArrived) const
{
    std::string others;
    for (const std::string& note : notesOf(*counters_)) {
        const CarriedEarnings other(*counters_, note);
        if (other.item_ != item_ || other.level_ != level_) others += other.getNote();
    }
    Preferences::setText(counters_->notes, others);
    if (!hasArrived && !amount_.isZero()) {
        Preferences::setText(counters_->amount, (waitingIn(*counters_) + amount_).toSimpleString());
        Preferences::setInt(counters_->times, Preferences::getInt(counters_->times) + times_);
    }
    Preferences::flush();
}

void CarriedEarnings::settleCutOff(const Counters& counters, const Callback<std::int64_t(int)>& levelOf)
{
    for (const std::string& note : notesOf(counters)) {
        const CarriedEarnings carried(counters, note);
        carried.settle(levelOf(carried.item_) > carried.level_);
    }
}
