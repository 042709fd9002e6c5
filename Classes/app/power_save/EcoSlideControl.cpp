#include "app/power_save/EcoSlideControl.h"

#include "ui/Screen.h"

using namespace engine;

namespace {

constexpr std::string_view kTrack = "res/dev/ui/common/button/img/img_bg_btn_long_slide_01.png";
constexpr std::string_view kKnob = "res/dev/ui/common/button/img/img_btn_long_slide_01.png";
constexpr std::string_view kGrip = "res/dev/ui/common/icon/img/icon_arrow_right_01.png";
constexpr float kGripWidth = 150;
constexpr float kCaptionIndent = 180;

}  // namespace

bool EcoSlideControl::init(Callback<void()> done)
{
    if (!Layout::init()) return false;
    done_ = std::move(done);
    knob_ = Sprite::create(kKnob);
    const Size size = knob_->getContentSize();
    setContentSize(size);
    setBackgroundPicture(kTrack);
    setBackgroundSlices({});

    holder_ = ui::addBox(this, size, {.clips = true, .at = UIPoint::Right, .name = "slideKnob"});
    ui::add(holder_, knob_, UIPoint::Right);
    ui::addPicture(knob_, kGrip, {.at = ui::at({kGripWidth / 2, size.height / 2})});
    ui::addText(knob_, text("ui_0115_02"),
                {.size = 32,
                 .area = size * 0.95f,
                 .align = AlignX::Left,
                 .alignY = AlignY::Center,
                 .at = ui::at(UIPoint::Left, {kCaptionIndent, 0})});

    auto* slider = Slider::create();
    slider->setFitsPicture(false);
    slider->setPictures(Custom::kBlankPicture, Custom::kBlankPicture, {});
    slider->setContentSize(size);
    slider->onChange([this](Slider* sender, Slider::Event event) { slid(*sender, event); });
    ui::add(this, slider);
    return true;
}

void EcoSlideControl::slid(const Slider& slider, Slider::Event event)
{
    if (event == Slider::Event::Pressed) {
        dragging_ = toLocal(slider.getTouchStart()).x <= kGripWidth;
        return;
    }
    if (!dragging_) return;
    if (event == Slider::Event::Changed) return wipeKnob(slider.getValue());

    dragging_ = false;
    wipeKnob(0);
    if (slider.getValue() == slider.getMaximum()) done_();
}

void EcoSlideControl::wipeKnob(int percent)
{
    const Size size = getContentSize();
    holder_->setContentSize({size.width * float(100 - percent) / 100, size.height});
    ui::place(knob_, UIPoint::Right);
}
