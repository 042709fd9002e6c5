#pragma once

#include "data/UnitData.h"

#include <memory>

namespace DB {

/// Knows the class of each table type, and the order in which the tables load.
class DataFactory {
public:
    static std::unique_ptr<UnitData> create(UnitData::Type type);  ///< null for a number without a table
    static std::vector<UnitData::Type> getLoadOrder();
};

}  // namespace DB
