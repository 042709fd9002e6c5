/*
 * Keeps one object per table type and runs the load that fills them. initialize() holds the
 * database's mutex throughout, encrypts and opens the working copy, and has loadTables() call
 * init() on the tables in the factory's order, up to the first failure. A restart only empties the
 * tables, and the next load fills the same objects again.
 */
#include "data/DataHelper.h"

#include "app/Reset.h"
#include "data/DataFactory.h"
#include "data/Database.h"

namespace {

const ResetAtRestart reset(Reset::Tables, [] { DB::DataHelper::getInstance()->clearDataBase(); });

}  // namespace

namespace DB {

UnitData* DataHelper::getUnitData(UnitData::Type type)
{
    if (const auto found = tables_.find(type); found != tables_.end()) return found->second.get();
    // A number without a table is stored as null too. clearDataBase() goes by the load order, so
    // it doesn't meet such an entry.
    return tables_.emplace(type, DataFactory::create(type)).first->second.get();
}

void DataHelper::setUnitData(UnitData::Type type, std::unique_ptr<UnitData> table)
{
    tables_[type] = table ? std::move(table) : DataFactory::create(type);
}

bool DataHelper::initialize(DataHelperLoadListener* listener)
{
    Database* database = Database::getInstance();
    const std::lock_guard lock(database->getMutex());

    database->initEncryptGameDB();
    const TSqliteConnection connection{database->openGameDB()};
    if (!connection.handle) {
        database->onExitApplication();
        return false;
    }
    const bool isLoaded = loadTables(connection, listener);
    database->closeGameDB();
    return isLoaded;
}

bool DataHelper::loadTables(TSqliteConnection connection, DataHelperLoadListener* listener)
{
    const auto order = DataFactory::getLoadOrder();
    for (std::size_t i = 0; i < order.size(); ++i) {
        // The divisor is one more than the number of tables, so 100 isn't reached here: with 39
        // tables the values run from 100 * 1 / 40 = 2 to 100 * 39 / 40 = 97.
        if (listener) listener->onDataHelperProgress(int(100 * (i + 1) / (order.size() + 1)));
        if (!getUnitData(order[i])->init(&connection)) return false;
    }
    return true;
}

void DataHelper::clearDataBase()
{
    for (const UnitData::Type type : DataFactory::getLoadOrder()) {
        if (tables_.contains(type)) getUnitData(type)->reset();
    }
}

std::string serialize_array(const std::string* texts, int count)
{
    std::string joined;
    for (int i = 0; i < count; ++i) joined.append(i > 0 ? "," : "").append(texts[i]);
    return joined;
}

std::vector<std::string> deserialize_array(std::string_view text)
{
    std::vector<std::string> texts;
    while (!text.empty()) {
        const std::size_t comma = text.find(',');
        texts.emplace_back(text.substr(0, comma));
        // After the last text there is no comma, so the rest is removed and the loop ends. "a,,b,"
        // gives "a", "" and "b".
        text.remove_prefix(comma == std::string_view::npos ? text.size() : comma + 1);
    }
    return texts;
}

}  // namespace DB
