/*
 * Defines the buttons of the option menu and the factory that makes them from a category. Each
 * class gives its icon and caption in reloadUI() and its action in slotTouchEvent(), which opens a
 * popup or hands an address to the host. The table kClasses joins a category to its class and to
 * the node name of the finished slot. Callers see just the base class, since the slot classes are
 * private to this unit.
 */
#include "account/options/OptionSlots.h"

#include "account/Addresses.h"
#include "account/options/BMOptionSlotBase.h"
#include "account/options/PopupGiftCode.h"
#include "account/options/PopupSetting.h"
#include "app/GameController.h"
#include "engine/host/Host.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuNoticeController.h"
#include "net/QXServerManager.h"
#include "ui/SimpleNotification.h"
#include "ui/popups/AddPopup.h"
#include "ui/popups/PopupCreator.h"

#include <algorithm>

using namespace engine;

namespace {

/// For popups that don't open when they have nothing to show: without an explanation, the tap would seem lost.
void openOrExplain(std::string_view className, std::string_view explanation)
{
    PopupCreator::createPopup(className);
    // Looking for the popup by its class name after creating it tells whether it has opened. A
    // PopupBanner without news isn't found, so the explanation appears instead.
    if (!UIController::getInstance()->findPopup(className)) SimpleNotification::showNoti(explanation);
}

class SlotOptionLanguage : public BMOptionSlotBase {
    void reloadUI() override { setSlotUI("res/dev/ui/menu/option/img/icon_language.png", text("ui_0094")); }
    // The string has to match the one given to popupClass in PopupLanguageChange.cpp; a different
    // spelling would still compile.
    void slotTouchEvent() override { PopupCreator::createPopup("PopupLanguageChange"); }
};

/// Has a badge while there is an unseen cartoon.
class SlotOptionCartoon : public BMOptionSlotBase, public UINoticeDelegate {
    void reloadUI() override { setSlotUI("res/dev/ui/menu/option/img/icon_toon.png", text("ui_0083")); }
    void slotTouchEvent() override { PopupCreator::createPopup("PopupCartoon"); }

    void onEnter() override
    {
        BMOptionSlotBase::onEnter();
        // The content id is set before the controller gets this delegate, so it never holds one
        // without an id.
        setNoticeContentId(SubMenu::Cartoons);
        UIMenuNoticeController::getInstance()->addNoticeDelegate(this);
    }

    void onExit() override
    {
        // Unregisters before the base class exits, in the reverse order of onEnter(), so the
        // controller keeps no pointer to a slot that is off the scene.
        UIMenuNoticeController::getInstance()->removeNoticeDelegate(this);
        BMOptionSlotBase::onExit();
    }

    void onState(UINoticeState state) override
    {
        setNoticeState(state);
        // A state other than Show hides the badge and stops here; only Show goes on to make the
        // badge and place it in the corner.
        if (state != UINoticeState::Show) return setVisible(Custom::UI::NOTICE, false);
        setNotice();
        setPoint(Custom::UI::NOTICE, UIPoint::TopRight, {-0.15f, -0.15f});
    }

    // The badge follows onState() alone, so a content state changes nothing here.
    void onContentState(UINoticeState) override {}
};

class SlotOptionHelp : public BMOptionSlotBase {
    void reloadUI() override { setSlotUI("res/dev/ui/menu/option/img/icon_report.png", text("ui_0092_01")); }
    void slotTouchEvent() override { PopupCreator::createPopup("PopupHelp"); }
};

class SlotOptionAuthDelete : public BMOptionSlotBase {
    void reloadUI() override { setSlotUI("res/dev/ui/menu/option/img/icon_reset_account.png", text("ui_0076_08")); }
    void slotTouchEvent() override { PopupCreator::createPopup("PopupAuthDelete")->enabledBackgroundEvent(true); }
};

/// No edition lists it yet.
class SlotOptionCoupon : public BMOptionSlotBase {
    void reloadUI() override { setSlotUI("res/dev/ui/menu/option/img/icon_coupon.png", text("ui_0096")); }
    void slotTouchEvent() override
    {
        GameController::getInstance()->setCouponPage(true);  // makes the game read the mailbox again when the player returns
        Host::openAddress(Addresses::couponPage());
    }
};

class SlotOptionYoutube : public BMOptionSlotBase {
    void reloadUI() override { setSlotUI("res/dev/ui/menu/option/img/icon_social.png", text("ui_0125_01")); }
    // The address is asked for at the tap and not when the slot is made, so a change in between is
    // picked up.
    void slotTouchEvent() override { Host::openAddress(QXServerManager::getInstance()->getSNSURL()); }
};

class SlotOptionCafe : public BMOptionSlotBase {
    void reloadUI() override { setSlotUI("res/dev/ui/menu/option/img/icon_sns.png", text("ui_0031")); }
    void slotTouchEvent() override { Host::openAddress(QXServerManager::getInstance()->getCommunityURL()); }
};

class SlotOptionBanner : public BMOptionSlotBase {
    void reloadUI() override { setSlotUI("res/dev/ui/menu/option/img/icon_announcement.png", text("ui_0063")); }
    void slotTouchEvent() override { openOrExplain("PopupBanner", text("ui_no_news")); }
};

class SlotOptionSetting : public BMOptionSlotBase {
    void reloadUI() override { setSlotUI("res/dev/ui/menu/option/img/icon_function.png", text("ui_0035_06")); }
    void slotTouchEvent() override { addNamedPopup(PopupSetting::create(), "PopupSetting"); }
};

class SlotOptionGiftCode : public BMOptionSlotBase {
    void reloadUI() override { setSlotUI("res/dev/ui/menu/option/img/icon_coupon.png", text("ui_0096")); }
    // PopupGiftCode.cpp registers no class name, so the popup is created directly and gets its
    // name as it is added.
    void slotTouchEvent() override { addNamedPopup(PopupGiftCode::create(), "PopupGiftCode"); }
};

// Gives every slot class a maker of the same function type, which lets kClasses keep them in one
// column.
template <class Slot>
BMOptionSlotBase* build()
{
    return make<Slot>();
}

struct SlotClass {
    OptionSlotCategory category;
    std::string_view name;
    BMOptionSlotBase* (*create)();
};

// A new slot needs a row here besides its class, or create() returns null for its category. The
// order of the rows is free, because the search compares categories and not positions.
constexpr SlotClass kClasses[] = {
    {OptionSlotCategory::Language, "slot_language", build<SlotOptionLanguage>},
    {OptionSlotCategory::Cartoon, "slot_cartoon", build<SlotOptionCartoon>},
    {OptionSlotCategory::Help, "slot_help", build<SlotOptionHelp>},
    {OptionSlotCategory::AuthDelete, "slot_delete", build<SlotOptionAuthDelete>},
    {OptionSlotCategory::Coupon, "slot_coupon", build<SlotOptionCoupon>},
    {OptionSlotCategory::Youtube, "slot_videos", build<SlotOptionYoutube>},
    {OptionSlotCategory::Cafe, "slot_community", build<SlotOptionCafe>},
    {OptionSlotCategory::Banner, "slot_announcements", build<SlotOptionBanner>},
    {OptionSlotCategory::Setting, "slot_settings", build<SlotOptionSetting>},
    {OptionSlotCategory::GiftCode, "slot_gift_code", build<SlotOptionGiftCode>},
};

}  // namespace

BMOptionSlotBase* BMOptionSlotFactory::create(OptionSlotCategory category)
{
    // Category 3 finds the Help row and calls build<SlotOptionHelp>, while 11 runs to the end of
    // the table and gives null.
    const auto* known = std::ranges::find(kClasses, category, &SlotClass::category);
    BMOptionSlotBase* slot = known != std::end(kClasses) ? known->create() : nullptr;
    // The test also protects known: at the end of the table no slot was made, and known must not
    // be dereferenced.
    if (slot) slot->setName(known->name);
    return slot;
}
