#include "scenes/download/DownloadScreen.h"

#include "app/FinderLocaleManager.h"
#include "ui/Screen.h"
#include "ui/widgets/PLoadingBar.h"

using namespace engine;

namespace {

constexpr Size kBox = {640, 330};
constexpr Size kButton = {220, 76};
constexpr Color kPale = {255, 236, 190};

FinderLocaleManager* texts() { return FinderLocaleManager::getInstance(); }

std::string stepText(const DownloadStatus& status)
{
    switch (status.step) {
        case DownloadStatus::Downloading:
            return format(texts()->getStringCDN("CDN_0102"), status.pack, status.packs);
        case DownloadStatus::Installing:
            return format(texts()->getStringCDN("CDN_0103"), status.pack, status.packs);
        case DownloadStatus::Restarting:
            return texts()->getStringCDN("CDN_0104");
        case DownloadStatus::Done:
            return texts()->getStringCDN("CDN_0105");
        default:
            return texts()->getStringCDN("CDN_0101");
    }
}

std::string faultText(DownloadFault fault)
{
    switch (fault) {
        case DownloadFault::Damaged:
            return texts()->getStringCDN("CDN_0111");
        case DownloadFault::Unsigned:
            return texts()->getStringCDN("CDN_0112");
        case DownloadFault::Storage:
            return texts()->getStringCDN("CDN_0113");
        default:
            return texts()->getStringCDN("CDN_0110");
    }
}

/// Both in the unit that suits the total.
std::string sizesText(std::int64_t received, std::int64_t total)
{
    const bool isSmall = total < 1 << 20;
    const double unit = isSmall ? 1 << 10 : 1 << 20;
    return format(isSmall ? "%.1f KB / %.1f KB" : "%.1f MB / %.1f MB", double(received) / unit, double(total) / unit);
}

}  // namespace

bool DownloadScreen::init(Size size)
{
    setContentSize(size);
    ui::addPicture(this, "res/local/sprite/download/img_backdrop.png", {.size = size});
    ui::addPicture(this, "res/local/sprite/download/img_glow.png", {.scale = 2, .at = ui::at(UIPoint::Center, {0, 230})});
    ui::addPicture(this, "res/local/sprite/download/img_parcel.png", {.at = ui::at(UIPoint::Center, {0, 230})});

    auto* box = ui::addBox(this, kBox, {.at = ui::at(UIPoint::Center, {0, -120})});
    ui::addPicture(box, "res/local/sprite/download/img_panel.png", {.size = kBox, .border = 0});
    auto* plate = ui::addPicture(box, "res/local/sprite/download/img_title.png", {.at = ui::at(UIPoint::TopCenter, {0, 26})});
    ui::addText(plate, texts()->getStringCDN("CDN_0100"), {.size = 30, .color = kPale});
    createProgress(box);
    createFailure(box);
    show({});
    return true;
}

void DownloadScreen::createProgress(Node* box)
{
    progress_ = ui::addBox(box, kBox);
    step_ = ui::addText(progress_, "",
                        {.size = 28,
                         .area = {560, 80},
                         .align = AlignX::Center,
                         .alignY = AlignY::Center,
                         .at = ui::at(UIPoint::Center, {0, 50}),
                         .name = "lbl_step"});
    sizes_ = ui::addText(progress_, "", {.size = 24, .color = kPale, .at = ui::at(UIPoint::Center, {0, -85}), .name = "lbl_sizes"});

    bar_ = PLoadingBar::create();
    bar_->setLoadingBar("res/local/sprite/download/img_trough.png", "res/local/sprite/download/img_bar.png");
    progress_->addChild(bar_);
    bar_->setPosition(kBox.width / 2, kBox.height / 2 - 30);
}

void DownloadScreen::createFailure(Node* box)
{
    failure_ = ui::addBox(box, kBox);
    reason_ = ui::addText(failure_, "",
                          {.size = 26,
                           .area = {560, 130},
                           .align = AlignX::Center,
                           .alignY = AlignY::Center,
                           .at = ui::at(UIPoint::Center, {0, 40}),
                           .name = "lbl_reason"});
    ui::addButton(failure_,
                  {.look = ButtonLook::Gray,
                   .caption = texts()->getStringCDN("CDN_0121"),
                   .size = kButton,
                   .at = ui::at(UIPoint::BottomCenter, {-130, 40}),
                   .name = "btn_quit"},
                  [this] { onQuit(); });
    ui::addButton(failure_,
                  {.caption = texts()->getStringCDN("CDN_0120"),
                   .size = kButton,
                   .at = ui::at(UIPoint::BottomCenter, {130, 40}),
                   .name = "btn_retry"},
                  [this] { onRetry(); });
}

void DownloadScreen::show(const DownloadStatus& status)
{
    const bool hasFailed = status.step == DownloadStatus::Failed;
    failure_->setVisible(hasFailed);
    progress_->setVisible(!hasFailed);
    if (hasFailed) return reason_->setString(faultText(status.fault));

    const bool hasSize = status.total > 0;
    const int percent = hasSize ? int(100 * status.received / status.total) : 0;
    step_->setString(stepText(status));
    sizes_->setString(hasSize ? sizesText(status.received, status.total) : "");
    bar_->setPercent(float(percent));
    bar_->setLoadingBarText(hasSize ? format("%d%%", percent) : "");
}
