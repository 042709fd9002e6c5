#include "desktop/Phone.h"

#include "engine/core/Log.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"

#include <SDL.h>
#include <spawn.h>

#include <filesystem>
#include <fstream>

using namespace engine;

extern char** environ;

namespace desktop {
namespace {

using Result = LocalHost::Result;

/// Made on the first start, and the same from then on.
std::string deviceId()
{
    constexpr std::string_view name = "device.id";
    const std::string path = Files::writablePath() + std::string(name);
    std::string id = Files::readText(path);
    if (!id.empty()) return id;
    std::ifstream("/proc/sys/kernel/random/uuid") >> id;
    Files::write(path, id);
    return id;
}

int freeMegabytes()
{
    std::error_code error;
    const auto space = std::filesystem::space(Files::writablePath(), error);
    return error ? 0 : static_cast<int>(space.available >> 20);
}

std::string clipboard()
{
    char* text = SDL_GetClipboardText();
    std::string result = text ? text : "";
    SDL_free(text);
    return result;
}

void openInDesktop(const std::string& address)
{
    std::string program = "xdg-open", argument = address;
    char* arguments[] = {program.data(), argument.data(), nullptr};
    pid_t child;
    if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ) != 0) log::warn("%s can't be opened", address);
}

}  // namespace

std::unique_ptr<LocalHost> makePhone(bool hasWindow)
{
    auto phone = std::make_unique<LocalHost>();
    const auto answer = [&](std::string_view type, std::string_view method, auto function) {
        phone->set(type, method, [function](const HostArguments&) -> Result { return function(); });
    };
    answer(Host::Device, "getUUID", deviceId);
    answer(Host::Device, "getSystemVersion", [] { return std::string(SDL_GetPlatform()); });
    answer(Host::Device, "getDeviceModel", [] { return std::string("Desktop"); });
    answer(Host::Device, "getDeviceName", [] { return std::string("Desktop"); });
    answer(Host::Device, "getDeviceMemory", SDL_GetSystemRAM);
    answer(Host::Device, "freeSpace", freeMegabytes);
    answer(Host::Activity, "getDeviceName", [] { return std::string("Desktop"); });
    answer(Host::Activity, "getAppVersion", [] { return std::string("1.0.0"); });
    answer(Host::Activity, "readClipboardText", [hasWindow] { return hasWindow ? clipboard() : std::string(); });
    phone->onAddress = [hasWindow](const std::string& address) {
        log::info("opens %s", address);
        if (hasWindow) openInDesktop(address);
    };
    return phone;
}

}  // namespace desktop
