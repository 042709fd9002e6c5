#include "scenes/boot/KorvoMaintenanceComponent.h"

#include "engine/host/Host.h"
#include "foundation/FindComponent.h"
#include "foundation/VMHelper.h"
#include "net/QXServerManager.h"
#include "scenes/SceneNotice.h"
#include "scenes/boot/KorvoSceneRestart.h"

using namespace engine;

namespace {

using Choice = SceneNotice::Choice;

constexpr std::string_view kOtherDevice = "OtherDevice";  // the server's name for it

Choice restart(std::string_view caption, const ValueMap& data = {})
{
    return {"btn_restart", bootText(caption),
            [data] { KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Restart, data); }};
}

Choice link(std::string_view name, std::string_view caption, const std::string& address, int look)
{
    return {name, bootText(caption), [address] { Host::openAddress(address); }, look, false};
}

std::string reasonOf(Node* owner)
{
    const auto* scene = dynamic_cast<KorvoSceneBase*>(owner);
    return scene ? VMHelper::getString(scene->getData(), "ResultReference", "") : "";
}

const ComponentClass<KorvoMaintenanceComponent> componentClass("KorvoMaintenanceComponent");

}  // namespace

void KorvoMaintenanceComponent::onAdd()
{
    const auto* server = QXServerManager::getInstance();
    const ValueMap fromLogo = {{KorvoSceneRestart::kFromLogo, true}};
    const auto tell = [this](std::string_view title, std::string_view body, const std::string& details,
                             const std::vector<Choice>& choices) {
        SceneNotice::show(getOwner(), bootText(title), bootText(body) + (details.empty() ? "" : "\n\n" + details), choices);
    };

    switch (server->serverState) {
        case ServerMaintenance:
            return tell(
                "boot_maintenance_title", "boot_maintenance", server->getStopMessage(),
                {link("btn_community", "boot_community", server->getCommunityURL(), ButtonLook::Yellow), restart("boot_retry", fromLogo)});
        case ServerUpdateNeeded:
            return tell("boot_update_title", "boot_update_essential", {},
                        {SceneNotice::quit(), link("btn_update", "boot_update", server->getUpdateURL(), ButtonLook::Green)});
        case ServerUserBlocked:
            return tell("boot_notice", "boot_blocked", reasonOf(getOwner()), {SceneNotice::quit(), restart("boot_to_title")});
        case ServerSessionMismatch:
            return tell("boot_notice", reasonOf(getOwner()) == kOtherDevice ? "boot_other_device" : "boot_session_lost", {},
                        {restart("boot_to_title")});
        default:
            return tell("boot_notice", "boot_server_changed", {}, {restart("boot_restart", fromLogo)});
    }
}
