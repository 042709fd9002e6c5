#pragma once

#include "engine/core/Value.h"
#include "foundation/Manager.h"

#include <string>
#include <string_view>

/// Everything that the game keeps on the device: options, parties, and progress that the server doesn't have yet.
/// Every write survives if the process is killed.
class PlayerPrefs : public Manager<PlayerPrefs> {
public:
    int getForKey(std::string_view key, int fallback) const;
    float getForKey(std::string_view key, float fallback) const;
    bool getForKey(std::string_view key, bool fallback) const;
    std::string getForKey(std::string_view key, std::string_view fallback) const;
    std::string getForKey(std::string_view key, const char* fallback) const { return getForKey(key, std::string_view(fallback)); }
    std::string getForKey(std::string_view key, const std::string& fallback) const { return getForKey(key, std::string_view(fallback)); }

    void setForKey(std::string_view key, int value);
    void setForKey(std::string_view key, float value);
    void setForKey(std::string_view key, bool value);
    void setForKey(std::string_view key, std::string_view value);
    void setForKey(std::string_view key, const char* value) { setForKey(key, std::string_view(value)); }
    void setForKey(std::string_view key, const std::string& value) { setForKey(key, std::string_view(value)); }

    /// The same, by the type of the value. Only whole numbers, floats, bools and texts are stored.
    engine::Value getValueForKey(std::string_view key, const engine::Value& fallback) const;
    void setValueForKey(std::string_view key, const engine::Value& value);

    void resetKeyData(std::string_view key);  ///< written with the next write, or by saveLocalData()
    void saveLocalData();

    void resetSyncStageData();  ///< everything that the stage has earned since its last report
    void resetSyncDungeonData();
    void resetSyncResourceData();
    void resetDailyData();
    void resetAllData();  ///< everything that belongs to the account, not to the device

    void init() {}
    void reset() {}
};
