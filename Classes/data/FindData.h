#pragma once

#include "data/UnitData.h"

/// Calls a data table's operation by its name:
///
///     auto* sound = FindData::get<DB::Struct::SoundData>(DB::UnitData::Sound, "GetSoundData", {{"Id", 1001}});
///
/// For a number without a table, returns null, 0 or an empty list, and passes the same to a callback.
class FindData {
public:
    using Type = DB::UnitData::Type;

    template <class Row>
    static Row* get(Type type, std::string_view name, engine::ValueMap parameters = {})
    {
        return static_cast<Row*>(getData(type, name, &parameters));
    }

    /// Returns a copy, which later operations don't change.
    template <class Row>
    static std::vector<Row*> list(Type type, std::string_view name, engine::ValueMap parameters = {})
    {
        return DB::typed<Row>(getList(type, name, &parameters));
    }

    /// Passes a server's answer to a table; returns the result code, 0 for success.
    static int syncData(Type type, std::string_view name, const engine::json::Value& answer);

    static void* getData(Type type, std::string_view name, void* parameters);
    static void* getData(Type type, std::string_view name, engine::ValueMap parameters);
    static const DB::Pointers& getList(Type type, std::string_view name, void* parameters);
    static const DB::Pointers& getList(Type type, std::string_view name, engine::ValueMap parameters);
    static int getCnt(Type type, std::string_view name, void* parameters);
    static int getCnt(Type type, std::string_view name, engine::ValueMap parameters);
    static void callbackData(Type type, std::string_view name, void* parameters, const DB::RowCallback& done = {});
    static void callbackData(Type type, std::string_view name, engine::ValueMap parameters, const DB::RowCallback& done = {});
    static void callbackList(Type type, std::string_view name, void* parameters, const DB::ListCallback& done = {});
    static void callbackList(Type type, std::string_view name, engine::ValueMap parameters, const DB::ListCallback& done = {});
};
