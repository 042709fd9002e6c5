/*
 * Builds a side button from its row in a fixed table and keeps its badge and lock in step with the
 * notice and menu state controllers. setSideMenu must succeed before the rest is used, because
 * later methods read row_, lock_ and badge_ unchecked. Entering the scene registers the button
 * with both controllers, whose callbacks then update its look and its column. A tap runs press,
 * which asks for the menu state, clears the marks where the row allows it, and ends in
 * slotTouchEvent, which subclasses can replace.
 */
#include "menu/side/UISideMenuBase.h"

#include "battle/characters/AnimComponent.h"
#include "foundation/FindComponent.h"
#include "menu/UIMenuNoticeController.h"
#include "menu/UIMenuStateController.h"
#include "menu/UISideMenuComponent.h"
#include "ui/Screen.h"
#include "ui/SimpleNotification.h"
#include "ui/popups/PopupCreator.h"
#include "ui/widgets/UINotice.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr std::string_view kIconFolder = "res/dev/ui/common/icon/img/";
constexpr Size kIcon{60, 60};
constexpr Size kLock{26, 26};
constexpr float kIconRise = 6;
constexpr Color kTitleColor{255, 228, 186};
constexpr bool kKeepsMarks = true;
constexpr bool kSeldom = true;

// Drawing order of the children: an animation covers the icon but not the title, and the badge
// lies above the lock.
enum Order : int { Icon = 10, Animation = 20, Title = 21, Lock = 40, Badge = 50 };

}  // namespace

// The views point at string literals of the static table, so a button can keep its row pointer for
// its whole life.
struct UISideMenuBase::Row {
    SideMenu id;
    std::string_view name;
    std::string_view icon;
    std::string_view title;  ///< a key of the content's texts if it begins with "db_", otherwise of the interface's
    std::string_view popup;
    bool keepsMarks = false;  ///< a press doesn't clear them; the feature does
    bool isSeldom = false;    ///< folded away at first
};

const UISideMenuBase::Row* UISideMenuBase::findRow(SideMenu id)
{
    using enum SideMenu;
    // Flags left out are false. As keepsMarks comes before isSeldom, a row that is only seldom
    // used must spell out the false in between.
    static constexpr Row kRows[] = {
        {StageAuto, "btn_side_auto", "", "", ""},
        {StaffConsole, "btn_side_staff", "icon_battery.png", "", "PopupGM"},
        {BlackSmith, "btn_side_smith", "icon_craft_blacksmith.png", "db_content_42000", "PopupBlackSmith"},
        {Quest, "btn_side_quest", "icon_quest.png", "db_content_50000", "PopupQuest", kKeepsMarks},
        {ShopContract, "btn_side_contract", "icon_contract.png", "ui_0123", "PopupShopContract", false, kSeldom},
        {Mail, "btn_side_mail", "icon_mail_01.png", "ui_mainui_mail", "PopupMessage", kKeepsMarks},
        {DailyGift, "btn_side_gift", "icon_daily_gift.png", "ui_mainui_sign", "PopupDailyGift"},
        {EventGift, "btn_side_event_gift", "icon_event_gift.png", "ui_mainui_event_gift", "PopupEventGift"},
        {Ranking, "btn_side_ranking", "icon_ranking_01.png", "db_content_72000", "PopupRanking", false, kSeldom},
        {OwnedEffect, "btn_side_effects", "icon_itemlist_01.png", "db_content_73000", "PopupOwnedEffect", false, kSeldom},
        {Setting, "btn_option", "icon_settings.png", "ui_mainui_setting", "PopupOption", kKeepsMarks},
        {UserInventory, "btn_side_inventory", "icon_backpack_mainui.png", "ui_0121", "PopupUserInventory"},
        {FirstCharge, "btn_side_first_charge", "icon_shouchonglibao.png", "db_content_170000", "PopupFirstChargeReward", false, kSeldom},
        {ValuePack, "btn_side_value_pack", "icon_wuxianxingjiabi.png", "db_content_171000", "PopupWuXianXingJiaBi", false, kSeldom},
        {ChainPack, "btn_side_chain_pack", "icon_liansuolibao.png", "db_content_171001", "PopupChainPack", false, kSeldom},
        {Fund, "btn_side_fund", "icon_tiejiangjijin.png", "db_content_171002", "PopupFund", false, kSeldom},
        {PartnerEvents, "btn_side_events", "but_zhujiem_l_brelthaven.png", "db_content_171003", "PopupBrelt", kKeepsMarks},
        {HundredDraw, "btn_side_hundred_draw", "but_zhujiem_l_baichou.png", "db_content_171004", "PopupHundredDraw", kKeepsMarks},
    };
    const auto row = std::ranges::find(kRows, id, &Row::id);
    return row == std::end(kRows) ? nullptr : row;
}

bool UISideMenuBase::setSideMenu(SideMenu id, int side)
{
    // An id without a row leaves here, before any child exists.
    row_ = findRow(id);
    if (!row_) return false;
    side_ = side;
    // Both delegates get the same number, so press can use the menu id for the marks too.
    setNoticeContentId(int(id));
    setMenuContentId(int(id));
    setName(row_->name);
    setContentSize(kSize);

    const ui::Place iconPlace = ui::at(UIPoint::Center, {0, kIconRise});
    // StageAuto has neither icon nor title in its row, so icon_ and title_ stay null for it and
    // need a check before use.
    if (!row_->icon.empty())
        icon_ = ui::addPicture(this, std::string(kIconFolder).append(row_->icon), {.fit = kIcon, .at = iconPlace, .order = Icon});
    if (!row_->title.empty()) {
        title_ = ui::addText(
            this, row_->title.starts_with("db_") ? dbText(row_->title) : text(row_->title),
            {.size = 19, .color = kTitleColor, .align = AlignX::Center, .at = ui::at(UIPoint::Center, {0, -28}), .order = Title});
        ui::fitLine(title_, kSize.width - 10);
    }
    // Unlike the icon, the lock and the badge are created for each row, so the state callbacks use
    // them without a null check.
    lock_ = ui::addPicture(this, "res/dev/ui/common/icon/img/icon_locked_01.png",
                           {.fit = kLock, .at = ui::at(UIPoint::Center, {22, 0}), .order = Lock, .name = "lock"});
    badge_ = ui::add(this, UINotice::create(), {}, Badge);
    badge_->setName("badge");
    badge_->setContainerSize(kSize);
    badge_->setNoticeScale(0.8f);
    badge_->setNoticePoint(UIPoint::TopRight, {-0.03f, -0.03f});

    ui::onTap(this, [this] { press(); });
    setSwallowTouches(false);
    setDimsWhenPressed(true);
    return true;
}

void UISideMenuBase::onEnter()
{
    Layout::onEnter();
    UIMenuNoticeController::getInstance()->addNoticeDelegate(this);
    UIMenuStateController::getInstance()->addUIMenuDelegate(this);
    // exchange returns the old flag, so setUI runs on the first entry only, while the registration
    // above is repeated on each one.
    if (!std::exchange(isSetUp_, true)) setUI();
}

void UISideMenuBase::onExit()
{
    UIMenuNoticeController::getInstance()->removeNoticeDelegate(this);
    UIMenuStateController::getInstance()->removeUIMenuDelegate(this);
}

AnimComponent* UISideMenuBase::setAnim(std::string_view folder)
{
    auto* animations = FindComponent::find<AnimComponent>(this, "AnimComponent");
    // Removing the old animation first lets a second call replace it instead of adding to it.
    animations->removeAllSpine();
    animations->loadSpine(folder, "");
    animations->setAnimLocalZOrder(Animation);
    return animations;
}

void UISideMenuBase::press()
{
    const int id = getMenuContentId();
    const auto* states = UIMenuStateController::getInstance();
    // A locked button explains itself and keeps its marks, so they are still there once it opens.
    if (!states->isMenuState(id)) return SimpleNotification::showNoti(states->getMenuDisabledMessage(id));

    // The marks go before the popup is opened, so one that is raised during the opening is not
    // wiped out.
    if (!row_->keepsMarks) {
        UIMenuNoticeController::getInstance()->setContentNotice(id, false);
        UIMenuNoticeController::getInstance()->setNotice(id, false);
    }
    slotTouchEvent();
}

void UISideMenuBase::slotTouchEvent() { PopupCreator::createPopup(row_->popup); }

bool UISideMenuBase::isSeldomUsed() const { return row_->isSeldom; }

bool UISideMenuBase::hasBadge() const { return badge_->isVisible(); }

void UISideMenuBase::setNotice(bool on)
{
    // A locked button hides its badge even when asked to show it. The condition groups as (on &&
    // not locked).
    on && !lock_->isVisible() ? badge_->show() : badge_->confirm();
    if (auto* menu = UISideMenuComponent::find(); menu && side_ != kNoSide) menu->setMenuNotice(UISideMenuComponent::SideType(side_));
}

void UISideMenuBase::onState(UINoticeState state)
{
    // Stored because onContentState needs it later to decide whether the badge may go.
    setNoticeState(state);
    setNotice(state == UINoticeState::Show);
}

void UISideMenuBase::onContentState(UINoticeState state)
{
    const bool isNew = state == UINoticeState::Show;
    // Two sources share one badge: when the content's mark ends, the badge stays as long as the
    // button's own notice state is still Show.
    setNotice(isNew || getNoticeState() == UINoticeState::Show);
    // Only a new mark on a hidden button unfolds the column; the end of a mark never does.
    if (auto* menu = UISideMenuComponent::find(); menu && isNew && side_ != kNoSide && !isVisible())
        menu->setMenuOpen(UISideMenuComponent::SideType(side_), true);
}

void UISideMenuBase::onMenuState(UIMenuState state)
{
    const bool locked = state == UIMenuState::Locked;
    // Must be read before the next line changes the lock, or the step from locked to open would go
    // unnoticed.
    const bool hasOpened = lock_->isVisible() && !locked;
    lock_->setVisible(locked);
    if (icon_) ui::setGray(icon_, locked);
    if (locked) setNotice(false);
    // setNotice suppressed marks that came in while the button was locked, so the controller is
    // asked again on opening.
    if (hasOpened && UIMenuNoticeController::getInstance()->isNotice(getNoticeContentId())) onState(UINoticeState::Show);
}
