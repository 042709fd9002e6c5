#include "scenes/overlays/KorvoNetworkErrorComponent.h"

#include "app/GameEvents.h"
#include "engine/action/Actions.h"
#include "engine/scene/Events.h"
#include "foundation/FindComponent.h"
#include "net/FailedRequests.h"
#include "scenes/SceneNotice.h"

using namespace engine;

namespace {

const ComponentClass<KorvoNetworkErrorComponent> componentClass("KorvoNetworkErrorComponent");

}  // namespace

void KorvoNetworkErrorComponent::show()
{
    if (!panel_) {
        const SceneNotice::Choice again{
            .name = "btn_retry", .caption = bootText("boot_retry"), .action = [this] { retry(); }, .closes = false};
        panel_ = SceneNotice::show(getOwner(), bootText("boot_network_title"), bootText("boot_network"), {again});
        panel_->setName("NetworkError");
    }
    panel_->stopActions();
    panel_->setBusy(false);
}

void KorvoNetworkErrorComponent::hide()
{
    if (panel_) std::exchange(panel_, nullptr)->remove();
}

void KorvoNetworkErrorComponent::retry()
{
    constexpr float kPause = 2;  // spares a server that is just coming back
    const auto sendAgain = [this] {
        auto* record = FailedRequests::getInstance()->first();
        if (!record) return hide();
        Events::send(event::kRetryRequest, record);
    };
    panel_->setBusy(true);
    panel_->runAction(sequence({wait(kPause), call(sendAgain)}));
}
