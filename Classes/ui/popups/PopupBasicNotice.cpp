/*
 * Builds a notice from a title, a body, a tip and a row of buttons, and fits the box around them.
 * Texts and buttons are made on first use and can be changed later. The text setters and
 * addButton() don't arrange the content, so uiReload() has to follow them; showBasicNoticePopup()
 * calls it before showing. Each button carries its ButtonPoint as its tag, through which the other
 * methods find and place it.
 */
#include "ui/popups/PopupBasicNotice.h"

#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/AnswerLook.h"

#include <algorithm>

using namespace engine;

namespace {

// Indexed by ButtonPoint, so the order has to be middle, left, right.
constexpr std::string_view kButtonNames[] = {"btn_notice_middle", "btn_notice_left", "btn_notice_right"};
constexpr float kGap = 30;  // below the title, between the texts, below the buttons

// A part that was not added counts as zero in the layout.
Size sizeOf(const Node* node) { return node ? node->getContentSize() : Size{}; }

ButtonPoint pointOf(int index, int count)
{
    if (count == 1) return ButtonPoint::Middle;
    return index == 0 ? ButtonPoint::Left : ButtonPoint::Right;
}

const PopupClass<PopupBasicNotice> popupClass("PopupBasicNotice");

}  // namespace

// The box size here is only a start: uiReloadContentSize() replaces it with one that fits the
// content.
PopupBasicNotice::PopupBasicNotice()
    : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_option.plist"},
                      .dimming = 0.75f,
                      .backgroundCloses = false,
                      .area = kDesignSize,
                      .box = {680, 500}})
{
}

bool PopupBasicNotice::init()
{
    if (!PopupInterface::init()) return false;
    // Has to exist before a body or a tip is added, as both become its children.
    content_ = ui::addBox(getBox(), {});
    setTitleText(text("ui_notice"));  // unless it gets another title
    return true;
}

void PopupBasicNotice::showBasicNoticePopup()
{
    uiReload();
    show(ShowPopupType::InOut);
}

// --- Texts

void PopupBasicNotice::setTitleText(std::string_view title, float fontSize)
{
    if (!title.empty()) reloadBasicPopupUI(title, fontSize != 0 ? fontSize : 36);
}

void PopupBasicNotice::addBodyText(std::string_view body, float fontSize)
{
    if (body.empty()) return;
    // Made once; later calls change the size and the string of the same text. A font size of 0
    // stands for 26.
    if (!body_) body_ = ui::addText(content_, "", {.area = {600, 600}, .align = AlignX::Center, .name = "body"});
    body_->setFontSize(fontSize != 0 ? fontSize : 26);
    body_->setString(body);
}

void PopupBasicNotice::addTipText(std::string_view tip, float fontSize)
{
    if (tip.empty()) return;
    if (!tip_) tip_ = ui::addText(content_, "", {.area = {600, 100}, .align = AlignX::Left, .name = "tip"});
    tip_->setFontSize(fontSize != 0 ? fontSize : 20);
    tip_->setString(tip);
}

// --- Buttons

void PopupBasicNotice::addButton(int count, bool defaultButtons)
{
    if (count <= 0) return;
    fitButtonRow(AnswerLook::GoOn);
    for (int i = 0; i < count; ++i) {
        const ButtonPoint point = pointOf(i, count);
        // Only the first of two buttons cancels; a single one confirms.
        const bool cancels = i == 0 && count == 2;
        const std::string caption = defaultButtons ? text(cancels ? "ui_0100" : "ui_0036") : "";
        const ui::Sign sign = cancels ? ui::Sign::Cancel : ui::Sign::Confirm;
        const ui::ButtonOptions button{.look = cancels ? AnswerLook::Leave : AnswerLook::GoOn,
                                       .sign = defaultButtons ? sign : ui::Sign::None,
                                       .caption = caption,
                                       .sort = CustomButton::SortUI::MIDDLE,
                                       .tap = {.sound = ui::Sound::None},
                                       .name = kButtonNames[int(point)]};
        // Closing is what a tap does until onButton() or onAnswer() sets something else.
        ui::addButton(buttonRow_, button, [this] { closePopup(); })->setTag(int(point));
    }
}

void PopupBasicNotice::setButton(ButtonPoint point, std::string_view icon, std::string_view caption, bool touchEnabled, int look)
{
    // The row takes its height from the look, so it is measured anew before the layout at the end.
    if (look != 0) fitButtonRow(look);
    for (auto* button : getButtons()) {
        if (button->getTag() != int(point)) continue;
        if (look != 0) button->initButtonTexture(look);
        if (!icon.empty()) button->setSpriteFrame(icon);
        if (!caption.empty()) button->setString(caption);
        // An empty icon or caption hides that part, so a call that changes only one of them must
        // pass the other again.
        button->setVisible(Custom::UI::ICON, !icon.empty());
        button->setVisible(Custom::UI::TEXT, !caption.empty());
        button->setTouchEnabled(touchEnabled);
    }
    uiReload();
}

void PopupBasicNotice::fitButtonRow(int look)
{
    // This button is only measured and doesn't join the row.
    auto* sample = CustomButton::create();
    sample->initButtonTexture(look);
    if (!buttonRow_) buttonRow_ = ui::addBox(getBox(), {});
    // Button centres lie half a row apart. At 2.2 button widths that is 1.1 widths, which leaves a
    // tenth of a width between two buttons.
    buttonRow_->setContentSize({sample->getContentSize().width * 2.2f, sample->getContentSize().height});
}

std::vector<CustomButton*> PopupBasicNotice::getButtons() const
{
    std::vector<CustomButton*> buttons;
    if (!buttonRow_) return buttons;
    // The cast isn't checked, so nothing but CustomButtons may be added to the row.
    for (auto* child : buttonRow_->getChildren()) buttons.push_back(static_cast<CustomButton*>(child));
    return buttons;
}

CustomButton* PopupBasicNotice::getButton(ButtonPoint point) const
{
    return buttonRow_ ? static_cast<CustomButton*>(buttonRow_->getChildByTag(int(point))) : nullptr;
}

void PopupBasicNotice::onButton(ButtonPoint point, Done tapped)
{
    auto* button = getButton(point);
    if (!button) return;
    // Kept and put back, so that giving a disabled button an action leaves it disabled.
    const bool enabled = button->isTouchEnabled();
    ui::onTap(button, std::move(tapped));
    button->setTouchEnabled(enabled);
}

void PopupBasicNotice::onAnswer(ButtonPoint point, Done answered)
{
    onButton(point, [this, answered = std::move(answered)] {
        closeNow();
        answered();
    });
}

void PopupBasicNotice::addTouchEventListener(ButtonPoint point, CustomUI::TouchListener listener)
{
    if (auto* button = getButton(point)) button->addTouchEventListener(std::move(listener));
}

void PopupBasicNotice::addNoticeTouchEventListener(ButtonPoint point, CustomUI::TouchListener listener)
{
    if (auto* button = getButton(point)) button->addTouchEventListenerByNotice(std::move(listener));
}

// --- Layout

void PopupBasicNotice::uiReload()
{
    // Sizes come first, because the positions are worked out from them.
    uiReloadContentSize();
    uiRelaodPosition();
}

void PopupBasicNotice::uiReloadContentSize()
{
    const Size body = sizeOf(body_);
    const Size tip = sizeOf(tip_);
    const Size row = sizeOf(buttonRow_);
    // A body of 600 x 100 and a tip of 500 x 40 give a width of 600 and a height of 50 + 100 + 40
    // + 30 = 220. The gap counts only if both texts are there.
    const Size content{std::max({80.f, body.width, tip.width, row.width}), 50 + body.height + tip.height + (body_ && tip_ ? kGap : 0)};
    content_->setContentSize(content);
    // Stretched to the content's width, so the buttons move apart in a wide notice.
    if (buttonRow_) buttonRow_->setContentSize({content.width, row.height});

    const float buttonBand = buttonRow_ ? row.height + kGap : 0;
    // For that content, a title plate 80 high and a row 90 high, the box is 680 wide and 220 + 40
    // + 60 + 120 = 440 high.
    getBox()->setContentSize(content + Size{80, sizeOf(getTitlePlate()).height / 2 + 60 + buttonBand});
    reloadBasicPopupUI();
}

void PopupBasicNotice::uiRelaodPosition()
{
    // Negative y leads down from the top edge: under a plate 80 high the content starts at -110.
    ui::place(content_, ui::at(UIPoint::TopCenter, {0, -(sizeOf(getTitlePlate()).height + kGap)}));
    if (body_) ui::place(body_, UIPoint::TopCenter);
    if (tip_) ui::place(tip_, ui::at(UIPoint::BottomLeft, {0, kGap}));  // the content reaches down to the buttons
    if (buttonRow_) ui::place(buttonRow_, ui::at(UIPoint::BottomCenter, {0, kGap}));

    // Shares of the row's width, indexed by the button's tag: in a row of 600, Left and Right lie
    // 150 from the centre. A button in the row therefore needs a ButtonPoint as its tag.
    constexpr float kShiftByPoint[] = {0, -0.25f, 0.25f};
    for (auto* button : getButtons()) ui::place(button, ui::atShare(UIPoint::Center, {kShiftByPoint[button->getTag()], 0}));
}
