#pragma once

#include "data/FindData.h"
#include "net/Answers.h"
#include "net/V2HttpData.h"

namespace GameServer {

/// Reads a list that goes unchanged into a data table.
class V2TableList : public V2HttpData {
protected:
    V2TableList(std::string_view path, DB::UnitData::Type table, std::string_view operation)
        : V2HttpData(Get, path), table_(table), operation_(operation)
    {
    }

    bool isComplete(const engine::json::Value&, const engine::json::Value& list) const override { return list.IsArray(); }
    int onParseResponseObject(const engine::json::Value& object) override { return checkObject(object); }
    int onParseResponseList(const engine::json::Value& list) override { return syncList(table_, operation_, list); }

    const DB::UnitData::Type table_;
    const std::string_view operation_;
};

/// A list that may be empty: no event is running, or nobody has joined it.
class V2EventTableList : public V2TableList {
protected:
    using V2TableList::V2TableList;

    int onParseResponseList(const engine::json::Value& list) override { return FindData::syncData(table_, operation_, list); }
};

}  // namespace GameServer
