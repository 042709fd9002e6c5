/*
 * Takes a gift code by typing or pasting and sends it to be redeemed. While the player types, the
 * code is in field_, and otherwise code_ shows it. editCode() and showCode() move the text between
 * the two and keep the hint in step.
 */
#include "account/options/PopupGiftCode.h"

#include "account/AuthController.h"
#include "app/LanguageManager.h"
#include "engine/core/Json.h"
#include "engine/core/JsonText.h"
#include "engine/host/Host.h"
#include "engine/scene/Keyboard.h"
#include "engine/ui/TextField.h"
#include "net/V2SM.h"
#include "ui/SimpleNotification.h"

using namespace engine;

namespace {

constexpr int kRedeemCommand = 11012;

}  // namespace

void PopupGiftCode::createUI()
{
    reloadBasicPopupUI(text("ui_giftcode_1"));
    Node* content = loadLayout("res/dev/csb/popup/giftcode/giftcode.csb", getArea());
    content->setOrder(999);
    ui::place(content, UIPoint::Center);

    hint_ = writeText("lbl_input_tips", text("ui_giftcode_2"));
    code_ = writeText("lbl_code", "");
    bind("textfield", field_);
    field_->setFont(LanguageManager::getInstance()->getFont());
    field_->onEdit([this](TextField*, TextField::Event event) {
        if (event == TextField::Event::Attached)
            editCode();
        else
            showCode(field_->getString());
    });

    partsOf("btn_paste").writeText("txt", text("ui_giftcode_paste"));
    partsOf("btn_ok").writeText("txt", text("ui_0036"));
    onTap("btn_paste", [this] { paste(); });
    onTap("btn_ok", [this] { send(); });
}

void PopupGiftCode::editCode()
{
    hint_->setVisible(false);
    // The text is copied to the field before code_ is cleared, or it would be lost.
    field_->setString(code_->getString());
    code_->setString("");
}

void PopupGiftCode::showCode(std::string code)
{
    hint_->setVisible(code.empty());
    code_->setString(code);
    field_->setString("");
}

void PopupGiftCode::paste()
{
    const std::string pasted(Keyboard::pastedLine(Host::text(Host::Activity, "readClipboardText")));
    // If the clipboard gives nothing, the code already entered stays; otherwise the pasted line
    // replaces it as a whole.
    if (!pasted.empty()) showCode(pasted);
}

// The server's reason for a refusal is shown like that of any other request.
void PopupGiftCode::send()
{
    // If the button is tapped during typing, the field has the code and code_ is empty; after
    // typing or pasting it is the other way round.
    const std::string code = field_->getString().empty() ? code_->getString() : field_->getString();
    const auto answered = [this](int result) {
        if (result != 0) return;
        SimpleNotification::showNoti(text("ui_giftcode_redeemed"), {.sound = ui::Sound::GoodNews});
        closePopup();
    };
    V2SM::getInstance()->sendCommand(kRedeemCommand, json::object({{"Code", code}, {"AppId", AuthController::getInstance()->getAppId()}}),
                                     ui::waitFor(this, answered));
}
