#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"

namespace DB {

namespace Struct {

struct DropInfoData {
    int Id = 0;
    int DropCode = 0;
    int ItemCategory = 0;
    int ItemId = 0;
    int Quantity = 0;
    int Rate = 0;  ///< in 1/10000
};

}  // namespace Struct

/// The possible drops of zones and dungeon levels. The server draws them; these rows are only for display.
class DropInfoDB : public UnitData {
public:
    static constexpr Type kType = DropInfo;

    DropInfoDB();
    void clear() override { drops_.clear(); }

    std::vector<Struct::DropInfoData*> getDropInfoList(int dropCode);  ///< by id

private:
    void load(const TSqliteConnection& connection) override;

    Rows<Struct::DropInfoData> drops_;
};

}  // namespace DB
