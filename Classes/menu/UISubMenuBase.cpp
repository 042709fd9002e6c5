/*
 * Draws one tab as a button with a caption, a padlock, a flash and a notice dot, and switches it
 * between three looks. init() makes the parts; setData() then has to give the id and caption
 * before the tab enters the scene or setMenuUI() is called. The dot's state belongs to the
 * UIMenuNoticeController, which reports it through onState() while the tab is on stage.
 */
#include "menu/UISubMenuBase.h"

#include "battle/characters/AnimComponent.h"
#include "engine/ui/ImageView.h"
#include "foundation/FindComponent.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuNoticeController.h"
#include "menu/UIMenuStateController.h"
#include "ui/Screen.h"
#include "ui/widgets/UINotice.h"

using namespace engine;

// What differs between the looks. The locked one leaves the outline at its default, since it shows
// no caption.
struct UISubMenuBase::Look {
    std::string_view picture;
    engine::Color outline = {};
    bool locked = false;  ///< shows a padlock instead of the caption
};

namespace {

constexpr float kFontSize = 22;

// Gives an empty caption for an id that isn't in the table.
std::string captionOf(int subMenu)
{
    constexpr std::pair<int, std::string_view> kCaptions[] = {
        {SubMenu::HeroLevel, "ui_0005_25"}, {SubMenu::HeroSkill, "ui_0005_26"},  {SubMenu::HeroEquipment, "ui_0005_27"},
        {SubMenu::PartyBuff, "ui_0024_07"}, {SubMenu::PartyArtifact, "ui_0015"}, {SubMenu::PartyFormation, "ui_0024_43"},
        {SubMenu::DailyQuest, "ui_0055"},   {SubMenu::Achievement, "ui_0056"},   {SubMenu::AdventurePass, "ui_0131"},
    };
    for (const auto& [id, key] : kCaptions) {
        if (id == subMenu) return text(key);
    }
    return {};
}

}  // namespace

bool UISubMenuBase::init()
{
    button_ = ui::add(this, Button::create("res/dev/ui/common/base/img/img_blank.png"));
    flash_ = FindComponent::find<AnimComponent>(button_, "AnimComponent");
    flash_->loadSpine("res/local/spine/ui/btn_tab/", "");
    label_ = ui::addText(button_, "", {.size = kFontSize, .color = ui::kCream, .align = AlignX::Center, .name = "label"});
    lock_ = ui::addPicture(button_, "res/dev/ui/common/icon/img/but_gongyong_erjifenlei03_suo.png", {.name = "lock"});
    lock_->setVisible(false);
    notice_ = ui::add(button_, UINotice::create());
    return true;
}

// Registering reports the dot at once, so a tab that comes back catches up with changes made while
// it was away. The report reaches notice_, which init() has to have made by then.
void UISubMenuBase::onEnter() { UIMenuNoticeController::getInstance()->addNoticeDelegate(this); }

void UISubMenuBase::onExit() { UIMenuNoticeController::getInstance()->removeNoticeDelegate(this); }

void UISubMenuBase::setData(int subMenu)
{
    // The id is kept only in the UINoticeDelegate base, where getSubMenu() reads it, so the tab
    // and its dot can't disagree.
    setNoticeContentId(subMenu);
    caption_ = captionOf(subMenu);
}

void UISubMenuBase::addTouchEvent(Callback<void(Widget*, Widget::Phase)> listener) { button_->onTouch(std::move(listener)); }

void UISubMenuBase::setMenuUI(int selected)
{
    constexpr Look kChosen{"res/dev/ui/common/button/img/but_gongyong_erjifenlei01.png", {84, 36, 8}};
    constexpr Look kWaiting{"res/dev/ui/common/button/img/but_gongyong_erjifenlei02.png", {57, 39, 27}};
    constexpr Look kLocked{.picture = "res/dev/ui/common/button/img/but_gongyong_erjifenlei03.png", .locked = true};

    // Being selected is tested before the lock, so a selected tab never shows the padlock.
    const bool chosen = selected == getSubMenu();
    // Unselected tabs take touches even when locked, so the listener hears of those taps too.
    button_->setTouchEnabled(!chosen);
    if (chosen) {
        flash_->playAnimation("tab_press_1", false);
        showLook(kChosen);
    } else {
        // Ends a flash that may still be running from when this tab was selected.
        flash_->stopAinimation();
        showLook(UIMenuStateController::getInstance()->isMenuState(getSubMenu()) ? kWaiting : kLocked);
    }
}

void UISubMenuBase::showLook(const Look& look)
{
    // The picture is changed first, because the size read next sets the caption's area and the
    // notice's container. A button 200 wide gives the caption 152.
    showPicture(button_, look.picture);
    const Size size = button_->getContentSize();
    label_->setString(look.locked ? "" : caption_);
    ui::styleText(label_,
                  {.size = kFontSize, .outline = 3, .outlineColor = look.outline, .area = {size.width * 0.76f, 60}, .at = UIPoint::Center});
    lock_->setVisible(look.locked);
    // Centred again on each change, as the new picture may have another size.
    ui::place(lock_, UIPoint::Center);
    flash_->reloadPoint();
    notice_->setContainerSize(size);
}

void UISubMenuBase::onState(UINoticeState state)
{
    setNoticeState(state);
    if (state == UINoticeState::Show) notice_->show(UINotice::kDot, UIPoint::TopRight);
    if (state == UINoticeState::Confirm) notice_->confirm();
}

void UISubMenuBase::confirmNoticeUI()
{
    auto* notices = UIMenuNoticeController::getInstance();
    if (getSubMenu() == SubMenu::HeroSkill) return;  // its dot stays until the skills themselves clear it
    if (!notices->isNotice(getSubMenu())) return;
    notice_->confirm();
    // Clearing the widget alone wouldn't last: the controller would report the dot again at the
    // next onEnter().
    notices->setNotice(getSubMenu(), false);
}
