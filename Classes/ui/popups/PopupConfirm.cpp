#include "ui/popups/PopupConfirm.h"

#include "foundation/VMHelper.h"
#include "ui/popups/AddPopup.h"

using namespace engine;

PopupConfirm::PopupConfirm() : PopupInterface({.layout = "res/dev/csb/popup/confirm/Confirm.csb", .backgroundCloses = false}) {}

PopupConfirm* PopupConfirm::ask(const ValueMap& texts, Done confirmed, Done cancelled)
{
    auto* popup = create();
    popup->texts_ = texts;
    popup->setUserData(&popup->texts_);
    popup->onConfirm(std::move(confirmed));
    popup->onCancel(std::move(cancelled));
    return addNamedPopup(popup, "PopupConfirm");
}

void PopupConfirm::createUI()
{
    writeText("lbl_title", text("ui_notice"), {.outline = 3, .outlineColor = {60, 40, 24}});
    writeText("lbl_content", "", {.area = {404, 115}});
    writeText("lbl_cancel", text("ui_0100"));
    writeText("lbl_confirm", text("ui_0036"));
    onTap("btn_cancel", [this] { answer(cancelled_); });
    onTap("btn_confirm", [this] { answer(confirmed_); });
}

void PopupConfirm::setData(const Payload& data)
{
    const auto* texts = data.as<const ValueMap>();
    if (!texts) return;
    for (const std::string key : {"title", "content", "cancel", "confirm"}) {
        const std::string value = VMHelper::getString(*texts, key, "empty");
        if (value != "empty") part<Text>("lbl_" + key)->setString(value);
    }
}

void PopupConfirm::answer(const Done& reaction)
{
    reaction();
    closeNow();  // even while it is still opening: a question is answered only once
}
