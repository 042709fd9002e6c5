#include "app/DeviceInfo.h"

#include "engine/host/Host.h"

using engine::Host;

std::string DeviceInfo::getUUID() { return Host::text(Host::Device, "getUUID"); }
std::string DeviceInfo::getSystemVersion() { return Host::text(Host::Device, "getSystemVersion"); }
std::string DeviceInfo::getDeviceModel() { return Host::text(Host::Device, "getDeviceModel"); }
std::string DeviceInfo::getDeviceName() { return Host::text(Host::Device, "getDeviceName"); }
std::string DeviceInfo::getGraphice() { return Host::text(Host::Device, "getGraphice"); }
std::string DeviceInfo::getCurrencyLanguageCode() { return Host::text(Host::Device, "getCurrencyLanguageCode"); }

int DeviceInfo::getDeviceMemory() { return Host::integer(Host::Device, "getDeviceMemory"); }
int DeviceInfo::getGraphiceMemory() { return Host::integer(Host::Device, "getGraphiceMemory", true); }
int DeviceInfo::getFreeDiskSpace() { return Host::integer(Host::Device, "freeSpace", true); }
int DeviceInfo::getTotalDiskSpace() { return Host::integer(Host::Device, "totalSpace", true); }
int DeviceInfo::getBusyDiskSpace() { return Host::integer(Host::Device, "busySpace", true); }
