#pragma once

#include <initializer_list>
#include <memory>

/// When the server's clock reaches a new one. Each comes with all that are shorter.
enum class Turn { Minute, Hour, Day, Week };

/// The end of a turn: what stays open shows the new counts once the last copy of this is gone. Whoever asks the server for them
/// lets the answer keep one.
using Renewing = std::shared_ptr<void>;

/// Whoever keeps a count that ends with an hour, a day or a week says in its own source file how to renew it:
///     const RenewAt renewal(Turn::Hour, [] { TimeRewardManager::getInstance()->checkTimeReward(); });
///     const RenewAt renewal(Turn::Day, [](const Renewing& turn) { V2SM::getInstance()->send(V2Type::UserTowerCheck, [turn](int) {}); });
///     const RenewAt renewal(Turn::Day, {10054, 10056});  // asks the server for these lists
/// TimeManager notices the turn while a player plays, also after the background, and once. Marks for what ends or begins at any other
/// moment are looked after with each minute.
class RenewAt {
public:
    RenewAt(Turn turn, void (*renew)());
    RenewAt(Turn turn, void (*renew)(const Renewing& turn));
    RenewAt(Turn turn, std::initializer_list<int> commands);

    static void run(Turn longest, const Renewing& renewing);
};
