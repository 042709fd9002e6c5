#include "scenes/download/KorvoSceneDownload.h"

#include "engine/action/Actions.h"
#include "scenes/ProgressStrip.h"
#include "scenes/SceneNotice.h"
#include "scenes/Scenery.h"
#include "scenes/download/CDNController.h"

using namespace engine;

namespace {

const SceneClass<KorvoSceneDownload> sceneClass(KorvoSceneController::Download);

constexpr float kQuickCheckSeconds = 0.5f;  // only a longer check is shown
constexpr float kFullBarSeconds = 0.6f;

CDNController* cdn() { return CDNController::getInstance(); }

std::string stepText(const DownloadStatus& status)
{
    switch (status.step) {
        case DownloadStatus::Downloading:
            return format(bootText("CDN_0102"), status.pack, status.packs);
        case DownloadStatus::Installing:
            return format(bootText("CDN_0103"), status.pack, status.packs);
        case DownloadStatus::Restarting:
            return bootText("CDN_0104");
        case DownloadStatus::Done:
            return bootText("CDN_0105");
        default:
            return bootText("CDN_0101");
    }
}

std::string faultText(DownloadFault fault)
{
    switch (fault) {
        case DownloadFault::Damaged:
            return bootText("CDN_0111");
        case DownloadFault::Unsigned:
        case DownloadFault::Refused:
            return bootText("CDN_0112");
        case DownloadFault::Storage:
            return bootText("CDN_0113");
        default:
            return bootText("CDN_0110");
    }
}

/// Both sizes in the unit that suits the total.
std::string sizesText(std::int64_t received, std::int64_t total)
{
    const bool isSmall = total < 1 << 20;
    const double unit = isSmall ? 1 << 10 : 1 << 20;
    return format(isSmall ? "%.1f KB / %.1f KB" : "%.1f MB / %.1f MB", double(received) / unit, double(total) / unit);
}

}  // namespace

void KorvoSceneDownload::startScene()
{
    then([this] { Scenery::addBackdrop(this); });
    thenAwait([this] { startUpdate(); });
    thenChangeTo(KorvoSceneController::Splash);
}

void KorvoSceneDownload::startUpdate()
{
    runAction(sequence({wait(kQuickCheckSeconds), call([this] { createUI(); })}));
    cdn()->setContainer(this);
    cdn()->onChange = ifAlive(this, [this] { follow(cdn()->getStatus()); });
    cdn()->start();
}

void KorvoSceneDownload::createUI()
{
    if (strip_) return;
    const ui::Place middle = ui::at(UIPoint::Center, {0, 100});
    ui::addPicture(this, "res/local/sprite/download/img_glow.png", {.scale = 2, .at = middle});
    ui::addPicture(this, "res/local/sprite/download/img_parcel.png", {.at = middle});
    strip_ = ProgressStrip::addTo(this, stepText({}));
    sizes_ = ui::addText(this, "", {.color = Color{255, 238, 200}, .at = ui::at(UIPoint::BottomCenter, {0, 56}), .name = "lbl_sizes"});
}

void KorvoSceneDownload::follow(const DownloadStatus& status)
{
    if (status.step == DownloadStatus::Failed) return showFailure(status.fault);
    if (status.packs > 0 || status.step == DownloadStatus::Restarting) createUI();
    if (strip_) showProgress(status);
    if (status.step != DownloadStatus::Done) return;
    status.packs > 0 ? runAction(sequence({wait(kFullBarSeconds), call([this] { nextStep(); })})) : nextStep();
}

void KorvoSceneDownload::showProgress(const DownloadStatus& status)
{
    const bool hasSize = status.total > 0;
    strip_->setCaption(stepText(status));
    strip_->setPercent(hasSize ? float(100 * double(status.received) / double(status.total)) : 0);
    sizes_->setString(hasSize ? sizesText(status.received, status.total) : "");
}

void KorvoSceneDownload::showFailure(DownloadFault fault)
{
    createUI();
    strip_->setCaption({});
    SceneNotice::show(this, bootText("CDN_0100"), faultText(fault),
                      {SceneNotice::quit(), {.name = "btn_retry", .caption = bootText("boot_retry"), .action = [] { cdn()->start(); }}});
}
