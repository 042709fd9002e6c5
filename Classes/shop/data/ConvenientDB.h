#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"

enum class ConvenientType { Trial = 1, NicknameChange = 4 };

namespace DB {

namespace Struct {

struct ConvenientData {
    int Id = 0;
    int RequestType = 0;
    int ItemCategory = 0;  ///< of the price
    int Price = 0;
    std::string Description;
};

}  // namespace Struct

/// The prices of services that the player pays for with a resource.
class ConvenientDB : public UnitData {
public:
    static constexpr Type kType = Convenience;

    ConvenientDB();
    void clear() override { prices_.clear(); }

    const Struct::ConvenientData* find(ConvenientType type) const { return prices_.find(int(type)); }
    void callbackAction(ConvenientType type, engine::Callback<void(const Struct::ConvenientData*)> done);  ///< null if it wasn't bought

private:
    void load(const TSqliteConnection& connection) override;
    void syncConvenient(const engine::json::Value& answer);

    int confirmedType_ = 0;  ///< set by the answer that is being handled
    Rows<Struct::ConvenientData, &Struct::ConvenientData::RequestType> prices_;
};

}  // namespace DB
