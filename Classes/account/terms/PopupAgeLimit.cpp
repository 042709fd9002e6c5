#include "account/terms/PopupAgeLimit.h"

#include "engine/scene/Keys.h"
#include "engine/ui/ScrollView.h"
#include "ui/popups/AddPopup.h"

using namespace engine;

namespace {

constexpr float kTextHeight = 1270;

}  // namespace

PopupAgeLimit::PopupAgeLimit() : PopupInterface({.box = {590, 899}}) {}

void PopupAgeLimit::open() { addNamedPopup(create(), "PopupAgeLimit"); }

void PopupAgeLimit::createUI()
{
    reloadBasicPopupUI(text("ui_age_limit_title"));
    Node* content = loadLayout("res/dev/csb/popup/age_limit/age_limit.csb", getArea());
    content->setOrder(UIOrder::Topmost);
    ui::place(content, ui::at(UIPoint::Center, {0, -30}));

    part<ScrollView>("scrollview")->setInnerSize({560, kTextHeight});
    writeText("lbl_tips", text("ui_age_limit_content"), {.size = 24, .area = {500, kTextHeight}})->setPositionY(kTextHeight);
    partsOf("btn_close").writeText("txt", text("ui_0036"));
    onTap("btn_close", [this] { closePopup(); });

    // Before the stage, nothing else passes the back key to popups.
    backKey_ = Keys::listen([this](Key key, bool pressed) {
        if (key == Key::Back && !pressed) closePopup();
    });
}
