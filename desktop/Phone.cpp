#include "desktop/Phone.h"

#include "account/login/HostLogin.h"
#include "app/AlertView.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Keyboard.h"
#include "engine/scene/Timing.h"
#include "engine/storage/Files.h"
#include "scenes/KorvoSceneController.h"

#include <SDL.h>

#include <filesystem>
#include <fstream>

using namespace engine;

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

std::filesystem::space_info disk()
{
    std::error_code error;
    const auto space = std::filesystem::space(Files::writablePath(), error);
    return error ? std::filesystem::space_info{} : space;
}

int megabytes(std::uintmax_t bytes) { return clampTo<int>(bytes >> 20); }

/// Addresses come from the server: nothing but the web and mail is opened, never a file or a program.
void openInDesktop(const std::string& address)
{
    const bool allowed = address.starts_with("https://") || address.starts_with("http://") || address.starts_with("mailto:");
    if (!allowed || SDL_OpenURL(address.c_str()) != 0) log::warn("%s can't be opened", address);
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
    answer(Host::Device, "freeSpace", [] { return megabytes(disk().available); });
    answer(Host::Device, "totalSpace", [] { return megabytes(disk().capacity); });
    answer(Host::Device, "busySpace", [] { return megabytes(disk().capacity - disk().free); });
    answer(Host::Activity, "getDeviceName", [] { return std::string("Desktop"); });
    answer(Host::Activity, "getAppVersion", [] { return std::string("1.0.0"); });
    answer(Host::Activity, "readClipboardText", [hasWindow] { return hasWindow ? Keyboard::getClipboard() : std::string(); });
    phone->set(Host::Activity, "loginSDK", [](const HostArguments& arguments) -> Result {
        post([kind = std::get<int>(arguments.at(0))] { HostLogin::onLoginSdkSucc(deviceId(), "desktop", kind); });
        return {};
    });
    // The desktop program loads no native library, so beginning again at the logo is all that a restart can mean.
    phone->set(Host::Activity, "restartApp", [](const HostArguments&) -> Result {
        post([] { KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Logo); });
        return {};
    });
    phone->set(Host::Alert, "show", [](const HostArguments&) -> Result {
        post(&AlertView::onPositive);
        return {};
    });
    phone->onAddress = [hasWindow](const std::string& address) {
        log::info("opens %s", address);
        if (hasWindow) openInDesktop(address);
    };
    return phone;
}

}  // namespace desktop
