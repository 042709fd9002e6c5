#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

#include <vector>

namespace DB::Struct::Shop::Contract {
struct UserData {
    int InUse = 0;            ///< not 0 once it is bought
    bool isCollected = true;  ///< there is no gift to collect now
};
}  // namespace DB::Struct::Shop::Contract

/// What the game asks of the shop's table.
class ShopAssistant : public Singleton<ShopAssistant> {
public:
    std::vector<DB::Struct::Shop::Contract::UserData*> getContractList() const
    {
        PENDING("the shop's table");
        return {};
    }
};
