#pragma once

#include "engine/core/Value.h"
#include "foundation/FloatsInteger.h"

#include <string>
#include <string_view>

/// Reads and writes parameter maps. A value is only returned in the type in which it was stored.
///
/// There are three kinds of maps. In one that may be changed, the fallback is stored if the key has no such value.
/// A read-only map is never changed. A pointer may be null, which reads as "nothing was passed": ABSENT, false or "empty".
class VMHelper {
public:
    static constexpr int ABSENT = 20200708;

    template <class Map>
    static int getInt(Map&& map, std::string_view key, int fallback = ABSENT)
    {
        return get(map, key, &engine::Value::isInt, fallback).getInt();
    }
    template <class Map>
    static float getFloat(Map&& map, std::string_view key, float fallback = ABSENT)
    {
        return get(map, key, &engine::Value::isFloat, fallback).getFloat();
    }
    template <class Map>
    static double getDouble(Map&& map, std::string_view key, double fallback = 0)
    {
        return get(map, key, &engine::Value::isDouble, fallback).getDouble();
    }
    template <class Map>
    static bool getBool(Map&& map, std::string_view key, bool fallback = false)
    {
        return get(map, key, &engine::Value::isBool, fallback).getBool();
    }
    template <class Map>
    static std::string getString(Map&& map, std::string_view key, std::string_view fallback = {})
    {
        return get(map, key, &engine::Value::isText, fallback).getText();
    }

    static void setInt(engine::ValueMap& map, std::string_view key, int value) { set(map, key, value); }
    static void setFloat(engine::ValueMap& map, std::string_view key, float value) { set(map, key, value); }
    static void setDouble(engine::ValueMap& map, std::string_view key, double value) { set(map, key, value); }
    static void setBool(engine::ValueMap& map, std::string_view key, bool value) { set(map, key, value); }
    static void setString(engine::ValueMap& map, std::string_view key, std::string value) { set(map, key, std::move(value)); }

    template <class Map>
    static bool isInt(const Map& map, std::string_view key)
    {
        return at(map, key).isInt();
    }
    template <class Map>
    static bool isFloat(const Map& map, std::string_view key)
    {
        return at(map, key).isFloat();
    }
    template <class Map>
    static bool isDouble(const Map& map, std::string_view key)
    {
        return at(map, key).isDouble();
    }
    template <class Map>
    static bool isBool(const Map& map, std::string_view key)
    {
        return at(map, key).isBool();
    }
    template <class Map>
    static bool isString(const Map& map, std::string_view key)
    {
        return at(map, key).isText();
    }

    template <class Map>
    static bool cmpInt(const Map& map, int value, std::string_view key)
    {
        return at(map, key) == engine::Value(value);
    }
    template <class Map>
    static bool cmpFloat(const Map& map, float value, std::string_view key)
    {
        return at(map, key) == engine::Value(value);
    }
    template <class Map>
    static bool cmpDouble(const Map& map, double value, std::string_view key)
    {
        return at(map, key) == engine::Value(value);
    }
    template <class Map>
    static bool cmpBool(const Map& map, bool value, std::string_view key)
    {
        return at(map, key) == engine::Value(value);
    }
    template <class Map>
    static bool cmpString(const Map& map, std::string_view value, std::string_view key)
    {
        return at(map, key) == engine::Value(value);
    }

    /// Whether both maps have the same number, truth value or text under the key.
    static bool cmp(const engine::ValueMap& a, const engine::ValueMap& b, std::string_view key);

    // Amounts are passed as texts: plain digits, or the exchange text of a large number.
    static bool isFloatsInteger(std::string_view text);
    static int stoi(std::string_view text);
    static FloatsInteger stofi(std::string_view text);
    static std::string sum(std::string_view a, std::string_view b);
    static std::string getString(std::string_view amount);  ///< as players see it

private:
    using Kind = bool (engine::Value::*)() const;

    static engine::Value get(engine::ValueMap& map, std::string_view key, Kind kind, engine::Value fallback);
    static engine::Value get(const engine::ValueMap& map, std::string_view key, Kind kind, engine::Value fallback);
    static engine::Value get(engine::ValueMap* map, std::string_view key, Kind kind, engine::Value fallback);
    static void set(engine::ValueMap& map, std::string_view key, engine::Value value);
    static const engine::Value& at(const engine::ValueMap& map, std::string_view key);  ///< an empty value if it is missing
    static const engine::Value& at(const engine::ValueMap* map, std::string_view key);
};
