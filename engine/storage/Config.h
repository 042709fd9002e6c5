#pragma once

#include "engine/core/Value.h"

#include <string_view>

namespace engine {

/// The start configuration, loaded once from "config/config.plist".
class Config {
public:
    static void load(std::string_view name = "config/config.plist");
    static void setOverrides(ValueMap values);  ///< values from the host, which override the file from the next load on
    static void addOverride(std::string_view key, Value value);
    static bool has(std::string_view key);
    static float getFloat(std::string_view key, float fallback = 0);
    static int getInt(std::string_view key, int fallback = 0);
    static bool getBool(std::string_view key, bool fallback = false);
    static std::string getText(std::string_view key, std::string_view fallback = {});
};

}  // namespace engine
