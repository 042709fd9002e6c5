#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "purchase/VIPManager.h"

namespace DB {

/// The passes, and which ones the player owns.
class VIPDB : public UnitData {
public:
    static constexpr Type kType = VIP;

    VIPDB();
    void clear() override;

private:
    void load(const TSqliteConnection& connection) override;
    void syncOwned(const engine::json::Value& record);
    void syncBought(const engine::json::Value& answer);

    Rows<Struct::VIPData> passes_;
};

}  // namespace DB
