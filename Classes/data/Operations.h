#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Json.h"
#include "engine/core/Value.h"
#include "foundation/VMHelper.h"

#include <array>
#include <functional>
#include <tuple>
#include <vector>

namespace DB {

using Pointers = std::vector<void*>;
using Maps = std::vector<engine::ValueMap>;
using RowCallback = engine::Callback<void(void*)>;
using ListCallback = engine::Callback<void(Pointers&)>;
using MapCallback = engine::Callback<void(engine::ValueMap)>;
using MapsCallback = engine::Callback<void(Maps&)>;

template <class Row>
void* untyped(const Row* row)
{
    return const_cast<Row*>(row);
}

template <class Row>
Pointers untyped(const std::vector<Row*>& rows)
{
    Pointers pointers;
    pointers.reserve(rows.size());
    for (Row* row : rows) pointers.push_back(untyped(row));
    return pointers;
}

template <class Row>
std::vector<Row*> typed(const Pointers& pointers)
{
    std::vector<Row*> rows;
    rows.reserve(pointers.size());
    for (void* pointer : pointers) rows.push_back(static_cast<Row*>(pointer));
    return rows;
}

}  // namespace DB

/// The forms of named operations, and the only place where their untyped parameters are converted to those of a table's member functions.
namespace DB::Op {

template <int Index, class Signature>
struct Form {
    static constexpr int kIndex = Index;
    using Handler = std::function<Signature>;
};

using GetData = Form<0, void*(void*)>;
using GetList = Form<1, const Pointers&(void*)>;
using GetCnt = Form<2, int(void*)>;
using SetData = Form<3, int(void*)>;
using CreateData = Form<4, int(void*)>;
using PreloadData = Form<5, int(void*)>;
using CallbackData = Form<6, void(void*, const RowCallback&)>;
using CallbackList = Form<7, void(void*, const ListCallback&)>;
using Sync = Form<8, int(const engine::json::Value&)>;
using IsData = Form<9, bool(const engine::ValueMap&)>;
using GetMap = Form<10, const engine::ValueMap&(const engine::ValueMap&)>;
using GetMaps = Form<11, const Maps&(const engine::ValueMap&)>;
using SetMap = Form<12, int(const engine::ValueMap&)>;
using CallbackMap = Form<13, void(const engine::ValueMap&, const MapCallback&)>;
using CallbackMaps = Form<14, void(const engine::ValueMap&, const MapsCallback&)>;
using SetList = Form<15, void(const Pointers&)>;
using CallbackRows = Form<16, void(const Pointers&, const RowCallback&)>;
constexpr int kForms = 17;

namespace detail {

template <class Method>
struct Parameters;
template <class T, class R, class... A>
struct Parameters<R (T::*)(A...)> : std::type_identity<std::tuple<std::decay_t<A>...>> {};
template <class T, class R, class... A>
struct Parameters<R (T::*)(A...) const> : Parameters<R (T::*)(A...)> {};

template <class T>
constexpr bool kIsCallback = false;
template <class Signature>
constexpr bool kIsCallback<engine::Callback<Signature>> = true;

inline engine::ValueMap* mapOf(void* parameters) { return static_cast<engine::ValueMap*>(parameters); }
inline const engine::ValueMap& mapOf(const engine::ValueMap& parameters) { return parameters; }

template <class Wanted, class Map>
Wanted entry(Map&& map, const char* key)
{
    if constexpr (std::is_same_v<Wanted, int> || std::is_enum_v<Wanted>)
        return Wanted(VMHelper::getInt(map, key));
    else if constexpr (std::is_same_v<Wanted, bool>)
        return VMHelper::getBool(map, key);
    else if constexpr (std::is_same_v<Wanted, float>)
        return VMHelper::getFloat(map, key);
    else if constexpr (std::is_same_v<Wanted, double>)
        return VMHelper::getDouble(map, key);
    else
        return Wanted(VMHelper::getString(map, key));
}

template <class Wanted, class Input>
decltype(auto) whole(const Input& input)
{
    if constexpr (std::is_same_v<Wanted, Input>)
        return input;
    else if constexpr (std::is_same_v<Input, Pointers>)
        return typed<std::remove_pointer_t<typename Wanted::value_type>>(input);
    else if constexpr (std::is_same_v<Wanted, engine::ValueMap>)
        return input ? *mapOf(input) : engine::ValueMap();
    else
        return static_cast<Wanted>(input);
}

template <class Wanted, class Done>
Wanted completion(const Done& done)
{
    if constexpr (std::is_same_v<Wanted, Done>) {
        return done;
    } else {
        return [done](const auto& result, const auto&...) {
            auto pointers = untyped(result);
            done(pointers);
        };
    }
}

template <class Wanted, std::size_t Place, std::size_t Count, class Input, class... Done>
decltype(auto) argument(const std::array<const char*, Count>& keys, const Input& input, const Done&... done)
{
    if constexpr (Place < Count)
        return entry<Wanted>(mapOf(input), keys[Place]);
    else if constexpr (kIsCallback<Wanted>)
        return completion<Wanted>(done...);
    else
        return whole<Wanted>(input);
}

template <class Result, class Call>
Result result(Call call, Pointers& results)
{
    using Given = decltype(call());
    if constexpr (std::is_same_v<Given, Result>) {
        return call();
    } else if constexpr (std::is_void_v<Given> || std::is_void_v<Result>) {
        static_assert(std::is_void_v<Result> || std::is_same_v<Result, int>, "this form needs a result");
        call();
        return Result();
    } else if constexpr (std::is_same_v<Result, void*>) {
        return untyped(call());
    } else if constexpr (std::is_same_v<Result, const Pointers&>) {
        return results = untyped(call());
    } else {
        static_assert(!std::is_reference_v<Result> || std::is_reference_v<Given>, "the table must keep what it returns");
        return call();
    }
}

}  // namespace detail

/// The handler of a form that calls a member function. The function's first parameters are the map's entries with these keys. After those,
/// a Callback parameter gets the caller's callback, and any other gets what the caller passed: a copy of the map, the JSON value, a record
/// or a list of records.
template <int Index, class Result, class... Inputs, class Table, class Method, class... Keys>
std::function<Result(Inputs...)> handler(Form<Index, Result(Inputs...)>, Table* table, Method method, Pointers& results, Keys... names)
{
    using Wanted = typename detail::Parameters<Method>::type;
    static_assert(sizeof...(Keys) <= std::tuple_size_v<Wanted>, "more keys than parameters");

    return [table, method, &results, keys = std::array<const char*, sizeof...(Keys)>{names...}](Inputs... inputs) -> Result {
        const auto call = [&]<std::size_t... Place>(std::index_sequence<Place...>) -> decltype(auto) {
            return (table->*method)(detail::argument<std::tuple_element_t<Place, Wanted>, Place>(keys, inputs...)...);
        };
        return detail::result<Result>([&]() -> decltype(auto) { return call(std::make_index_sequence<std::tuple_size_v<Wanted>>()); },
                                      results);
    };
}

}  // namespace DB::Op
