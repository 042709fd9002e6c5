/*
 * Shows two packs over a shared row of days, each pack with its own button. setUI() builds the
 * days and their reward slots once; reloadUI() only updates the marks, the dimming and the
 * buttons, then scrolls to the earliest claimable day. The state stays in the controller and is
 * asked again on each reload and tap, so the popup itself keeps just the day items.
 */
#include "app/EventLogManager.h"
#include "engine/ui/ListView.h"
#include "items/data/UserResourceManager.h"
#include "purchase/packs/FirstChargeRewardController.h"
#include "purchase/packs/PopupOffer.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

// setUI() creates this many items and reloadUI() indexes days_ by it, so both loops must use the
// same number.
constexpr int kDays = 7;

// Ties a pack to its place in the layout. Both tracks share each day's item: the first fills
// holders from 1 and the second from 3, which leaves the first room for two rewards a day. An
// empty boughtLog means that the purchase isn't logged.
struct Track {
    LoginPack pack;
    int firstHolder;
    std::string_view button;
    std::string_view name;
    std::string_view slotFrame;
    std::string_view boughtLog;
};
constexpr Track kTracks[] = {
    {kValuePacks[0], 1, "btn_1", "ui_value_pack_1", "res/dev/ui/wuxianxingjiabi/img/img_wupindi1.png", "act_supervalue_unlock"},
    {kValuePacks[1], 3, "btn_2", "ui_value_pack_2", "res/dev/ui/wuxianxingjiabi/img/img_wupindi2.png", ""},
};

FirstChargeRewardController& packs() { return *FirstChargeRewardController::getInstance(); }

/// The two value packs above one row of days. Each has a button that buys it, and later claims its earliest open day.
class PopupWuXianXingJiaBi : public PopupOffer {
public:
    PopupWuXianXingJiaBi()
        : PopupOffer({"res/dev/csb/popup/wuxianxingjiabi/wuxianxingjiabi.csb", "res/dev/ui/wuxianxingjiabi/sheet_wuxianxingjiabi.plist",
                      FirstChargeRewardController::kChangedEvent, "act_supervalue_open"})
    {
    }

private:
    void setUI() override
    {
        writeText("title", dbText("content_171000"));
        writeText("lbl_pitch", text("ui_login_pack_pitch", kDays));
        for (const Track& track : kTracks) {
            partsOf(format("pack_%d", track.pack.type)).writeText("lbl_name", text(track.name));
        }
        for (int day = 1; day <= kDays; ++day) {
            ui::Parts item =
                days_.emplace_back(ui::addRow(part<ListView>("list"), "res/dev/csb/popup/wuxianxingjiabi/wuxianxingjiabi_item.csb"));
            item.writeText("lbl_day", text("ui_nday", day));
            for (const Track& track : kTracks)
                fillHolders(item, track.firstHolder, packs().getRewards(track.pack.type, day), 1, track.slotFrame);
        }
        ui::repeatEvery(this, 1, [this] {
            for (const Track& track : kTracks) updateGiftText(track.pack);
        });
        FirstChargeRewardController::askUnlockInfo(offers::Wait::UnderOverlay);
    }

    void reloadUI() override
    {
        for (int day = 1; day <= kDays; ++day) {
            // The day counts as open if at least one of the two packs has reached it.
            bool isOpen = false;
            for (const Track& track : kTracks) {
                const int type = track.pack.type;
                const bool isReached = packs().getRewardIsUnlockByTypeAndDay(type, day);
                const std::size_t count = packs().getRewards(type, day).size();
                markClaimed(days_[day - 1], track.firstHolder, count, packs().isRewardClaimed(type, day));
                // An unbought pack stays undimmed.
                dimRewards(days_[day - 1], track.firstHolder, count, packs().isUnlockType(type) && !isReached);
                isOpen |= isReached;
            }
            days_[day - 1].showPart("day_unlock", isOpen);
        }
        // Starts one past the last day, meaning none. If the packs can claim days 5 and 3, next
        // becomes 3 and the list jumps to index 1, which is day 2. If it is still 8, the list
        // stays where the player left it.
        int next = kDays + 1;  // to be claimed
        for (const Track& track : kTracks) {
            updateBtnState(track);
            if (const int day = packs().getCanClaimDay(track.pack.type)) next = std::min(next, day);
        }
        if (next <= kDays) part<ListView>("list")->jumpToItem(std::max(next - 2, 0), {0, 0}, {0, 0});
    }

    void updateGiftText(const LoginPack& pack) { partsOf(format("pack_%d", pack.type)).writeText("lbl_goods", goodsText(pack)); }

    void updateBtnState(const Track& track)
    {
        ui::Parts button = partsOf(track.button);
        const bool isBought = packs().isUnlockType(track.pack.type);
        const Product* product = isBought ? nullptr : findProduct(track.pack.shopId);
        // A null product falls back to real money, which hides the icon. This is also why the
        // block below may use product: another category can only have come from it.
        const int category = product ? product->PriceCategory : ItemCategory::RealMoney;
        button.showPart("icon", category != ItemCategory::RealMoney);
        if (category != ItemCategory::RealMoney) {
            const std::string icon = UserResourceManager::getInstance()->getItemIconPath(category, product->PriceItemId);
            button.setPartPicture("icon", Custom::resolvePicture(this, icon, Custom::Source::File));
        }
        const bool waits = packs().getCanClaimDay(track.pack.type) > 0;
        button.writeText("text", isBought ? text(waits ? "ui_common_claim" : "ui_common_claimed") : priceText(product));
        updateGiftText(track.pack);

        setPackButton(part<Widget>(track.button), product, isBought, waits, [&track] { claimSuperValueDay(track); });
    }

    // Decides at the tap, not when the button was drawn: it claims the earliest day if there is
    // one, does nothing for a bought pack, and buys otherwise. Without the second check, a bought
    // pack with no day to claim would be bought again.
    static void claimSuperValueDay(const Track& track)
    {
        if (const int day = packs().getCanClaimDay(track.pack.type)) return packs().claim(track.pack.type, day);
        if (packs().isUnlockType(track.pack.type)) return;
        // track refers to an entry of kTracks, so the callback doesn't depend on the popup still
        // being open.
        FirstChargeRewardController::buy(track.pack.shopId, [&track] {
            if (!track.boughtLog.empty()) logDeed(track.boughtLog);
        });
    }

    std::vector<ui::Parts> days_;
};

const PopupClass<PopupWuXianXingJiaBi> popupClass("PopupWuXianXingJiaBi");

}  // namespace
