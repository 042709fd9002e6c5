#include "account/terms/SlotTerms.h"

#include "account/Addresses.h"
#include "engine/host/Host.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr std::string_view kBoxPicture = "res/dev/ui/common/base/img/img_bg_slot_portrait_skill.png";
constexpr std::string_view kMarkPicture = "res/dev/ui/common/icon/img/img_btn_check.png";
constexpr ui::TapOptions kPlainTap{.sound = ui::Sound::None, .lock = false};
constexpr float kSmallestLink = 12;
constexpr float kLinkGap = 10;
constexpr float kLinkMargin = 10;
constexpr float kIndent = 8;  // keeps the text's outline away from the check box

}  // namespace

bool SlotTerms::init()
{
    if (!Layout::init()) return false;

    check_ = ui::add(this, Button::create(kBoxPicture, kBoxPicture, kBoxPicture));
    check_->setName("btn_agree");
    check_->setFitsPicture(false);
    ui::onTap(check_, [this] { toggle(); }, kPlainTap);
    mark_ = ui::addPicture(check_, kMarkPicture, {.scale = 0.8f, .name = "icon"});
    mark_->setVisible(false);

    panel_ = ui::addBox(this, {});
    ui::onTap(panel_, [this] { toggle(); }, kPlainTap);
    label_ = ui::addText(panel_, " ", {.size = 22, .align = AlignX::Left, .alignY = AlignY::Center, .name = "lbl_terms"});
    link_ = ui::addText(panel_, text("ui_0000_11"),
                        {.size = 20, .color = ui::kGold, .align = AlignX::Left, .alignY = AlignY::Center, .name = "lbl_link"});
    link_->setUnderline(true);
    const auto openDocument = [this] {
        if (!url_.empty()) Host::openAddress(url_);
    };
    ui::onTap(link_, openDocument, kPlainTap);
    return true;
}

std::vector<SlotTerms*> SlotTerms::addAll(Node* panel, const ui::Grid& rows, const Callback<void()>& toggled)
{
    const struct {
        std::string_view name, caption;
        std::string address;
    } documents[] = {{"row_privacy", "ui_0000_09", Addresses::privacyPolicy()}, {"row_service", "ui_0000_10", Addresses::termsOfUse()}};

    std::vector<SlotTerms*> added;
    for (const auto& document : documents) {
        auto* row = added.emplace_back(ui::add(panel, create(), ui::gridPlace(rows, int(added.size()))));
        row->setName(document.name);
        row->setContentSize(rows.cell);
        row->setString(text(document.caption));
        row->setURL(document.address);
        row->addTouchEvent([toggled](bool) { toggled(); });
    }
    return added;
}

bool SlotTerms::areAllAgreed(const std::vector<SlotTerms*>& rows) { return std::ranges::all_of(rows, &SlotTerms::isAgreeTerms); }

void SlotTerms::setContentSize(Size size)
{
    Layout::setContentSize(size);
    if (!panel_) return;

    const float side = size.height * 0.9f;
    check_->setContentSize({side, side});
    ui::place(check_, UIPoint::Left);
    ui::place(mark_, UIPoint::Center);
    panel_->setContentSize({size.width - (side + 5), size.height});
    ui::place(panel_, UIPoint::Right);
    ui::fitLine(label_, std::min(panel_->getContentSize().width * 0.88f,
                                 panel_->getContentSize().width - kIndent - kLinkGap - link_->getContentSize().width));
    placeTexts();
}

void SlotTerms::setString(std::string_view text)
{
    label_->setString(text);
    placeTexts();
}

void SlotTerms::placeTexts()
{
    ui::place(label_, ui::at(UIPoint::Left, {kIndent, 0}));
    link_->setFontSize(std::max(label_->getFontSize() - 2, kSmallestLink));
    ui::place(link_, ui::at(UIPoint::Left, {kIndent + label_->getContentSize().width + kLinkGap, 0}));
    link_->setTouchMargin({kLinkMargin, (getContentSize().height - link_->getContentSize().height) / 2});
}

void SlotTerms::toggle()
{
    agreed_ = !agreed_;
    mark_->setVisible(agreed_);
    toggled_(agreed_);
}
