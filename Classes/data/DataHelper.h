#pragma once

#include "data/UnitData.h"
#include "foundation/Singleton.h"

#include <memory>
#include <unordered_map>

namespace DB {

class DataHelperLoadListener {
public:
    virtual void onDataHelperProgress(int percent) = 0;  ///< called before each table, from 2 to 97

protected:
    ~DataHelperLoadListener() = default;
};

/// The registry of the data tables: creates one object of each type on first use, and loads them from the content database.
class DataHelper : public Singleton<DataHelper> {
public:
    UnitData* getUnitData(UnitData::Type type);  ///< null for a number without a table

    /// Loads every table from the working copy. If that can't be opened, the application ends. False if not all tables were loaded.
    bool initialize(DataHelperLoadListener* listener = nullptr);
    void clearDataBase();  ///< at a restart: the tables stay, but are empty until the next load

    /// Replaces the table of a type, for tests; null restores the original one.
    void setUnitData(UnitData::Type type, std::unique_ptr<UnitData> table);

    engine::ValueMap getParam() const { return parameters_; }
    void setParam(engine::ValueMap parameters) { parameters_ = std::move(parameters); }
    void setRequestHandler(engine::Callback<void()> handler) { requestHandler_ = std::move(handler); }
    void setDataCallback(MapCallback callback) { dataCallback_ = std::move(callback); }

private:
    bool loadTables(TSqliteConnection connection, DataHelperLoadListener* listener);

    engine::Callback<void()> requestHandler_;
    MapCallback dataCallback_;
    engine::ValueMap parameters_;
    std::unordered_map<UnitData::Type, std::unique_ptr<UnitData>> tables_;
};

/// A table with its typed operations: DB::table<SoundDB>().find(1001).
template <class Table>
Table& table()
{
    return dynamic_cast<Table&>(*DataHelper::getInstance()->getUnitData(Table::kType));
}

std::string serialize_array(const std::string* texts, int count);   ///< joined by commas
std::vector<std::string> deserialize_array(std::string_view text);  ///< a comma at the end adds no empty text

}  // namespace DB
