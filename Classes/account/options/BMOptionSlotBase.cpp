/*
 * Draws an option button as an icon with its caption hung below, and turns taps into the
 * subclass's action. init() prepares the frame and the text area first, because the reloadUI() it
 * then calls fills both through setSlotUI().
 */
#include "account/options/BMOptionSlotBase.h"

#include "ui/Screen.h"

using namespace engine;

namespace {

constexpr float kCaptionHeight = 36;

}  // namespace

bool BMOptionSlotBase::init()
{
    if (!CustomUI::init()) return false;
    setButton("res/dev/ui/menu/option/img/option_btn_01.png");
    ignoreTextContentAreaSize(true);
    setTextContentAreaSize({getContentSize().width - 2, kCaptionHeight});
    setText(" ");
    setPoint(Custom::UI::TEXT, UIPoint::TopCenter, {0, -1.05f});
    reloadUI();
    return true;
}

void BMOptionSlotBase::setSlotUI(std::string_view icon, std::string_view caption)
{
    setIcon(icon);
    setText(caption);
    setTouchEnabled(true);
    setSwallowTouches(false);
    addScrollTouchEventListener([this] { tapped(); });
}

Size BMOptionSlotBase::getOptionSlotSize() const
{
    return {getContentSize().width, getContentSize().height + kCaptionHeight - getText()->getPosition().y};
}

// If its action removes the slot, it still exists until the end of the frame.
void BMOptionSlotBase::tapped()
{
    // A tap that arrives while slotTouchEvent() is still running is dropped, so one action can't
    // start inside another.
    if (std::exchange(busy_, true)) return;
    ui::play(ui::Sound::Tap);
    slotTouchEvent();
    busy_ = false;
}
