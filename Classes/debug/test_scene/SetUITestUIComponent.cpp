#include "app/FinderLocaleManager.h"
#include "battle/stage/SetUIBase.h"
#include "debug/test_scene/TestKit.h"
#include "engine/ui/ScrollView.h"
#include "foundation/FindComponent.h"

#include <algorithm>

using namespace engine;

/// The treasure dungeon's description in every language, complete or appearing letter by letter.
class SetUITestUIComponent : public SetUIBase, ui::Parts {
protected:
    void setContentUI() override;

private:
    void createTreasureUI();
    std::string description(std::string_view between) const;
    void showBytes(int count);  ///< 0 for all

    LanguageManager::LanguageType language_ = LanguageManager::getInstance()->getLanguage();
    int shownBytes_ = 0;
    ScrollView* view_ = nullptr;
    Text* body_ = nullptr;
};

namespace {

const ComponentClass<SetUITestUIComponent> componentClass("SetUITestUIComponent");

}  // namespace

void SetUITestUIComponent::setContentUI()
{
    testkit::addLanguageStrip([this](LanguageManager::LanguageType language) { language_ = language; });

    auto* controls = testkit::addTopPanel(68);
    controls->setPositionY(controls->getPositionY() - 136);
    testkit::Buttons buttons(controls, 5);
    buttons.add("RESET", [this] { showBytes(0); });
    buttons.add("CHECK", [] {});
    buttons.add("+", [this] { showBytes(shownBytes_ + 1); });
    buttons.add("+10", [this] { showBytes(shownBytes_ + 10); });
    buttons.add("-", [this] {
        if (shownBytes_ > 0) showBytes(shownBytes_ - 1);
    });

    createTreasureUI();
    showBytes(0);
}

void SetUITestUIComponent::createTreasureUI()
{
    loadLayout("res/dev/csb/menu/dungeon/content_detail_dungeon.csb", testkit::layer());
    showPart("content", false);
    Node* frame = part("bg_content");
    const Size size{frame->getContentSize().width * 0.92f, frame->getContentSize().height * 0.78f};

    auto* panel = ui::addPicture(frame, "res/dev/ui/menu/basic/img/img_bg_menu_big_06.png", {.size = size, .border = 20});
    ui::addText(panel, text("ui_0019_35"),
                {.size = 45,
                 .area = {size.width * 0.98f, size.height * 0.25f},
                 .align = AlignX::Center,
                 .alignY = AlignY::Center,
                 .at = ui::at(UIPoint::TopCenter, {0, -10})});

    view_ = ui::addScroll(panel, {size.width - 40, size.height * 0.73f}, {.at = ui::at(UIPoint::BottomCenter, {0, 10})});
    view_->setBackground({30, 50, 130});
    body_ = ui::addText(view_, "", {.size = 24, .area = {size.width - 60, 0}, .align = AlignX::Left, .name = "lbl_body"});
}

std::string SetUITestUIComponent::description(std::string_view between) const
{
    std::string whole;
    for (const char* key : {"ui_0019_36", "ui_0019_37", "ui_0019_38", "ui_0019_39"}) {
        if (!whole.empty()) whole += between;
        whole += FinderLocaleManager::getInstance()->getStringByLanguage("%s_direct.json", key, language_);
    }
    return whole;
}

void SetUITestUIComponent::showBytes(int count)
{
    shownBytes_ = count;
    std::string shown = count == 0 ? description("\n\n") : description("").substr(0, std::size_t(count));
    if (count > 0) std::ranges::replace(shown, '\n', ' ');

    body_->setString(shown);
    view_->setInnerSize({view_->getContentSize().width, body_->getContentSize().height + 40});
    ui::place(body_, ui::at({10, view_->getInnerSize().height - 20}, {0, 1}));
}
