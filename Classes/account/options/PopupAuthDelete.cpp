/*
 * Asks for a typed confirmation and then has the server delete the account. The end of typing
 * decides whether the confirm button takes touches, and its tap checks the text once more before
 * the request leaves. After a success a notice appears, and the logout waits until that notice has
 * left the scene.
 */
#include "account/options/PopupAuthDelete.h"

#include "account/AuthController.h"
#include "app/LanguageManager.h"
#include "engine/scene/Timing.h"
#include "net/V2SM.h"
#include "ui/SimpleNotification.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

// Makes the popup available by name; SlotOptionAuthDelete opens it with the same string.
const PopupClass<PopupAuthDelete> popupClass("PopupAuthDelete");

}  // namespace

void PopupAuthDelete::createUI()
{
    setTitleText(text("ui_0076_08"));
    addBodyText(text("ui_0076_09"), {600, 600});
    // Has to come before addButtons(), whose setButton() reads input_.
    addInputText();
    addTipText(text("ui_0076_10"), {600, 100});
    addButtons();
    uiReload();
}

void PopupAuthDelete::addInputText()
{
    auto* row = addRow({440, 110});
    auto* label = ui::addText(row, text("ui_0076_14"), {.size = 26, .align = AlignX::Center, .at = UIPoint::TopCenter});
    ui::fitLine(label, 470);

    auto* base = ui::addPicture(row, "res/dev/ui/menu/option/img/option_base_01.png", {.at = UIPoint::BottomCenter});
    const Size size{base->getContentSize().width * 0.95f, base->getContentSize().height * 0.98f};
    input_ = ui::add(base, EditBox::create(size, "res/local/sprite/common/blank.png"));
    input_->setName("edit_confirmation");
    input_->setFont(LanguageManager::getInstance()->getFont());
    input_->setFontSize(26);
    input_->setPlaceholder(text("ui_0095"));
    input_->setPlaceholderColor(Color::white);
    input_->setDelegate(this);
}

void PopupAuthDelete::addButtons()
{
    auto* row = addButtonRow();
    const ui::TapOptions silent{.sound = ui::Sound::None};
    const auto side = [](float share) { return ui::atShare(UIPoint::Center, {share, 0}); };
    ui::addButton(row, {.sign = ui::Sign::Cancel, .caption = text("ui_0100"), .tap = silent, .at = side(-0.25f), .name = "btn_keep"},
                  [this] { closePopup(); });
    confirm_ =
        ui::addButton(row, {.sign = ui::Sign::Confirm, .caption = text("ui_0036"), .tap = silent, .at = side(0.25f), .name = "btn_delete"},
                      [this] { deleteAuth(); });
    // The field is still empty at this point, so the confirm button starts without touch.
    setButton();
}

void PopupAuthDelete::editingBegan(EditBox*)
{
    input_->setString("");
    input_->setPlaceholder("");
}

void PopupAuthDelete::closeBack(bool close)
{
    // endEditing() is true if it has just closed the keyboard, so the first back key does only
    // that and the next one closes the popup. isOpened() is tested first, so input_ isn't used
    // before the popup is open.
    if (isOpened() && !input_->endEditing()) StackedPopup::closeBack(close);
}

bool PopupAuthDelete::IsEnabledDelete() const
{
    const std::string& typed = input_->getString();
    // Either of two texts will do. The test for an empty input keeps an empty confirmation text
    // from matching an untouched field.
    return !typed.empty() && (typed == text("ui_0076_13") || typed == text("ui_0076_13_01"));
}

// Logs out even if this popup has gone before the answer, because nobody can go on playing with a deleted account.
void PopupAuthDelete::deleteAuth()
{
    if (!IsEnabledDelete()) return SimpleNotification::showNoti(text("ui_0076_15"));
    ui::request(nullptr, GameServer::V2Type::UserAuthDelete, {}, [popup = Weak(this)](int code) {
        // After a refusal the popup stays open, so the player can try again.
        if (code != 0) return V2SM::getInstance()->replaceNotification(code, text("ui_0076_12"));
        resetAuth();
        if (popup) popup->closePopup();
    });
}

void PopupAuthDelete::resetAuth()
{
    auto* notice = PopupCreator::createBasicNoticePopup(1, text("ui_0076_08"), text("ui_0076_11"));
    // Without a notice on the scene there would be no exit event to start the logout, so it
    // happens at once.
    if (!notice || !notice->isOnScene()) return AuthController::logOut();
    notice->enabledBackgroundEvent(false);
    notice->onButton(ButtonPoint::Middle, [notice] { notice->closeNow(); });
    // The logout is posted and not called directly, so it doesn't run in the middle of the
    // notice's own removal.
    notice->onExitEvent([] { post(AuthController::logOut); });  // closed by its button, by the back key, or with its scene
}
