/*
 * Works out what each item adds to the player's income and sums it by kind of income. An update
 * replaces the item's entry in items_, sumRates then rebuilds rates_ from all entries, and
 * updateServer schedules a report. The report runs later through engine::post, so several changes
 * share one message, and it is sent only if a watched rate differs from the last one reported.
 */
#include "stats/CollectStatManager.h"

#include "app/Reset.h"
#include "data/DataHelper.h"
#include "engine/scene/Timing.h"
#include "net/V2SM.h"
#include "stats/CollectStatDB.h"

namespace {

constexpr int kIgnoredState = 3;
constexpr std::int64_t kLargestRate = 1'000'000'000;  // leaves room for the 100 % that its users add

// Only these rates are compared before a report. A change in any other type alone sends nothing,
// so a new type that the server must hear of belongs here too.
constexpr int kWatchedTypes[] = {
    CollectType::None,    CollectType::Gold, CollectType::Ruby,  CollectType::Key,   CollectType::KCoin,
    CollectType::Offline, CollectType::Wood, CollectType::Stone, CollectType::Relic,
};

bool isIgnored(int itemId, int state) { return itemId == 0 || state == kIgnoredState; }

// The sum is made in 64 bits and clamped before the cast, so large levels can't overflow the int.
void raise(int& rate, std::int64_t by) { rate = int(std::clamp(rate + by, -kLargestRate, kLargestRate)); }

const ResetAtRestart reset(Reset::Stats, [] { CollectStatManager::getInstance()->dailyReset(); });

}  // namespace

int CollectStatManager::getStatRate(int collectType) const
{
    const auto found = rates_.find(collectType);
    return found == rates_.end() ? 0 : found->second;
}

const DB::Struct::CollectTypeData* CollectStatManager::getCollectStatTypeData(int collectType) const
{
    return DB::table<DB::CollectStatDB>().findType(collectType);
}

void CollectStatManager::updateStat(int itemId, int grade, int count, int state)
{
    if (setItem(itemId, grade, count, state)) updateServer();
}

// The rates change at once, but the server hears of them only with the next report.
void CollectStatManager::updateStatWithoutSendServer(int itemId, int grade, int count, int state) { setItem(itemId, grade, count, state); }

void CollectStatManager::removeStat(int itemId, int grade, int state)
{
    if (isIgnored(itemId, state)) return;
    const auto item = items_.find(itemId);
    // A call for an earlier grade leaves the item's current bonus alone.
    if (item != items_.end() && item->second.grade == grade) items_.erase(item);
    sumRates();
    updateServer();
}

/// False if the item neither has nor had a bonus.
bool CollectStatManager::setItem(int itemId, int grade, int count, int state)
{
    if (isIgnored(itemId, state)) return false;
    const auto rows = DB::table<DB::CollectStatDB>().getStats(itemId, grade);
    // An item without rows still goes on if it had an entry, so that its old bonus is replaced by
    // nothing.
    if (rows.empty() && !items_.contains(itemId)) return false;

    // Replacing the whole entry drops the rates of the earlier grade. Rows of the same type then
    // add up: a basic rate of 200 and 50 per level give 350 at level 3, and 0 at level 0.
    Item& item = items_[itemId] = {grade, {}};
    for (const auto* row : rows)
        raise(item.rates[row->CollectType], count > 0 ? row->BasicRate + std::int64_t(row->BuildUpRate) * count : 0);
    sumRates();
    return true;
}

void CollectStatManager::sumRates()
{
    for (auto& [type, rate] : rates_) rate = 0;
    for (const auto& [id, item] : items_) {
        for (const auto& [type, rate] : item.rates) raise(rates_[type], rate);
    }
}

void CollectStatManager::updateServer()
{
    // The flag stays set until the report runs, so further calls before then post nothing more.
    if (std::exchange(isReportDue_, true)) return;
    engine::post([] { getInstance()->report(); });
}

void CollectStatManager::report()
{
    if (!std::exchange(isReportDue_, false)) return;  // there was a restart in between
    std::vector<int> rates;
    for (const int type : kWatchedTypes) rates.push_back(getStatRate(type));
    // After a reset reported_ is empty and can't equal the nine rates, so the first report goes
    // out even if all are 0.
    if (rates == reported_) return;
    reported_ = std::move(rates);
    V2SM::getInstance()->send(GameServer::V2Type::UserUpdateStatCollect);
}
