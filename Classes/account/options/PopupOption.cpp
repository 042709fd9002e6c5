#include "account/options/PopupOption.h"

#include "account/Addresses.h"
#include "account/AuthController.h"
#include "account/options/NicknameChange.h"
#include "account/options/OptionSlots.h"
#include "app/GameController.h"
#include "app/PlayerPrefs.h"
#include "battle/stage/PlayMode.h"
#include "engine/host/Host.h"
#include "engine/storage/Config.h"
#include "engine/ui/ScrollView.h"
#include "net/QXServerManager.h"
#include "net/V2HttpSession.h"
#include "scenes/boot/KorvoGameServiceComponent.h"
#include "ui/Request.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

constexpr int kColumns = 4;
constexpr Color kCaption{255, 219, 189};
constexpr Vec2 kVersionPlace{-52, 250};  // in the lower right corner of the frame

std::vector<OptionSlotCategory> listedSlots()
{
    using enum OptionSlotCategory;
    const std::string menu = Config::getText("option.menu");
    if (menu == "global") return {Setting, Language, Cartoon, Help, Cafe, Youtube, Banner, AuthDelete};
    if (menu == "all") return {Setting, Language, Cartoon, Help, Cafe, Youtube, Banner, GiftCode, AuthDelete};
    return {Setting, Cartoon, Banner, GiftCode};
}

const PopupClass<PopupOption> popupClass("PopupOption");

}  // namespace

PopupOption::PopupOption()
    : PopupInterface({.layout = "res/dev/csb/popup/option/popup_option.csb",
                      .sheets = {"res/dev/ui/menu/sheet_menu_option.plist", "res/dev/ui/menu/sheet_menu_basic.plist"},
                      .dimming = 0.8f})
{
}

void PopupOption::createUI()
{
    createFrame();
    setUI();
    updateUI();
    createOptionSlot();
    createBackButton();
    createCloseButton();
}

void PopupOption::createFrame()
{
    if (Node* icon = getArea()->getChild("icon_title")) icon->remove();
    auto* box = part<Widget>("bg");
    box->setTouchEnabled(false);  // it is as large as the screen, but only a tap on its frame must not close the options
    part<Widget>("frame")->setTouchEnabled(true);
    auto* plate = ui::addPicture(box, "res/dev/ui/menu/basic/img/img_menu_title_01.png",
                                 {.at = ui::at({box->getContentSize().width / 2, 1220}, {0.5f, 1}), .order = UIOrder::Topmost});
    ui::addPicture(plate, "res/dev/ui/common/icon/img/icon_settings.png", {.scale = 0.7f, .at = ui::at(UIPoint::Left, {20, 0})});
    ui::addText(plate, text("ui_mainui_setting"),
                {.size = 28, .color = kCaption, .area = {160, 44}, .align = AlignX::Center, .alignY = AlignY::Center});

    auto* version = ui::addText(box, text("data_0090", QXServerManager::getInstance()->getGameVersion()),
                                {.size = 20,
                                 .color = kCaption,
                                 .align = AlignX::Right,
                                 .at = ui::at(UIPoint::BottomRight, kVersionPlace),
                                 .order = UIOrder::Topmost,
                                 .name = "lbl_version"});
    ui::fitLine(version, box->getContentSize().width / 2);
}

void PopupOption::setUI()
{
    id_.setContainer(getLayoutRoot()->getChild("group_id"));
    createDay_.setContainer(getLayoutRoot()->getChild("group_create_day"));
    nickname_.setContainer(getLayoutRoot()->getChild("group_nickname"));
    account_.setContainer(getLayoutRoot()->getChild("group_account"));
    nicknameChange_ = NicknameChange::create(getLayoutRoot(), nickname_.getEditBox());
    if (nicknameChange_) addComponent(nicknameChange_);

    auto* logoutButton = onTap("btn_logout", showLogoutPopup, {.sound = ui::Sound::None});
    ui::addPicture(logoutButton, "res/dev/ui/common/icon/img/icon_exit.png", {.scale = 0.5f});
    onTap("btn_privacyPolicy", [] { Host::openAddress(Addresses::privacyPolicy()); });
    onTap("btn_termsOfUse", [] { Host::openAddress(Addresses::termsOfUse()); });
    for (const auto* unused : {"btn_logout_guest", "btn_link", "btn_privacyPolicy", "btn_termsOfUse"}) showPart(unused, false);
}

void PopupOption::updateUI()
{
    const auto* session = GameServer::V2HttpSession::getInstance();
    id_.setTitle(text("ui_0076"));
    id_.setString(session->getKeyID());
    createDay_.setTitle(text("ui_0078"));
    if (const auto pieces = split(session->getUserCreateAt(), "T"); !pieces.empty()) createDay_.setString(pieces.front());
    nickname_.setTitle(text("ui_0077"));
    nickname_.setString(session->getNickname());
    account_.setTitle(text("ui_0079"));
    account_.setString("auto");
}

void PopupOption::updateOptionUI()
{
    updateUI();
    for (auto* slot : slots_) slot->reloadUI();
}

void PopupOption::createOptionSlot()
{
    part<Widget>("bg_slots")->setTouchEnabled(false);
    auto* view = part<ScrollView>("scrollview");
    view->removeAll();
    view->setClipping(true);

    const auto categories = listedSlots();
    const Size cell = BMOptionSlotFactory::create(OptionSlotCategory::Language)->getOptionSlotSize();
    const float gap = (view->getContentSize().width - kColumns * cell.width) / (kColumns - 1);
    const ui::Grid grid{.columns = kColumns, .cell = cell, .gap = {gap, gap / 2}};
    ui::setGrid(view, grid, int(categories.size()));
    for (const auto category : categories) {
        auto* slot = ui::add(view, BMOptionSlotFactory::create(category), ui::gridPlace(grid, int(slots_.size())));
        slot->setOptionUIUpdateDelegate(this);
        slots_.push_back(slot);
    }
}

void PopupOption::closeBack(bool close)
{
    if (!isOpened() || isClosing()) return;
    if (nicknameChange_ && nicknameChange_->abandonEditing()) return;
    PopupInterface::closeBack(close);
}

void PopupOption::showLogoutPopup()
{
    auto* notice = PopupCreator::createBasicNoticePopup(2, text("ui_0080_05"), text("ui_0080_10"), text("ui_0080_11"));
    notice->enabledBackgroundEvent(true);
    notice->setButton(ButtonPoint::Right, "res/dev/ui/common/icon/img/img_btn_confirm_01.png", text("ui_0080_05"));
    notice->onButton(ButtonPoint::Right, logout);
}

void PopupOption::logout()
{
    ui::showWaiting();
    GameController::getInstance()->holdPlay();
    GameController::getInstance()->setGameState(GameState::Running, 0);
    PlayMode::endPlayStage(ui::always([](int code) {
        if (code != 0) PlayerPrefs::getInstance()->resetSyncStageData();
        AuthController::logOut();
    }));
}

bool PopupOption::versionCheck(std::string_view version, std::string_view other)
{
    return KorvoGameServiceComponent::isOlder(version, other);
}
