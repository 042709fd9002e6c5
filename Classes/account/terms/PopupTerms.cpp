#include "account/terms/PopupTerms.h"

#include "app/FinderLocaleManager.h"
#include "engine/ui/ScrollView.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/AnswerLook.h"

using namespace engine;

namespace {

constexpr float kRoomBelowText = 35;

const PopupClass<PopupTerms> popupClass("PopupTerms");

}  // namespace

PopupTerms::PopupTerms()
    : PopupInterface({.layout = "res/dev/csb/popup/service/popup_service.csb", .backgroundCloses = false, .area = kDesignSize})
{
}

void PopupTerms::createUI()
{
    ui::place(part("bg_popup"), ui::atShare({0.5f, 0.58f}));
    writeText("label_title", "");
    writeText("label_value", "");
    agree_ = replaceButton("btn_ok", AnswerLook::GoOn, text("ui_0000_03"), 0.25f);
    cancel_ = replaceButton("btn_cancel", AnswerLook::Leave, text("ui_0069"), -0.25f);
}

CustomButton* PopupTerms::replaceButton(std::string_view name, int look, std::string_view caption, float side)
{
    part(name)->remove();
    return ui::addButton(getArea(), {.look = look + ButtonLook::Bigger,
                                     .caption = caption,
                                     .tap = {.sound = ui::Sound::None},
                                     .at = ui::atShare(UIPoint::Center, {side, -0.3f}),
                                     .name = name});
}

void PopupTerms::setTitle(std::string_view title) { part<Text>("label_title")->setString(title); }

void PopupTerms::setBody(int first, int last)
{
    auto* view = part<ScrollView>("scrollview");
    const float width = view->getContentSize().width;
    view->removeAll();

    std::vector<Text*> paragraphs;
    float height = kRoomBelowText;
    for (int number = first; number <= last; ++number) {
        const auto paragraph = FinderLocaleManager::getInstance()->getString("%s_terms.json", format("terms_%04d", number));
        paragraphs.push_back(ui::addText(view, paragraph, {.size = 24, .outline = 1, .area = {width, 0}, .align = AlignX::Center}));
        height += paragraphs.back()->getContentSize().height;
    }
    view->setInnerSize({width, height});

    float down = 0;
    for (auto* paragraph : paragraphs) {
        ui::place(paragraph, ui::at(UIPoint::TopCenter, {0, -down}));
        down += paragraph->getContentSize().height;
    }
    view->jumpToTop();
}

void PopupTerms::setEvent(CustomButton* button, Done event)
{
    ui::onTap(button, [this, event] {
        event();
        closeNow();  // even while it is still opening: it is answered only once
    });
}
