#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Small values that are saved between runs. If a value is read with another type than it was written, it is converted; this never fails.
class Preferences {
public:
    static bool has(std::string_view key);
    static int getInt(std::string_view key, int fallback = 0);
    static float getFloat(std::string_view key, float fallback = 0);
    static bool getBool(std::string_view key, bool fallback = false);
    static std::string getText(std::string_view key, std::string_view fallback = {});

    static void setInt(std::string_view key, int value);
    static void setFloat(std::string_view key, float value);
    static void setBool(std::string_view key, bool value);
    static void setText(std::string_view key, std::string_view value);
    static void remove(std::string_view key);
    static void removePrefix(std::string_view prefix);

    static void flush();        ///< after this, killing the process loses nothing
    static void flushCounts();  ///< the same, but much faster, for numbers that change all the time
    static void flushToDisk();  ///< waits for the disk; for the way to the background and the end
    static void close();        ///< the next access opens the file in the writable path again
};

}  // namespace engine
