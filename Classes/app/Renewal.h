#pragma once

#include <initializer_list>
#include <memory>

/// The start of a minute, hour, day or week by the server's clock. Each of them is also the start of all shorter ones.
enum class Turn { Minute, Hour, Day, Week };

/// Lasts until the counts have been renewed: open screens show the new counts when its last copy is destroyed. A request for new counts
/// keeps a copy until it is answered.
using Renewing = std::shared_ptr<void>;

/// A count that ends with an hour, a day or a week is renewed by a line in its own source file:
///     const RenewAt renewal(Turn::Hour, [] { TimeRewardManager::getInstance()->checkTimeReward(); });
///     const RenewAt renewal(Turn::Day, [](const Renewing& turn) { V2SM::getInstance()->send(V2Type::UserTowerCheck, [turn](int) {}); });
///     const RenewAt renewal(Turn::Day, {10054, 10056});  // asks the server for these lists
/// TimeManager notices a new minute, hour, day or week once, only while the player plays, and also after a time in the background. Marks
/// for anything that begins or ends at another moment are updated every minute.
class RenewAt {
public:
    RenewAt(Turn turn, void (*renew)());
    RenewAt(Turn turn, void (*renew)(const Renewing& turn));
    RenewAt(Turn turn, std::initializer_list<int> commands);

    static void run(Turn longest, const Renewing& renewing);
};
