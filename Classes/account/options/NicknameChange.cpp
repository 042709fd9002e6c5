/*
 * Runs the nickname row from the tap to the answer. The change button opens the keyboard, closing
 * it stores the text in input_, and the confirm button checks that text a moment later and sends
 * it if nothing objects. A success takes the price from the local purse, and if the row still
 * exists, the answer puts the session's nickname and the current price back on show.
 */
#include "account/options/NicknameChange.h"

#include "account/UserServiceDB.h"
#include "app/FinderLocaleManager.h"
#include "data/DataHelper.h"
#include "engine/action/Actions.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "items/data/UserResourceManager.h"
#include "net/V2HttpSession.h"
#include "net/V2SM.h"
#include "ui/SimpleNotification.h"

using namespace engine;

namespace {

constexpr ui::Sound kButtonSound{1006};
constexpr float kCheckDelay = 0.25f;

// Results, by the number in the keys of their texts.
constexpr int kEmptyName = -2;
constexpr int kForbiddenName = -1;
constexpr int kCannotPay = 6;
// For this code showAnswer() puts up no text of its own.
constexpr int kWithoutText = 500;

const DB::Struct::NicknameData* record() { return DB::table<DB::UserServiceDB>().getNickname(); }

std::string nickname() { return GameServer::V2HttpSession::getInstance()->getNickname(); }

/// For a refusal that has nothing to do with names, returns the general text for its code.
std::string outcomeText(int code)
{
    auto* texts = FinderLocaleManager::getInstance();
    return texts->getString("%s_server_code.json", format("nickname_%d", code), texts->getServerCode("", code));
}

/// Empty if the name can be sent.
std::string objectionTo(const std::string& name)
{
    if (name.empty()) return outcomeText(kEmptyName);
    if (FinderLocaleManager::getInstance()->findLockedString(name)) return outcomeText(kForbiddenName);
    const auto* cost = record();
    // A missing record stops the change here, which is why send() can dereference record() without
    // a test.
    if (!cost) return text("ui_0114_02");
    // With a ChangeCount of 0 the purse isn't looked at; from 1 on, it has to cover Price.
    const bool canPay =
        cost->ChangeCount <= 0 || UserResourceManager::getInstance()->isUserResCmp(cost->ItemId, cost->ItemCategory, cost->Price);
    return canPay ? "" : outcomeText(kCannotPay);
}

/// The server has taken the price, so it is taken from the purse here too.
void payForChange(const DB::Struct::NicknameData& before)
{
    // The count is the one from before the request, so a change sent at ChangeCount 0 stays free
    // even if the record says 1 by now. If the session still has the old nickname, nothing is
    // deducted.
    if (before.ChangeCount <= 0 || before.Nickname == nickname()) return;
    UserResourceManager::getInstance()->subUserRes(before.ItemId, before.ItemCategory, before.Price);
}

}  // namespace

bool NicknameChange::init(Node* layout, EditBox* box)
{
    if (!box) return false;
    setName("NicknameChange");
    parts_.setPartsRoot(layout);
    box_ = box;
    box_->setDelegate(this);

    price_ = parts_.writeText("label_timer", " ", {.color = Color::white});
    ui::fitLine(price_, 200);
    showPrice();

    const auto onButton = [this](std::string_view name, bool editing, Callback<void()> action) {
        const auto tapped = [this, editing, action] {
            // Closing the keyboard comes before the action, since onChangeNickName() copies
            // input_, which editingEnded() fills.
            box_->endEditing();
            setChangeButtonState(editing);
            action();
        };
        parts_.onTap(name, tapped, {.sound = kButtonSound});
    };
    onButton("btn_change", true, [this] { box_->beginEditing(); });
    onButton("btn_cancel", false, [this] { resetNickName(); });
    onButton("btn_ok", false, [this] { onChangeNickName(); });
    setChangeButtonState(false);
    return true;
}

void NicknameChange::setChangeButtonState(bool editing)
{
    parts_.showPart("btn_change", !editing);
    parts_.showPart("btn_ok", editing);
    parts_.showPart("btn_cancel", editing);
}

void NicknameChange::showPrice()
{
    const auto* cost = record();
    price_->setString(cost && cost->ChangeCount > 0 ? text("data_0047_03", cost->Price) : text("ui_0058_03"));
}

void NicknameChange::editingBegan(EditBox*)
{
    // Typing starts from an empty box, so confirming without having typed gives an empty name,
    // which objectionTo() refuses.
    input_.clear();
    box_->setString("");
}

void NicknameChange::editingEnded(EditBox*) { input_ = box_->getString(); }

bool NicknameChange::abandonEditing()
{
    // If the keyboard was already closed, the reset is skipped, and a name typed but not yet
    // confirmed stays in the box.
    if (!box_->endEditing()) return false;
    resetNickName();
    return true;
}

void NicknameChange::resetNickName()
{
    box_->setString(nickname());
    input_.clear();
}

void NicknameChange::onChangeNickName()
{
    // The name is copied now, so clearing or editing input_ during the delay can't change what is
    // checked and sent.
    const auto check = [this, name = input_] {
        const std::string objection = objectionTo(name);
        if (objection.empty()) return send(name);
        resetNickName();
        SimpleNotification::showNoti(objection);
    };
    Director::getScene()->runAction(sequence({wait(kCheckDelay), call(ui::waitFor(this, check))}));
}

// The price is paid even if the menu has closed before the answer.
void NicknameChange::send(const std::string& name)
{
    // The record is copied before the request leaves, because payForChange() needs the price,
    // count and nickname that held then.
    const auto answered = [row = Weak(this), before = *record()](int code) {
        if (code == 0) payForChange(before);
        if (row) row->showAnswer(code);
    };
    ui::request(nullptr, GameServer::V2Type::UserNickNameChange, {{"Nickname", name}},
                ui::orElse(answered, ifAlive(this, [this] { resetNickName(); })));
}

void NicknameChange::showAnswer(int code)
{
    resetNickName();
    showPrice();
    if (code != kWithoutText) V2SM::getInstance()->replaceNotification(code, outcomeText(code));
}
