#include "ui/popups/PopupTooltip.h"

#include "engine/action/Actions.h"
#include "engine/ui/ImageView.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float kContentWidth = 558;
constexpr float kMaxIconHeight = 250;
constexpr float kMaxBodyHeight = 750;
constexpr float kMaxNoteHeight = 100;
constexpr float kLineGap = 40;
constexpr float kSectionGap = 15;
constexpr float kMargin = 40;
constexpr float kButtonGap = 30;
constexpr int kTitleFontSize = 26;

/// Lets the text wrap at the card's width, in that font size.
void unfold(Text* label, float fontSize)
{
    label->setArea({kContentWidth, 0});
    label->setFontSize(std::max(fontSize, 1.f));
}

float heightOf(const Node* node) { return node->getContentSize().height; }

}  // namespace

PopupTooltip::PopupTooltip() : PopupInterface({.dimming = 0.7f}) {}

bool PopupTooltip::init()
{
    if (!PopupInterface::init()) return false;
    auto* card = ImageView::create("res/dev/ui/common/base/img/img_tips_bj.png");
    card->setSlices({});
    card->setVisible(false);
    setBox(ui::add(getRootWidget(), card));
    letBoxClose();
    return true;
}

void PopupTooltip::createUI()
{
    listen(kItemUsedEvent, [this](const Payload&) { closePopup(); });
}

void PopupTooltip::setAction()
{
    show(ShowPopupType::Normal);
    ui::play(ui::Sound::PopupOpen);
}

void PopupTooltip::show()
{
    uiReload();
    if (getBox()->isVisible()) return;
    getBox()->setVisible(true);
    getBox()->runAction(popIn(getBox()));
}

// --- The title row

void PopupTooltip::setTitle(std::string_view icon, Custom::Source iconKind, std::string_view title, float fontSize)
{
    if (icon.empty() && title.empty()) return;
    if (!title_) {
        setTitle(CustomUI::create());
        title_->setIcon("res/dev/ui/common/base/img/img_blank.png");
    }
    title_->setIcon(icon, iconKind);
    title_->setString(title);
    title_->setFontSize(fontSize != 0 ? int(fontSize) : kTitleFontSize);
    title_->setContentSize(title_->findUI(Custom::UI::ICON)->getContentSize());
}

void PopupTooltip::setTitle(CustomUI* title)
{
    if (!title || title_) return;
    titleRow_ = ui::addBox(getBox(), {}, {.name = "title"});
    title_ = ui::add(titleRow_, title);
    title->setSwallowTouches(false);  // a tap anywhere on the card closes it
    title->enableShadow();
    title->ignoreTextContentAreaSize(true);
    title->setTextContentAreaSize({});
    title->setFontSize(kTitleFontSize);
}

void PopupTooltip::setTitleTextColor(Color color)
{
    if (title_) title_->setFontColor({color.r, color.g, color.b});
}

void PopupTooltip::setTitleFontSize(int size)
{
    if (!title_) return;
    title_->setFontSize(size);
    uiReload();
}

void PopupTooltip::setTitleIconScale(float factor)
{
    if (!title_) return;
    scaleTitleIcon(factor);
    uiReload();
}

void PopupTooltip::scaleTitleIcon(float factor)
{
    // Measured before the change: the elements may follow the widget's new size.
    const bool clipped = title_->findUI(Custom::UI::CLIPPING) != nullptr;
    std::vector<std::pair<Custom::UI, Size>> sizes{{Custom::UI::BUTTON, title_->getContentSize()}};
    for (const auto kind : clipped ? std::vector{Custom::UI::CLIPPING, Custom::UI::SHADOW} : std::vector{Custom::UI::ICON}) {
        if (const auto* element = title_->findUI(kind)) sizes.emplace_back(kind, element->getContentSize());
    }
    for (const auto& [kind, size] : sizes) title_->setSize(kind, size * factor);
}

// --- The texts and the button

void PopupTooltip::addBodyText(std::string_view line, float fontSize)
{
    if (line.empty()) return;
    if (!body_) body_ = ui::addBox(getBox(), {}, {.name = "body"});
    lines_.push_back({ui::addText(body_, line, {.align = AlignX::Left}), fontSize != 0 ? fontSize : 20});
}

void PopupTooltip::clearBodyText()
{
    if (!body_) return;
    lines_.clear();
    body_->removeAll();
    body_->setContentSize({});
}

void PopupTooltip::setBodyFontSize(float size)
{
    for (auto& line : lines_) line.fontSize = size;
    uiReload();
}

void PopupTooltip::setBottomText(std::string_view note, float fontSize)
{
    if (!bottom_) {
        if (note.empty()) return;
        bottom_ = ui::addBox(getBox(), {}, {.name = "bottom"});
        note_.label = ui::addText(bottom_, "", {.align = AlignX::Left});
        note_.label->setShadow();
    }
    if (fontSize != 0 && !note.empty()) note_.fontSize = fontSize;
    note_.label->setString(note);
}

void PopupTooltip::setBottomFontSize(float size)
{
    if (!bottom_) return;
    note_.fontSize = size;
    uiReload();
}

void PopupTooltip::setBottomButtonText(std::string_view caption, Done tapped, float fontSize)
{
    if (!button_) {
        button_ =
            Button::create("res/dev/ui/common/button/img/img_btn_upgrade_01.png", "res/dev/ui/common/button/img/img_btn_upgrade_02.png",
                           "res/dev/ui/common/button/img/img_btn_upgrade_03.png");
        getBox()->addChild(button_, 0, "button");
        caption_ = ui::addText(button_, "", {.size = 18, .area = button_->getContentSize() * 0.9f, .align = AlignX::Center});
        caption_->setShadow();
    }
    caption_->setString(caption);
    if (caption.empty()) return;
    if (fontSize != 0) caption_->setFontSize(fontSize);
    ui::onTap(button_, tapped, {.sound = tapped ? ui::Sound::PopupOpen : ui::Sound::None});
}

// --- Layout

void PopupTooltip::uiReload()
{
    uiReloadContentSize();
    uiRelaodPosition();
}

void PopupTooltip::uiReloadContentSize()
{
    if (title_) {
        const float shrunkBy = resizeTitleContainer();
        for (auto& line : lines_) line.fontSize -= shrunkBy;
        note_.fontSize -= shrunkBy;
    }
    const float bodyShrunkBy = lines_.empty() ? 0 : resizeBodyContainer();
    if (bottom_) resizeBottomContainer(bodyShrunkBy);

    const auto sections = getSections();
    Size content{0, sections.empty() ? 0 : kSectionGap * float(sections.size() - 1)};
    for (const auto* section : sections) {
        content = {std::max(content.width, section->getContentSize().width), content.height + heightOf(section)};
    }
    if (button_) content = {std::max(content.width, button_->getContentSize().width), content.height + kButtonGap + heightOf(button_)};
    getBox()->setContentSize(content + Size{kMargin, kMargin} * 2);
}

float PopupTooltip::resizeTitleContainer()
{
    auto* label = static_cast<Text*>(title_->findUI(Custom::UI::TEXT));
    const auto fitBesideIcon = [&] {
        constexpr float kRoomWithoutIcon = 64;
        const Size icon = title_->getContentSize();
        title_->setTextContentAreaSize({kContentWidth - icon.width - kSectionGap, std::max(icon.height, kRoomWithoutIcon)});
        return label->getFontSize();
    };

    const float fontSize = fitBesideIcon();
    if (heightOf(title_) > kMaxIconHeight) scaleTitleIcon(kMaxIconHeight / heightOf(title_));
    const float shrunkBy = fontSize - fitBesideIcon();

    const Size icon = title_->getContentSize();
    titleRow_->setContentSize({icon.width + kSectionGap + label->getContentSize().width, std::max(icon.height, heightOf(label))});
    ui::place(title_, UIPoint::Left);
    title_->setPoint(Custom::UI::ICON, UIPoint::Center);
    title_->setPoint(Custom::UI::TEXT, UIPoint::Left, {1, 0}, {kSectionGap, 0});
    return shrunkBy;
}

float PopupTooltip::resizeBodyContainer()
{
    struct Extent {
        Size size;
        float largestFont = 0;
    };
    const auto measure = [this] {
        Extent extent{{0, kLineGap * float(lines_.size() - 1)}};
        for (const auto& line : lines_) {
            extent.size = {std::max(extent.size.width, line.label->getContentSize().width), extent.size.height + heightOf(line.label)};
            extent.largestFont = std::max(extent.largestFont, line.label->getFontSize());
        }
        return extent;
    };

    for (const auto& line : lines_) unfold(line.label, line.fontSize);
    const Extent wanted = measure();
    if (const float cut = (wanted.size.height - kMaxBodyHeight) / float(lines_.size()); cut > 0) {
        for (const auto& line : lines_) line.label->setArea({kContentWidth, std::max(heightOf(line.label) - cut, 1.f)});
    }
    const Extent fitted = measure();
    body_->setContentSize(fitted.size);

    float top = 0;
    for (const auto& line : lines_) {
        ui::place(line.label, ui::at(UIPoint::TopLeft, {0, -top}));
        top += heightOf(line.label) + kLineGap;
    }
    return wanted.largestFont - fitted.largestFont;
}

void PopupTooltip::resizeBottomContainer(float shrunkBy)
{
    unfold(note_.label, note_.fontSize - shrunkBy);
    note_.label->setArea({kContentWidth, kMaxNoteHeight});
    bottom_->setContentSize(note_.label->getContentSize());
    ui::place(note_.label, UIPoint::TopLeft);
}

void PopupTooltip::uiRelaodPosition()
{
    ui::place(getBox(), UIPoint::Center);
    float top = kMargin;
    for (auto* section : getSections()) {
        ui::place(section, ui::at(UIPoint::TopLeft, {kMargin, -top}));
        top += heightOf(section) + kSectionGap;
    }
    if (button_) ui::place(button_, ui::at(UIPoint::BottomCenter, {0, kMargin}));
}

std::vector<Layout*> PopupTooltip::getSections() const
{
    std::vector sections{titleRow_, body_, bottom_};
    std::erase(sections, nullptr);
    return sections;
}
