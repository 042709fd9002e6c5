#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Small values that survive the process. Reading another kind than was written converts and never fails.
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

    static void flush();        ///< from then on a kill of the process loses nothing
    static void flushCounts();  ///< the same at a small part of the cost, for numbers that change all the time
    static void flushToDisk();  ///< waits for the disk: on the way to the background and at the end
    static void close();        ///< the next access opens the file of the writable path anew
};

}  // namespace engine
