/*
 * Fills and lays out a row that shows an icon and a stat's value on top of a button. setData()
 * chooses the picture and the text, and the setters for the look may come before or after it.
 * Whatever depends on the row's size goes through arrange(), which runs again after a change of
 * size, side space or icon scale.
 */
#include "stats/StatSlot.h"

#include "engine/action/Action.h"
#include "stats/StatManager.h"
#include "ui/CustomActionManager.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

constexpr std::string_view kLockedIcon = "res/dev/ui/common/stat/img/icon_stat_locked.png";
constexpr std::string_view kDarkShade = "res/dev/ui/common/stat/img/img_gongyong_xinxi_bj04.png";
constexpr std::string_view kLightShade = "res/dev/ui/common/stat/img/img_gongyong_xinxi_bj02.png";

constexpr int kDarkOpacity = 100;
constexpr int kLightOpacity = 55;

constexpr Size kSize{190, 44};
constexpr int kFontSize = 22;
constexpr int kShadeOrder = 1;  // above the button's picture, below its icon and text
constexpr float kTintSeconds = 0.2f;

}  // namespace

bool StatSlot::init()
{
    if (!CustomButton::init()) return false;
    initButtonTexture(ButtonLook::Blank);
    setSlices({});
    setSortUI(SortUI::LEFT_RIGHT);
    setHeightPercent(1);
    setContentSize(kSize);
    setFontSize(kFontSize);
    return true;
}

void StatSlot::setData(const DB::Struct::StatTypeData* display, int statType, const FloatsInteger& value)
{
    // Tested before the check for type 0, so a row without a display record looks locked even if
    // its type and value are zero.
    if (!display) {
        setSpriteFrame(kLockedIcon);
        return setString(text("ui_0047"));
    }
    if (statType == 0 && value.isZero()) return;
    setSpriteFrame(display->Icon);
    setString(StatManager::convertStrStatValue(statType, value, type_ == StatSlotType::Hero) + "%");
}

void StatSlot::playActionText()
{
    Text* value = getText();
    if (!value) return;
    // Stops a tint that is still running, so that quick changes in a row do not leave several on
    // the same text.
    value->stopActions();
    value->runAction(CustomActionManager::createTextGrayTintAction(kTintSeconds));
}

// ---- The look

void StatSlot::setSideSpace(float points)
{
    sideSpace_ = points;
    arrange();
}

void StatSlot::setIconScale(float factor)
{
    iconScale_ = factor;
    // Without an icon the factor is just stored; setSpriteFrame() applies it as soon as the first
    // picture exists.
    if (getIcon()) getIcon()->setScale(factor);
    arrange();
}

void StatSlot::setSpriteFrame(std::string_view icon, Custom::Source source)
{
    // Has to be read before the base class call, which creates the icon.
    const bool isFirst = !getIcon();
    CustomButton::setSpriteFrame(icon, source);
    if (isFirst) setIconScale(iconScale_);
}

void StatSlot::setBlackLayout(bool shown) { showShade(darkShade_, kDarkShade, shown ? kDarkOpacity : 0); }

void StatSlot::setBlackLayout2(bool shown) { showShade(lightShade_, kLightShade, shown ? kLightOpacity : 0); }

void StatSlot::showShade(Weak<Sprite>& shade, std::string_view picture, int opacity)
{
    // The shade is created when it is first shown, so hiding one that was never shown creates
    // nothing. Afterwards it stays in place and only its opacity changes.
    if (opacity > 0 && !shade) shade = ui::addPicture(this, picture, {.size = getContentSize(), .border = 0, .order = kShadeOrder});
    if (shade) shade->setOpacity(opacity);
}

void StatSlot::setContentSize(Size size)
{
    CustomButton::setContentSize(size);
    arrange();
}

void StatSlot::arrange()
{
    const Size size = getContentSize();
    // Avoids a division by zero while the row has no width. The spaces are fractions of the width:
    // 10 points in a row of 190 give about 0.053, so they must be set again whenever the width
    // changes.
    if (size.width <= 0) return;
    setSprSpace(sideSpace_ / size.width, 0);
    setTextSpace(sideSpace_ / size.width, 0);
    for (Sprite* shade : {darkShade_.get(), lightShade_.get()}) {
        if (!shade) continue;
        ui::setSlices(shade, size);
        ui::place(shade, UIPoint::Center);
    }
}
