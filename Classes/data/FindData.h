#pragma once

#include "engine/core/Json.h"
#include "engine/core/Pending.h"
#include "data/UnitData.h"

#include <string_view>

/// Runs a data table's operation by its name.
class FindData {
public:
    /// Hands a server's answer to a table; gives the result code, 0 when all is well.
    static int syncData(DB::UnitData::Type type, std::string_view operation, const engine::json::Value& value) { (void)type, (void)operation, (void)value; PENDING("the data tables"); return 0; }
};
