/*
 * Shows the active banners as a scrolling list and, after a tap on one, its body text with a
 * button. createUI() builds both views at once, and showBannerDetails() switches between them by
 * their visibility. The list is compared with the database every second and rebuilt only after a
 * change. A tap on the background leads from the details back to the list, and from the list out
 * of the board.
 */
#include "account/announcements/PopupBanner.h"

#include "app/FinderLocaleManager.h"
#include "app/TimeManager.h"
#include "data/DataHelper.h"
#include "engine/host/Host.h"
#include "engine/ui/ImageView.h"
#include "engine/ui/ScrollView.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/TapHint.h"

using namespace engine;

namespace {

constexpr Size kBoxSize{582, 828};  // the largest size
constexpr float kBoxMargin = 17;
constexpr float kSlotHeight = 189;
constexpr float kSlotGap = 10;
constexpr float kTextMargin = 14;
constexpr std::size_t kShortestLink = 6;  // without a link, servers send "null" or "None"

std::string systemText(std::string_view key) { return FinderLocaleManager::getInstance()->getString("%s_system.json", key); }

/// Adds a panel that keeps touches from the background.
ImageView* addPanel(Node* parent, std::string_view picture, Size size)
{
    auto* panel = ImageView::create(picture);
    // The slice is one pixel in the middle of the picture, at 20, 20 for a picture of 40 by 40.
    // Only this pixel's row and column are stretched, so the corners keep their shape at every
    // size.
    panel->setSlices({panel->getPictureSize().width / 2, panel->getPictureSize().height / 2, 1, 1});
    panel->setContentSize(size);
    panel->setTouchEnabled(true);
    return ui::add(parent, panel);
}

/// The picture, with the title and the remaining time.
CustomUI* addBannerSlot(Node* parent, const DB::Struct::BannerData& banner, float width, const ui::Place& place)
{
    auto* slot = ui::add(parent, CustomUI::create(), place);
    slot->setButton("res/dev/ui/common/base/img/img_bg_popup_box_01.png");
    slot->setButton(banner.ImageRes, Custom::Source::UiPath);
    slot->setContentSize({width, kSlotHeight});
    slot->setTouchEnabled(true);
    // The touches must also reach the scroll view, or a drag that begins on a slot wouldn't move
    // the list.
    slot->setSwallowTouches(false);
    auto* shade = ui::addBox(slot, {width, 44}, {.at = UIPoint::TopCenter});
    shade->setBackground(Color::black, 140);
    ui::addText(slot, systemText(banner.TextTitle),
                {.size = 24,
                 .area = {width * 0.6f, 80},
                 .align = AlignX::Left,
                 .at = ui::atShare(UIPoint::TopLeft, {0.02f, -0.01f}),
                 .name = "lbl_title"});

    auto* timer = ui::addBox(slot, {168, 32}, {.at = ui::atShare({1, 0.977f}, {1, 1}), .name = "timerSlot"});
    ui::addPicture(timer, "res/dev/ui/common/icon/img/icon_time.png", {.size = {30, 30}, .at = ui::atShare(UIPoint::Center, {-0.35f, 0})});
    auto* timeLeft = ui::addText(
        timer, "", {.size = 22, .area = {118, 32}, .align = AlignX::Left, .at = ui::at(UIPoint::Left, {45, 0}), .name = "lbl_time"});
    // The end is converted once and captured as a number, so the timer doesn't depend on the
    // banner's record, which a sync may replace.
    ui::repeatEvery(timeLeft, 1, [timeLeft, end = TimeManager::getInstance()->getTimeStamp(banner.EndTime)] {
        const auto* time = TimeManager::getInstance();
        // A slot may still be shown after its banner's end. With an end of 100 read at 103, the
        // limit gives 0 instead of -3.
        timeLeft->setString(time->getAfterString(std::max<std::int64_t>(end - time->getTimeStamp(), 0), ""));
    });
    return slot;
}

const PopupClass<PopupBanner> popupClass("PopupBanner");

}  // namespace

void PopupBanner::createUI()
{
    // Leaves before any member is set, so all the pointers are still null when the popup closes
    // this way.
    if (DB::table<DB::BannerDB>().getActiveBanners().empty()) return closeNow();

    setBox(addPanel(getArea(), "res/dev/ui/common/base/img/img_tips_bj.png", kBoxSize));
    addTouchEventListener([this](Widget*, Widget::Phase phase) {
        if (phase == Widget::Phase::Ended) backgroundTapped();
    });

    // All announcements are as wide as this picture.
    const auto* sample = ImageView::create(Custom::resolvePicture(this, "res/local/sprite/banner1.png", Custom::Source::File));
    // The height is what the margins leave of the largest box: 828 - 2 * 17 = 794.
    const Size inside{sample->getContentSize().width, kBoxSize.height - 2 * kBoxMargin};
    list_ = ui::addScroll(getBox(), inside);
    ui::repeatEvery(list_, 1, [this] { reloadBannerSlots(); });
    createBannerDetails(inside);
    closeHint_ = ui::addTapHint(getArea(), text("ui_0019_29"), 0.135f);
    // Must come last, because it uses the list, the details and the hint.
    showBannerDetails(false);
}

/// Announcements may begin and end while the board is open.
void PopupBanner::reloadBannerSlots()
{
    // Holds copies, not pointers: a sync may overwrite the stored rows, and the comparison below
    // needs the values that were shown.
    std::vector<Banner> banners;
    for (const Banner* banner : DB::table<DB::BannerDB>().getActiveBanners()) banners.push_back(*banner);
    // Stores the new list and compares the previous one with it, field by field. If nothing has
    // changed, the slots stay, and with them the place to which the player has scrolled.
    if (std::exchange(shown_, banners) == banners) return;
    // Also closes the board while an announcement is open, once the last banner has ended.
    if (banners.empty()) return closePopup();

    const float width = list_->getContentSize().width;
    const ui::Grid grid{.cell = {width, kSlotHeight}, .gap = {0, kSlotGap}};
    // There is one gap fewer than there are slots. Four banners need 4 * 199 - 10 = 786 and fit
    // into the 794 below; five need 985, so the list is cut to 794 and scrolls.
    const float height = float(banners.size()) * (kSlotHeight + kSlotGap) - kSlotGap;
    list_->setContentSize({width, std::min(height, kBoxSize.height - 2 * kBoxMargin)});
    fitBox();
    list_->removeAll();
    ui::setGrid(list_, grid, int(banners.size()));
    for (int index = 0; const Banner& banner : banners) {
        auto* slot = addBannerSlot(list_, banner, width, ui::gridPlace(grid, index++));
        slot->setName(format("banner_%d", banner.BannerId));
        // Captures a copy of the banner, because the local vector is gone by the time of a tap.
        slot->addScrollTouchEventListener([this, banner] {
            showBannerDetails(true);
            setBannerDetails(banner);
        });
    }
}

/// Makes the box as high as the banners of the list, or as one whole announcement.
void PopupBanner::fitBox()
{
    // Two banners, for example, make a list of 388 and a box of 388 + 34 = 422.
    const float listed = list_->getContentSize().height + 2 * kBoxMargin;
    getBox()->setContentSize({kBoxSize.width, list_->isVisible() ? listed : kBoxSize.height});
    // The centre moves with the box's height, so the list has to be placed again.
    ui::place(list_, UIPoint::Center);
}

void PopupBanner::createBannerDetails(Size size)
{
    details_ = addPanel(getArea(), "res/dev/ui/menu/basic/img/img_gongyong_di_ui_07.png", size);

    const Size frameSize{size.width * 0.9f, size.height * 0.62f};
    auto* frame = ui::addPicture(details_, "res/dev/ui/menu/basic/img/img_gongyong_zhuangbei_di.png",
                                 {.size = frameSize, .border = 20, .at = ui::at(UIPoint::BottomCenter, {0, 105})});
    bodyView_ = ui::addScroll(frame, {frameSize.width * 0.98f, frameSize.height * 0.95f});
    // The height of 0 leaves the text's height open; setBannerDetails() reads it after the text is
    // set.
    const Size textArea{bodyView_->getContentSize().width - 2 * kTextMargin, 0};
    body_ = ui::addText(bodyView_, "", {.size = 24, .area = textArea, .align = AlignX::Left, .name = "lbl_body"});

    linkButton_ = ui::addButton(details_,
                                {.picture = "res/dev/ui/common/button/img/img_but_queren.png",
                                 .icon = "res/dev/ui/common/icon/img/img_btn_confirm_01.png",
                                 .fontSize = 26,
                                 .tap = {.sound = ui::Sound::None},
                                 .at = ui::atShare(UIPoint::BottomCenter, {0, 0.02f}),
                                 .name = "btn_link"},
                                [this] { followLink(); });
}

void PopupBanner::setBannerDetails(const Banner& banner)
{
    // A slot is built for one banner, with its timer, so the former header is replaced and not
    // updated.
    if (header_) header_->remove();
    header_ = addBannerSlot(details_, banner, details_->getContentSize().width, UIPoint::TopCenter);
    header_->Widget::setTouchEnabled(false);  // without the look of a disabled button

    body_->setString(systemText(banner.TextBody));
    // The order matters: the height can be measured only after the text is set, and the body is
    // placed at the top of the inner area, which must have its new size by then.
    bodyView_->setInnerSize({bodyView_->getContentSize().width, body_->getContentSize().height + 2 * kTextMargin});
    bodyView_->jumpToTop();
    ui::place(body_, ui::at(UIPoint::TopLeft, {kTextMargin, -kTextMargin}));

    // Only the length decides: "null" and "None" have 4 characters and count as no link, as does
    // an empty URL.
    link_ = banner.URL.size() >= kShortestLink ? banner.URL : "";
    // The caption tells what followLink() will do: open the page, or go back to the list.
    linkButton_->setString(text(link_.empty() ? "ui_0036" : "ui_official_url"));
}

void PopupBanner::showBannerDetails(bool show)
{
    list_->setVisible(!show);
    details_->setVisible(show);
    closeHint_->setVisible(!show);
    // Must follow the change of the list's visibility, from which fitBox() chooses the height.
    fitBox();
}

void PopupBanner::backgroundTapped()
{
    // Ignores taps while the board opens or closes, so a quick second tap doesn't close it again.
    if (!isOpened() || isClosing()) return;
    ui::play(ui::Sound::Tap);
    if (details_->isVisible())
        showBannerDetails(false);
    else
        closePopup();
}

void PopupBanner::followLink()
{
    if (link_.empty())
        showBannerDetails(false);
    else
        Host::openAddress(link_);
}
