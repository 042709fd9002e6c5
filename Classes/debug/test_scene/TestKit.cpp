#include "debug/test_scene/TestKit.h"

#include "ui/UIController.h"

using namespace engine;

namespace testkit {
namespace {

constexpr float kGap = 8;
constexpr float kButtonHeight = 52;
constexpr float kBelowTop = 90;

}  // namespace

Node* layer() { return UIController::getInstance()->getMenuUI(); }

Layout* addTopPanel(float height)
{
    return ui::addBox(layer(), {layer()->getContentSize().width, height},
                      {.color = kGray, .at = ui::at(UIPoint::TopCenter, {0, -kBelowTop})});
}

CustomButton* Buttons::add(std::string_view caption, Callback<void()> action)
{
    const float width = (panel_->getContentSize().width - kGap) / float(columns_);
    const Vec2 corner{kGap + width * float(count_ % columns_), -below_ - kGap - (kButtonHeight + kGap) * float(count_ / columns_)};
    ++count_;
    return ui::addButton(panel_,
                         {.look = ButtonLook::Green + ButtonLook::Small,
                          .caption = caption,
                          .fontSize = 18,
                          .size = {width - kGap, kButtonHeight},
                          .tap = {.lock = false},
                          .at = ui::at(UIPoint::TopLeft, corner),
                          .name = caption},
                         std::move(action));
}

void addLanguageStrip(Callback<void(LanguageManager::LanguageType)> chosen)
{
    auto* strip = addTopPanel(2 * kButtonHeight + 3 * kGap);
    strip->setBackground({255, 127, 0}, 127);
    const auto mark = [strip](int language) {
        for (Node* child : strip->getChildren()) {
            auto& button = dynamic_cast<CustomButton&>(*child);
            button.setFontColor(button.getTag() == language ? kYellow : Color::white);
            button.setTouchEnabled(button.getTag() != language);
        }
    };

    const auto* languages = LanguageManager::getInstance();
    Buttons buttons(strip, 7);
    for (int number = 0; number < LanguageManager::LanguageCount; ++number) {
        const auto language = LanguageManager::LanguageType(number);
        auto* button = buttons.add(languages->getStrName(language), [=] {
            mark(language);
            chosen(language);
        });
        button->setTag(number);
        button->setName("btn_" + languages->getStrLocale(language));
    }
    mark(languages->getLanguage());
}

}  // namespace testkit
