/*
 * Base fixture for tests of the data tables. A test writes its own SQL through load, feeds JSON to
 * a table's named operation through sync, and reduces the rows it reads back to one field with
 * each, so that a matcher checks values and order at once. A table swapped in by replaceTable is
 * recorded, and the destructor goes through that record.
 */
#pragma once

#include "data/DataHelper.h"
#include "data/Database.h"
#include "data/FindData.h"
#include "data/WorkingCopy.h"
#include "engine/storage/Files.h"
#include "items/data/UserResourceManager.h"
#include "tests/ContentDatabase.h"
#include "tests/GameTest.h"

/// Empty tables, and a working copy that the test fills.
class DataTest : public GameTest {
protected:
    using UnitData = DB::UnitData;

    DataTest()
    {
        allowWarning("no such table");  // a test creates only the tables and columns that it needs
        allowWarning("gives no column");
    }

    ~DataTest() override
    {
        for (const auto type : replaced_) registry().setUnitData(type, nullptr);
    }

    static DB::DataHelper& registry() { return *DB::DataHelper::getInstance(); }

    // A failed assertion returns from load alone; the test or constructor that called it goes on.
    static void load(const std::string& sql)
    {
        writeDatabase(DB::Database::getPath(), sql);
        ASSERT_TRUE(registry().initialize());
    }

    static int sync(UnitData::Type type, std::string_view operation, std::string_view json)
    {
        return FindData::syncData(type, operation, engine::json::parse(json));
    }

    template <class Row, class Member>
    static std::vector<int> each(const std::vector<Row*>& rows, Member member)
    {
        std::vector<int> values;
        for (Row* row : rows) values.push_back(row->*member);
        return values;
    }

    /// Replaces a type's own table until the test ends.
    template <class Table>
    Table& replaceTable(UnitData::Type type)
    {
        replaced_.push_back(type);
        registry().setUnitData(type, std::make_unique<Table>());
        // The cast is unchecked; it holds because the line above has just installed a Table for
        // this type.
        return static_cast<Table&>(*registry().getUnitData(type));
    }

private:
    std::vector<UnitData::Type> replaced_;
};
