/*
 * Lays out a button's icon and text within its current size. Changes of look, content, size or
 * spacing are handed to the base class or stored first, and then lead to autoPositionAndSize(),
 * which notes whether an icon and a text are shown and runs the arrangement of the chosen SortUI.
 * An element that is alone is centred in both arrangements. With two, the icon is shrunk if it is
 * too high, and the text gets the width that is left.
 */
#include "ui/widgets/CustomButton.h"

#include "engine/ui/Text.h"

using Custom::Source;
using Custom::UI;

namespace {

// The centred icon and text, in fractions of the button's width.
constexpr float kBlockSpace = 0.15f;   // all the space that icon and text leave
// Twice 0.057 is 0.114, so 0.036 of the width remains as the gap between icon and text.
constexpr float kBlockInset = 0.057f;  // the part of that on each outer side, clear of the rounded rim

}  // namespace

void CustomButton::initButtonTexture(int look)
{
    if (look == 0) return;
    if (look == ButtonLook::Empty || look == ButtonLook::Blank) setSortUI(SortUI::MIDDLE);
    look_ = look;
    const TextureValue textures = TextureValue::find(look);
    loadTextures(textures.normal, textures.pressed, textures.disabled);
    // The base version is called because the arrangement in the last line covers the new font size
    // too.
    CustomUI::setFontSize(textures.fontSize);
    autoPositionAndSize(UI::ALL);
}

void CustomButton::initButtonTexture(std::string_view picture, Source source)
{
    loadTextureNormal(picture, source);
    loadTexturePressed(picture, source);
    loadTextureDisabled(picture, source);
    // Stored before setSortUI(), whose arrangement then already reads it.
    heightPercent_ = 0.98f;
    setSortUI(SortUI::MIDDLE);
}

int CustomButton::getButtonFontSize() const { return TextureValue::find(look_).fontSize; }

// ---- Changes that make the button arrange itself again

void CustomButton::setString(std::string_view text)
{
    CustomUI::setString(text);
    autoPositionAndSize(UI::TEXT);
}

void CustomButton::setFontSize(int size)
{
    CustomUI::setFontSize(size);
    autoPositionAndSize(UI::TEXT);
}

void CustomButton::setSpriteFrame(std::string_view icon, Source source) { setUI(UI::ICON, icon, source); }

engine::Node* CustomButton::createUI(UI kind, std::string_view file, std::string_view name)
{
    engine::Node* created = CustomUI::createUI(kind, file, name);
    autoPositionAndSize(kind);
    return created;
}

void CustomButton::setUI(UI kind, std::string_view picture, Source source)
{
    // An icon that was too high has been scaled: the next one starts at its own size, unless the owner has set another scale.
    if (auto* icon = kind == UI::ICON ? getIcon() : nullptr; icon && !picture.empty()) {
        const float shown = icon->getContentSize().height * icon->getScaleY();
        // autoIconResize() leaves the icon exactly as high as usableHeight(), so a scale below 1
        // with another shown height was set by the owner and stays.
        if (icon->getScaleY() < 1 && std::abs(shown - usableHeight()) < 0.01f) icon->setScale(1);
    }
    CustomUI::setUI(kind, picture, source);
    autoPositionAndSize(kind);
}

void CustomButton::setUI(UI kind, std::string_view value, std::string_view name)
{
    CustomUI::setUI(kind, value, name);
    autoPositionAndSize(kind);
}

void CustomButton::setVisible(UI kind, bool visible, std::string_view name)
{
    CustomUI::setVisible(kind, visible, name);
    autoPositionAndSize(kind);
}

bool CustomButton::isVisible(UI kind)
{
    const engine::Node* node = findUI(kind);
    return node && node->isVisible();
}

void CustomButton::setContentSize(engine::Size size)
{
    // The base class gives the text the whole widget as its area and restores the remembered
    // places, so the arrangement has to come afterwards.
    CustomUI::setContentSize(size);
    autoPositionAndSize(UI::ALL);
}

void CustomButton::loadTextureNormal(std::string_view picture, Source source)
{
    CustomUI::loadTextureNormal(picture, source);
    autoPositionAndSize(UI::ALL);
}

void CustomButton::setSortUI(SortUI sort)
{
    sort_ = sort;
    autoPositionAndSize(UI::ALL);
}

void CustomButton::setHeightPercent(float share)
{
    heightPercent_ = share;
    autoPositionAndSize(UI::ALL);
}

void CustomButton::setSprSpace(float x, float y)
{
    iconSpace_ = {x, y};
    if (sort_ == SortUI::LEFT_RIGHT) autoPositionAndSize(UI::ALL);
}

void CustomButton::setTextSpace(float x, float y)
{
    textSpace_ = {x, y};
    if (sort_ == SortUI::LEFT_RIGHT) autoPositionAndSize(UI::ALL);
}

// ---- The arrangement

void CustomButton::autoPositionAndSize(UI changed)
{
    // The two flags change only when their own kind is reported. With ALL, the last known state is
    // arranged again.
    if (changed == UI::ICON) hasIcon_ = isVisible(UI::ICON);
    if (changed == UI::TEXT) hasText_ = isVisible(UI::TEXT) && !getText()->getString().empty();
    if (ignoresAutoPosition_) return;
    if (sort_ == SortUI::MIDDLE) autoSortMiddle();
    if (sort_ == SortUI::LEFT_RIGHT) autoSortLeftRight();
}

/// Centres an icon or a text that is alone. False if there are both.
bool CustomButton::uiOnceSortCheck()
{
    if (hasIcon_ && hasText_) return false;
    if (hasIcon_) setPoint(UI::ICON, UIPoint::Center);
    if (hasText_) {
        setTextContentAreaSize({getContentSize().width * (1 - 2 * textSpace_.x), usableHeight()});
        setTextHorizontalAlign(engine::AlignX::Center);
        setPoint(UI::TEXT, UIPoint::Center);
    }
    // Also true when there is neither, so the callers go on to read icon and text only if both
    // exist.
    return true;
}

void CustomButton::autoIconResize()
{
    const float height = getIcon()->getContentSize().height;
    // Only ever shrinks: with 80 usable, an icon 100 high gets scale 0.8, while one 60 high keeps
    // its scale.
    if (usableHeight() < height) getIcon()->setScale(usableHeight() / height);
}

void CustomButton::autoSortMiddle()
{
    const float width = getContentSize().width;
    if (uiOnceSortCheck() || width <= 0) return;
    autoIconResize();
    const float iconWidth = getIcon()->getContentSize().width * getIcon()->getScaleX();
    const float textRoom = width * (1 - kBlockSpace) - iconWidth;
    // The text is measured in the widest area it may take, so this must precede reading its width.
    setTextContentAreaSize({textRoom, usableHeight()});

    const float textWidth = getText()->getContentSize().width;
    // At width 200 with an icon of 40 and a text of 80, the room is 170 - 40 = 130 and the side 25
    // / 200 + 0.057 = 0.182. The icon spans 36.4 to 76.4 and the text 83.6 to 163.6.
    const float side = (textRoom - textWidth) / 2 / width + kBlockInset;
    setPoint(UI::ICON, UIPoint::Left, {side, 0});
    setTextContentAreaSize({textWidth, usableHeight()});  // centred in a wider area, it would slide over the icon
    setTextHorizontalAlign(engine::AlignX::Center);
    setPoint(UI::TEXT, UIPoint::Right, {-side, 0});
}

void CustomButton::autoSortLeftRight()
{
    if (uiOnceSortCheck()) return;
    autoIconResize();
    const float iconWidth = getIcon()->getContentSize().width * getIcon()->getScaleX();
    // At width 200 with an icon of 40 and the default spaces, the area is 200 * 0.88 - 40 = 136:
    // from the icon's right edge at 48 to the text's margin at 184.
    setTextContentAreaSize({getContentSize().width * (1 - iconSpace_.x - textSpace_.x) - iconWidth, usableHeight()});
    setPoint(UI::ICON, UIPoint::Left, iconSpace_);
    setTextHorizontalAlign(engine::AlignX::Right);
    setPoint(UI::TEXT, UIPoint::Right, {-textSpace_.x, textSpace_.y});
}
