/*
 * Shows samples of the button looks in a list and lets a developer tune their layout while
 * watching. addGallery puts a hidden Gallery on the test layer, and build fills it and adds the
 * controls to the caller's buttons. Each measure has a control with two buttons, and set applies
 * its value to all samples at once.
 */
#include "debug/test_scene/StageTools.h"
#include "engine/core/Random.h"
#include "engine/ui/ListView.h"

#include <deque>

using namespace engine;

namespace {

constexpr std::pair<int, const char*> kLooks[] = {
    {101, "Yellow"},        {102, "YellowSmall"}, {105, "YellowBig"},  {106, "YellowBigger"},
    {107, "YellowBiggest"}, {108, "YellowLong"},  {109, "YellowWide"}, {110, "YellowBiggestLong"},
    {111, "YellowBigWide"}, {501, "Evolve"},      {601, "Upgrade"},
};

constexpr std::string_view kIcons[] = {
    "res/dev/ui/common/icon/img/icon_ruby.png",          "res/dev/ui/common/icon/img/icon_key.png",
    "res/dev/ui/common/icon/img/icon_ticket_01.png",     "res/dev/ui/common/icon/img/icon_ticket_ads.png",
    "res/dev/ui/common/icon/img/icon_kcoin.png",         "res/dev/ui/common/icon/img/icon_lumber.png",
    "res/dev/ui/common/icon/img/img_btn_confirm_01.png", "res/dev/ui/common/icon/img/icon_gold.png",
    "res/dev/ui/common/icon/img/icon_stone_fire.png",    "res/dev/ui/common/icon/img/icon_stone_soul.png",
    "res/dev/ui/common/icon/img/icon_stone_water.png",   "res/dev/ui/common/icon/img/icon_hanger.png",
    "res/dev/ui/common/icon/img/icon_stone_random.png",
};

/// An adjustable measure of the buttons' layout.
struct Measure {
    const char* name;
    float atFirst;
    // A plain function pointer, so the lambdas in the table below can't capture; they get the
    // button and the value as arguments.
    void (*apply)(CustomButton*, float);
};

constexpr Measure kMeasures[] = {
    {"SpW", 0.01f, [](CustomButton* button, float value) { button->setSprSpace(value, 0); }},
    {"TxtW", 0.08f, [](CustomButton* button, float value) { button->setTextSpace(value, 0); }},
    {"BtnH", 0.8f, [](CustomButton* button, float value) { button->setHeightPercent(value); }},
};
constexpr float kStep = 0.01f;

class Gallery : public ListView {
public:
    void build(testkit::Buttons& controls)
    {
        // Each look appears with text alone, with an icon, and with an icon and two lines of text,
        // so the 11 looks give 33 samples.
        for (const auto& [look, name] : kLooks) {
            addSample(look, {}, name);
            addSample(look, kIcons[0], name);
            addSample(look, kIcons[0], format("%s\n버튼입니다아아아", name));
        }

        controls.add("Button", [this] { setVisible(!isVisible()); });
        // Restores the starting icon and measures, and also shows or hides the gallery as the
        // first button does.
        controls.add("Rest", [this] {
            reset();
            setVisible(!isVisible());
        });
        // The upper bound is the last index, 12 for the 13 icons.
        controls.add("Sprite", [this] { setIcon(kIcons[sharedRandom().integer(0, int(std::size(kIcons)) - 1)]); });
        controls.endRow();
        for (const Measure& measure : kMeasures) {
            // The handlers keep a reference to this element, so controls_ has to be a deque:
            // adding at its end leaves references to earlier elements valid, while a vector may
            // move them as it grows.
            Control& control = controls_.emplace_back(Control{&measure});
            control.more = controls.add(measure.name, [this, &control] { set(control, control.value + kStep); });
            control.less = controls.add(format("-%s", measure.name), [this, &control] { set(control, control.value - kStep); });
        }
        // Must follow the loop, because set writes captions to both buttons of a control, and
        // these are null until the loop has assigned them. It also gives the samples their first
        // layout.
        reset();
    }

private:
    struct Control {
        const Measure* measure;
        float value = 0;
        CustomButton* more = nullptr;
        CustomButton* less = nullptr;
    };

    void addSample(int look, std::string_view icon, const std::string& caption)
    {
        auto* sample = samples_.emplace_back(ui::addButton(this, {.look = look, .icon = icon, .caption = caption}, [] {}));
        // The tag records whether the sample was made with an icon, so that setIcon leaves the
        // samples with text alone as they are.
        sample->setTag(!icon.empty());
    }

    void reset()
    {
        setIcon(kIcons[0]);
        for (Control& control : controls_) set(control, control.measure->atFirst);
    }

    void setIcon(std::string_view icon)
    {
        for (auto* sample : samples_) {
            if (sample->getTag() != 0) sample->setSpriteFrame(icon);
        }
    }

    // Keeps the value, shows it on both buttons and applies it to the samples. There are no
    // limits: SpW starts at 0.01, and two taps on its minus button bring it to about -0.01.
    void set(Control& control, float value)
    {
        control.value = value;
        control.more->setString(format("%s:%.2f", control.measure->name, value));
        control.less->setString(format("-%s:%.2f", control.measure->name, value));
        for (auto* sample : samples_) control.measure->apply(sample, value);
    }

    std::vector<CustomButton*> samples_;
    std::deque<Control> controls_;
};

}  // namespace

void testkit::addGallery(Buttons& buttons)
{
    const Size screen = layer()->getContentSize();
    auto* gallery = make<Gallery>();
    gallery->setContentSize({screen.width, screen.height * 0.6f});
    gallery->setBackground(kGray, 178);
    gallery->setClipping(true);
    gallery->setMargin(10);
    gallery->setPadding(40, 10);
    // Stays hidden until one of the first two controls made by build toggles it.
    gallery->setVisible(false);
    ui::add(layer(), gallery, UIPoint::BottomCenter)->build(buttons);
}
