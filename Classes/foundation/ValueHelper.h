/*
 * Offers two sets of static reads. Those that take a value return whatever its own getter gives,
 * without checking the type first. Those that take a map and a key also need a fallback, which is
 * returned for a missing key.
 */
#pragma once

#include "engine/core/Value.h"

#include <string>
#include <string_view>

/// Looks at values without changing them: reads by type, deep equality, a text for debugging. Nothing uses it yet.
class ValueHelper {
public:
    static bool tryGetBool(const engine::Value& value) { return value.getBool(); }
    static int tryGetInt(const engine::Value& value) { return value.getInt(); }
    static unsigned tryGetUInt(const engine::Value& value) { return value.getUnsigned(); }
    static double tryGetDouble(const engine::Value& value) { return value.getDouble(); }
    static std::string tryGetStr(const engine::Value& value) { return value.getText(); }

    static bool tryGetBool(const engine::ValueMap& map, std::string_view key, bool fallback);
    static int tryGetInt(const engine::ValueMap& map, std::string_view key, int fallback);
    static unsigned tryGetUInt(const engine::ValueMap& map, std::string_view key, unsigned fallback);
    static double tryGetDouble(const engine::ValueMap& map, std::string_view key, double fallback);
    static std::string tryGetStr(const engine::ValueMap& map, std::string_view key, std::string_view fallback);

    // Looks only for the key, not at the type of its value, so tryGetInt() may still return the
    // fallback for a key that exists.
    static bool isExistsKey(const engine::ValueMap& map, std::string_view key) { return map.contains(key); }
    static bool isExistsKey(const engine::ValueIntMap& map, int key) { return map.contains(key); }

    /// Nested lists are equal if they have the same members in any order.
    static bool isEqual(const engine::Value& a, const engine::Value& b);
    // Both maps need the same keys, and the values under them are compared with isEqual().
    static bool isEqualMap(const engine::ValueMap& a, const engine::ValueMap& b);
    static bool isEqualIntKeyMap(const engine::ValueIntMap& a, const engine::ValueIntMap& b);
    static bool isEqualVector(const engine::ValueList& a, const engine::ValueList& b, bool ordered);
    static bool isContainsValue(const engine::ValueList& list, const engine::Value& value);

    // The depth sets the indentation of members inside a container; anything below 1 counts as 1.
    // Texts of containers and plain values end with a comma and a line break, ready to be joined.
    static std::string getDumpString(const engine::Value& value, int depth = 1);
};
