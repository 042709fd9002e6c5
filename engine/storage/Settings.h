#pragma once

#include "engine/core/Value.h"

/// Reads settings whatever type they were stored with. Only for this folder.
namespace engine::settings {

inline int getInt(const ValueMap& map, std::string_view key, int fallback)
{
    const Value* value = find(map, key);
    return value ? value->asInt() : fallback;
}

inline float getFloat(const ValueMap& map, std::string_view key, float fallback)
{
    const Value* value = find(map, key);
    return value ? float(value->asDouble()) : fallback;
}

inline bool getBool(const ValueMap& map, std::string_view key, bool fallback)
{
    const Value* value = find(map, key);
    return value ? value->asBool() : fallback;
}

inline std::string getText(const ValueMap& map, std::string_view key, std::string_view fallback)
{
    const Value* value = find(map, key);
    return value ? value->asText() : std::string(fallback);
}

}  // namespace engine::settings
