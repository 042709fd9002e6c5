/*
 * Builds a host that answers the game's calls on a desktop with fixed values, SDL, the file system
 * and the test store. Reactions to the game, such as the login's success or an alert's yes, go
 * through post instead of being called inside the handler. The device id lives in a file in the
 * writable folder, and the login reads it from there again.
 */
#include "desktop/Phone.h"

#include "account/login/HostLogin.h"
#include "app/AlertView.h"
#include "desktop/Store.h"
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

// An error gives zeros for all sizes. The library itself would report the largest possible
// numbers, which would look like a huge disk.
std::filesystem::space_info disk()
{
    std::error_code error;
    const auto space = std::filesystem::space(Files::writablePath(), error);
    return error ? std::filesystem::space_info{} : space;
}

// The shift divides by 1,048,576 and rounds down, so 1,572,864 bytes are 1 MB. The clamp comes
// after it because the result can still exceed an int.
int megabytes(std::uintmax_t bytes) { return clampTo<int>(bytes >> 20); }

/// Addresses come from the server, so this only opens web and mail addresses, never files or programs.
void openInDesktop(const std::string& address)
{
    const bool allowed = address.starts_with("https://") || address.starts_with("http://") || address.starts_with("mailto:");
    if (!allowed || SDL_OpenURL(address.c_str()) != 0) log::warn("%s can't be opened", address);
}

}  // namespace

std::string deviceFile() { return Files::writablePath() + "device.id"; }

/// The file contains the id twice, so that a changed digit is noticed. Older files contain it once.
std::string deviceId()
{
    namespace fs = std::filesystem;
    constexpr std::size_t kLength = 36;
    const std::string path = deviceFile();
    std::error_code error;
    std::string id, again;
    // An id is made only if the file is surely missing. If its state can't be determined, `error`
    // is set and nothing is written, so an existing id isn't replaced.
    if (!fs::exists(path, error) && !error) {
        std::ifstream("/proc/sys/kernel/random/uuid") >> id;
        Files::write(path, id + "\n" + id + "\n");
    }
    // Set at each call, so that a file from an earlier run also becomes private to its owner. A
    // failure here doesn't stop the reading.
    fs::permissions(path, fs::perms::owner_read | fs::perms::owner_write, error);

    // The new id is read back from the file instead of being returned directly. Without the
    // clearing, a file that can't be opened would leave the generated id in place, and the game
    // would use an id that was not stored.
    id.clear();
    std::ifstream(path) >> id >> again;
    if (id.size() == kLength && id.find_first_not_of("0123456789abcdef-") == id.npos && (again.empty() || again == id)) return id;
    log::error("%s is damaged or can't be read. It is the key to the player's account, so it is not changed", path);
    return {};
}

std::unique_ptr<LocalHost> makePhone(bool hasWindow)
{
    auto phone = std::make_unique<LocalHost>();
    // The wrapper drops the arguments and holds its own copy of the function, because `answer` is
    // gone when the game calls.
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
    // This counts from `free`, but freeSpace reports `available`, which may leave out reserved
    // blocks. The two therefore need not add up to the total.
    answer(Host::Device, "busySpace", [] { return megabytes(disk().capacity - disk().free); });
    answer(Host::Activity, "getDeviceName", [] { return std::string("Desktop"); });
    answer(Host::Activity, "getAppVersion", [] { return std::string("1.0.0"); });
    answer(Host::Activity, "readClipboardText", [hasWindow] { return hasWindow ? Keyboard::getClipboard() : std::string(); });
    phone->set(Host::Activity, "loginSDK", [](const HostArguments& arguments) -> Result {
        // The kind is taken out before posting, so the lambda doesn't depend on the arguments. A
        // missing argument or one that isn't an int throws in the call itself.
        post([kind = std::get<int>(arguments.at(0))] { HostLogin::onLoginSdkSucc(deviceId(), "desktop", kind); });
        return {};
    });
    // A phone would load the native library again. Here, a restart can only go back to the logo.
    phone->set(Host::Activity, "restartApp", [](const HostArguments&) -> Result {
        post([] { KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Logo); });
        return {};
    });
    phone->set(Host::Alert, "show", [](const HostArguments&) -> Result {
        post(&AlertView::onPositive);
        return {};
    });
    Store::install(*phone);
    phone->onAddress = [hasWindow](const std::string& address) {
        log::info("opens %s", address);
        if (hasWindow) openInDesktop(address);
    };
    return phone;
}

}  // namespace desktop
