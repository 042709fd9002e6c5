/*
 * Shows one pack at a time as a row of day items, with one button that serves the selected day.
 * PopupOffer calls setUI() and then reloadUI(), which also runs on kChangedEvent and after a tap
 * on a tab. reloadUI() rebuilds the row from the controller's state and ends in select(), which
 * marks the day and refreshes the button. pack_ and selectedDay_ are the state these methods
 * share, so they must be set before a reload.
 */
#include "app/EventLogManager.h"
#include "engine/ui/ListView.h"
#include "purchase/packs/FirstChargeRewardController.h"
#include "purchase/packs/PopupOffer.h"
#include "ui/UIHelper.h"
#include "ui/popups/UIPopupFactory.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float kWidestList = 640;

FirstChargeRewardController& packs() { return *FirstChargeRewardController::getInstance(); }

/// A tab for each of the two first packs, with its days in a row, and one button that buys the pack or claims the selected day.
class PopupFirstChargeReward : public PopupOffer {
public:
    PopupFirstChargeReward()
        : PopupOffer({"res/dev/csb/popup/first_charge_reward/first_charge_reward.csb",
                      "res/dev/ui/first_charge_reward/sheet_first_charge_reward.plist", FirstChargeRewardController::kChangedEvent,
                      "act_topupgift_open"})
    {
    }

private:
    void setUI() override
    {
        const auto waits = [](const LoginPack& pack) { return packs().getCanClaimDay(pack.type) > 0; };
        // getCanClaimDay() gives 0 when no day can be claimed. If that holds for both packs, pack_
        // keeps its default, the first one.
        if (const auto pack = std::ranges::find_if(kFirstChargePacks, waits); pack != kFirstChargePacks.end()) pack_ = &*pack;
        bind("list", list_);
        writeText("title", dbText("content_170000"));
        for (const LoginPack& pack : kFirstChargePacks) {
            const std::string tab = format("tab_%d", pack.type);
            partsOf(tab).writeText("txt", text("ui_login_pack", pack.days));
            partsOf(format("panel_day_%d", pack.type)).writeText("lbl_pitch", text("ui_login_pack_pitch", pack.days));
            onTap(tab, [this, &pack] {
                pack_ = &pack;
                selectedDay_ = 1;  // unless another day can be claimed
                reloadUI();
            });
        }
        // pack_ is read on each tick, so the text follows the chosen tab.
        ui::repeatEvery(this, 1, [this] { writeText("lbl_goods", goodsText(*pack_)); });
        FirstChargeRewardController::askUnlockInfo(offers::Wait::UnderOverlay);
    }

    void reloadUI() override
    {
        // A claimable day takes over the selection, so a reload after a claim moves on to the next
        // waiting day. With 0 the earlier selection stays.
        if (const int day = packs().getCanClaimDay(pack_->type)) selectedDay_ = day;
        for (const LoginPack& pack : kFirstChargePacks) {
            ui::Parts tab = partsOf(format("tab_%d", pack.type));
            tab.showPart("day", &pack == pack_);
            UIHelper::setNotice(tab.getPartsRoot(), packs().getCanClaimDay(pack.type) > 0);
            showPart(format("img_top_%d", pack.type), &pack == pack_);
            showPart(format("panel_day_%d", pack.type), &pack == pack_);
        }

        list_->removeAll();
        days_.clear();
        for (int day = 1; day <= pack_->days; ++day) createItem(day);
        // The row has one gap fewer than it has days: with items 100 wide and a margin of 10, 3
        // days need 3 * 110 - 10 = 320, while 7 need 760 and are cut to 640. getItem(0) needs at
        // least one row.
        const float width = float(pack_->days) * (list_->getItem(0)->getContentSize().width + list_->getMargin()) - list_->getMargin();
        list_->setContentSize({std::min(width, kWidestList), list_->getContentSize().height});
        // Items count from 0, so this aims at the day before the selected one: day 5 gives index
        // 3, which is day 4. Day 1 would give -1, hence the max.
        list_->jumpToItem(std::max(selectedDay_ - 2, 0), {0, 0}, {0, 0});
        select(selectedDay_);
    }

    void createItem(int day)
    {
        ui::Parts item = days_.emplace_back(ui::addRow(list_, "res/dev/csb/popup/first_charge_reward/first_charge_reward_item.csb"));
        item.writeText("day", text("ui_nday", day));
        item.showPart("arrow", day > 1);
        item.onTap("btn_day", [this, day] { select(day); }, {.sound = ui::Sound::None, .inList = true})->setSwallowTouches(false);

        const offers::Rewards rewards = packs().getRewards(pack_->type, day);
        if (rewards.size() == 1) item.part("ph_reward_1")->setPositionY(item.part("panel")->getContentSize().height / 2);
        fillHolders(item, 1, rewards, 0.9f);
        markClaimed(item, 1, rewards.size(), packs().isRewardClaimed(pack_->type, day));
        // Before the purchase no day is greyed.
        const bool isLocked = packs().isUnlockType(pack_->type) && !packs().getRewardIsUnlockByTypeAndDay(pack_->type, day);
        ui::setGray(item.part("panel"), isLocked);
    }

    void select(int day)
    {
        selectedDay_ = day;
        for (std::size_t index = 0; index < days_.size(); ++index) days_[index].showPart("img_selected", int(index) + 1 == day);
        updateBtnState();
    }

    void updateBtnState()
    {
        const bool isBought = packs().isUnlockType(pack_->type);
        // Null means that there is nothing to buy: the pack is already bought, or the shop doesn't
        // have it.
        const Product* product = isBought ? nullptr : findProduct(pack_->shopId);
        const bool isClaimed = packs().isRewardClaimed(pack_->type, selectedDay_);
        const bool waits = !isClaimed && packs().getRewardIsUnlockByTypeAndDay(pack_->type, selectedDay_);
        writeText("lbl_goods", goodsText(*pack_));
        partsOf("btn").writeText("txt", isBought ? text(isClaimed ? "ui_common_claimed" : "ui_common_claim") : priceText(product));

        setPackButton(part<Widget>("btn"), product, isBought, waits, [this] { claimFirstChargeDay(); });
    }

    void claimFirstChargeDay()
    {
        if (packs().isUnlockType(pack_->type)) return packs().claim(pack_->type, selectedDay_);
        // The number of days is copied, so the log entry names the bought pack even if another tab
        // is open when the purchase ends.
        FirstChargeRewardController::buy(pack_->shopId, [days = pack_->days] { logDeed(format("act_topupgift_%d", days)); });
    }

    const LoginPack* pack_ = kFirstChargePacks.data();
    int selectedDay_ = 1;
    ListView* list_ = nullptr;
    std::vector<ui::Parts> days_;
};

const PopupClass<PopupFirstChargeReward> popupClass("PopupFirstChargeReward");

}  // namespace
