#include "scenes/overlays/KorvoNetworkErrorComponent.h"

#include "foundation/FindComponent.h"
#include "net/FailedRequests.h"
#include "scenes/SceneNotice.h"

using namespace engine;

namespace {

const ComponentClass<KorvoNetworkErrorComponent> componentClass("KorvoNetworkErrorComponent");

}  // namespace

void KorvoNetworkErrorComponent::show(bool isTryingAgain)
{
    if (!panel_) {
        const SceneNotice::Choice again{.name = "btn_retry",
                                        .caption = bootText("boot_retry"),
                                        .action = [] { FailedRequests::getInstance()->tryAgain(); },
                                        .closes = false};
        panel_ = SceneNotice::show(getOwner(), bootText("boot_network_title"), bootText("boot_network"), {again});
        panel_->setName("NetworkError");
    }
    panel_->setBusy(isTryingAgain);
}

void KorvoNetworkErrorComponent::hide()
{
    if (panel_) std::exchange(panel_, nullptr)->remove();
}
