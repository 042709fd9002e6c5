/*
 * Builds the console and sends its commands. The label lbl_code holds the command, and an EditBox
 * laid over the text field takes it over for editing and hands it back at the end, so only one of
 * the two shows the text at a time. One button sends the label's text, the other a fixed series.
 */
#include "debug/PopupGM.h"

#include "app/LanguageManager.h"
#include "net/V2Type.h"
#include "ui/Request.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

const PopupClass<PopupGM> popupClass("PopupGM");

// Holds several commands: each ends with a semicolon, and commas separate the name from its
// arguments.
constexpr const char* kPreset =
    "set_zone_num,165;set_res,Ruby,1000000,Gold,100000E+100,KCoin,100000,KeyCount,10000,StoneCount,10000,Wood,100000E+100;";

void send(const std::string& command) { ui::request(nullptr, GameServer::V2Type::ErlGM, {{"cmd", command}}); }

}  // namespace

void PopupGM::createUI()
{
    reloadBasicPopupUI("GM");
    Node* content = loadLayout("res/dev/csb/popup/gm/gm.csb", getArea());
    content->setOrder(999);
    ui::place(content, UIPoint::Center);
    for (const char* label : {"lbl_code", "lbl_input_tips", "lbl_tips"}) ui::styleText(part<Text>(label));
    for (const char* button : {"btn", "btn_onekey_add"}) ui::styleText(partsOf(button).part<Text>("txt"));

    Node* field = part("textfield");
    auto* box = ui::add(field, EditBox::create(field->getContentSize(), "res/local/sprite/common/blank.png"), UIPoint::BottomLeft, 999);
    box->setFont(LanguageManager::getInstance()->getFont());
    box->setFontSize(22);
    box->setMaxLength(1024);
    box->setDelegate(this);
    box->setTouchEnabled(true);

    onTap("btn", [this, box] {
        // Editing has to end first, because typed text reaches the label only through
        // editingEnded.
        box->endEditing();
        send(part<Text>("lbl_code")->getString());
    });
    onTap("btn_onekey_add", [] { send(kPreset); });
    showCommand("");
}

void PopupGM::showCommand(const std::string& command)
{
    part<Text>("lbl_code")->setString(command);
    showPart("lbl_input_tips", command.empty());
}

void PopupGM::editingBegan(EditBox* box)
{
    box->setString(part<Text>("lbl_code")->getString());
    showCommand("");
    // Needed after showCommand, which turns the tips on for an empty label; they would lie under
    // the text being typed.
    showPart("lbl_input_tips", false);
}

void PopupGM::editingEnded(EditBox* box)
{
    showCommand(box->getString());
    box->setString("");
}
