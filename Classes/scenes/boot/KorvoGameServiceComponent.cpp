#include "scenes/boot/KorvoGameServiceComponent.h"

#include "engine/core/Format.h"
#include "engine/core/Json.h"
#include "engine/core/JsonText.h"
#include "engine/host/Host.h"
#include "net/ErrorHelper.h"
#include "net/QXServerManager.h"
#include "net/V2SM.h"
#include "scenes/KorvoSceneController.h"
#include "scenes/SceneNotice.h"
#include "ui/Request.h"
#include "ui/widgets/AnswerLook.h"

using namespace engine;
using GameServer::V2Type;

namespace {

constexpr int kServiceCommand = 10001;

enum VersionCheck : int { LetInDuringMaintenance = -1, Current = 0, UpdateRecommended = 1, UpdateEssential = 2 };

/// Assumed unless the server says otherwise: it is open, and accepts this version.
void assumeOpenService(QXServerManager& server)
{
    server.setServerState(ServerNormal);
    server.setIsMaster(false);
    server.setLimitGameVersion(server.getGameVersion());
    server.setRecomGameVersion(server.getGameVersion());
    server.setStopMessage({});
}

VersionCheck judge(const QXServerManager& server)
{
    const auto isBelow = [&](const std::string& version) { return KorvoGameServiceComponent::isOlder(server.getGameVersion(), version); };
    if (isBelow(server.getLimitGameVersion())) return UpdateEssential;
    if (server.serverState == ServerMaintenance && server.getIsMaster()) return LetInDuringMaintenance;
    return server.getRecommandState() != 0 && isBelow(server.getRecomGameVersion()) ? UpdateRecommended : Current;
}

}  // namespace

void KorvoGameServiceComponent::onAdd()
{
    assumeOpenService(*QXServerManager::getInstance());
    askForService();
}

// If the server has nothing to say, these assumptions hold. An unreadable answer may have said anything, so it is requested again.
void KorvoGameServiceComponent::askForService()
{
    const auto answered = [this](int code) {
        if (!getOwner()) return;
        if (code == common::JsonParserError) {
            SceneNotice::show(getOwner(), bootText("boot_network_title"), bootText("boot_network"),
                              {{"btn_retry", bootText("boot_retry"), [this] { askForService(); }}});
            return;
        }
        V2SM::getInstance()->send(V2Type::HttpGameVersion, ui::always(ifAlive(this, [this](int) { checkVersion(); })));
    };
    const auto* server = QXServerManager::getInstance();
    const std::string client = json::object({{"AppVersion", server->getGameVersion()}, {"DeviceId", server->getDeviceId()}});
    V2SM::getInstance()->sendCommand(kServiceCommand, client, ui::always(ifAlive(this, answered)));
}

void KorvoGameServiceComponent::checkVersion()
{
    if (!getOwner()) return;
    auto* server = QXServerManager::getInstance();
    server->versionCheckState = judge(*server);
    if (server->versionCheckState == UpdateEssential) server->setServerState(ServerUpdateNeeded);

    if (server->serverState == ServerNormal || server->versionCheckState == LetInDuringMaintenance) return end();
    KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Maintenance);
}

void KorvoGameServiceComponent::offerUpdate(Node* scene, Callback<void()> declined)
{
    if (QXServerManager::getInstance()->versionCheckState != UpdateRecommended) return declined();
    const auto openStore = [] { Host::openAddress(QXServerManager::getInstance()->getUpdateURL()); };
    SceneNotice::show(scene, bootText("boot_update_title"), bootText("boot_update_recommended"),
                      {{"btn_later", bootText("boot_later"), declined, AnswerLook::Leave},
                       {.name = "btn_update", .caption = bootText("boot_update"), .action = openStore, .closes = false}});
}

bool KorvoGameServiceComponent::isOlder(std::string_view version, std::string_view other)
{
    const auto numbersOf = [](std::string_view text) {
        std::vector<int> numbers;
        for (const std::string& field : fields(text, '.')) numbers.push_back(toInt(field));
        while (!numbers.empty() && numbers.back() == 0) numbers.pop_back();
        return numbers;
    };
    return numbersOf(version) < numbersOf(other);
}
