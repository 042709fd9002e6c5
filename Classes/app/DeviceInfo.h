#pragma once

#include <string>

/// What the phone reports about itself. Nothing is cached: every call asks again, and if an older host can't answer, the result is "" or 0.
class DeviceInfo {
public:
    static std::string getUUID();
    static std::string getSystemVersion();
    static std::string getDeviceModel();
    static std::string getDeviceName();
    static std::string getGraphice();
    static std::string getCurrencyLanguageCode();

    // In MiB.
    static int getDeviceMemory();
    static int getGraphiceMemory();
    static int getFreeDiskSpace();
    static int getTotalDiskSpace();
    static int getBusyDiskSpace();
};
