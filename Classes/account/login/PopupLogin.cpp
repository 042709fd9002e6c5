/*
 * Shows an account id in a label and edits it in an input box laid over the layout's text field.
 * The text moves to the box when editing begins and back to the label when it ends.
 */
#include "account/login/PopupLogin.h"

#include "account/AuthController.h"
#include "app/PlayerPrefs.h"

using namespace engine;

namespace {

constexpr std::string_view kUuidKey = "Login.UUID";

}  // namespace

void PopupLogin::createUI()
{
    reloadBasicPopupUI("GM");
    Node* content = loadLayout("res/dev/csb/popup/login/login.csb", getArea());
    content->setOrder(999);
    ui::place(content, UIPoint::Center);

    code_ = writeText("lbl_code", PlayerPrefs::getInstance()->getForKey(kUuidKey, ""));
    ui::styleText(part<Text>("lbl_input_tips"));
    ui::styleText(partsOf("btn_login").part<Text>("txt"));
    onTap("btn_login", [this] { logIn(); });

    auto* field = part<TextField>("textfield");
    // The layout's field only gives the place and size; the touches are meant for the edit box on
    // it.
    field->setTouchEnabled(false);
    auto* box = ui::add(field, EditBox::create(field->getContentSize(), "res/local/sprite/common/blank.png"), UIPoint::BottomLeft, 999);
    box->setFontSize(22);
    box->setMaxLength(80);
    box->setDelegate(this);
}

void PopupLogin::editingBegan(EditBox* box)
{
    box->setString(code_->getString());
    code_->setVisible(false);
}

void PopupLogin::editingEnded(EditBox* box)
{
    code_->setString(box->getString());
    code_->setVisible(true);
    // Emptied, or its text would be drawn together with the label's.
    box->setString("");
}

void PopupLogin::logIn()
{
    // Takes the label's text, which has the typed id only after editingEnded().
    PlayerPrefs::getInstance()->setForKey(kUuidKey, code_->getString());
    closePopup();
    AuthController::logIn();
}
