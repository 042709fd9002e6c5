/*
 * Lists the unclaimed tasks of one fund, with a buy button below them until the fund is bought.
 * setUI() wires the tabs and the button and requests the data; reloadUI() then redraws everything
 * for shown_, on kBuyInfoEvent or after a tap on a tab. A fund counts as bought once the
 * controller has buy info for its type, and this decides the list's height, the button and what a
 * row's claim button answers.
 */
#include "battle/stage/StageController.h"
#include "engine/ui/ListView.h"
#include "engine/ui/LoadingBar.h"
#include "items/screens/PriceButton.h"
#include "purchase/packs/FundController.h"
#include "purchase/packs/PopupOffer.h"
#include "shop/screens/ShopButton.h"
#include "ui/UIHelper.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

// type links a fund to its tasks and buy info, and also to the layout's parts: type 2 uses tab_2
// and icon_banner_2.
struct Fund {
    int type;
    int shopId;
    std::string_view title;
    std::string_view slogan;
    std::string_view ribbon;
};
constexpr Fund kFunds[] = {
    {1, 30120001, "ui_fund_title_1", "ui_fund_slogan_1", "res/dev/ui/fund/img/img_meishuzi1.png"},
    {2, 30120002, "ui_fund_title_2", "ui_fund_slogan_2", "res/dev/ui/fund/img/img_meishuzi2.png"},
};

constexpr float kListHeight = 753, kListHeightOverButton = 628;

FundController& funds() { return *FundController::getInstance(); }

/// A tab for each fund, with the tasks that haven't been paid yet.
class PopupFund : public PopupOffer {
public:
    PopupFund()
        : PopupOffer({"res/dev/csb/popup/fund/fund.csb", "res/dev/ui/fund/sheet_fund.plist", offers::kBuyInfoEvent, "act_fund_open"})
    {
    }

private:
    void setUI() override
    {
        bind("list", list_);
        for (const Fund& fund : kFunds) {
            const std::string tab = format("tab_%d", fund.type);
            partsOf(tab).writeText("text_1", text(fund.title));
            onTap(tab, [this, &fund] {
                shown_ = &fund;
                reloadUI();
            });
        }
        // Runs after a successful purchase only, and requests the funds' data again.
        buy_ = addBuyButton(part("ph_btn_buy"), [] { FundController::req11004(offers::Wait::UnderOverlay); });
        FundController::req11004(offers::Wait::UnderOverlay);
    }

    void reloadUI() override
    {
        writeText("title", text(shown_->title));
        setPartPicture("img_desc", shown_->ribbon);
        writeText("lbl_slogan", text(shown_->slogan), {.bold = true});
        for (const Fund& fund : kFunds) {
            const std::string tab = format("tab_%d", fund.type);
            setPartPicture(tab, &fund == shown_ ? "res/dev/ui/fund/img/img_btn_yeqian1.png" : "res/dev/ui/fund/img/img_btn_yeqian2.png");
            // The notice is set on both tabs, so a claimable task shows even in the fund that
            // isn't open.
            UIHelper::setNotice(part(tab), funds().isCanClaim(fund.type));
            showPart(format("icon_banner_%d", fund.type), &fund == shown_);
        }

        const bool isBought = funds().getBuyInfoByType(shown_->type) != nullptr;
        showPart("ph_btn_buy", !isBought);
        writeText("lbl_goods", isBought ? "" : goodsText(findProduct(shown_->shopId)));
        if (!isBought) setProduct(buy_, shown_->shopId);

        list_->removeAll();
        // The bought fund's list also takes the 753 - 628 = 125 units that the button needed.
        list_->setContentSize({list_->getContentSize().width, isBought ? kListHeight : kListHeightOverButton});
        for (const FundTaskData& task : funds().getTasks()) {
            if (task.type == shown_->type && !funds().isClaimed(task.id)) createItem(task, isBought);
        }
        list_->jumpToTop();
        // An empty list counts as done, since claimed tasks were left out above.
        writeText("lbl_done", list_->getCount() == 0 ? text("ui_fund_done") : "");
    }

    void createItem(const FundTaskData& task, bool isBought)
    {
        const int zone = StageController::getInstance()->getHighZoneNum();
        const int goal = task.goalQuantity;
        ui::Parts row = ui::addRow(list_, "res/dev/csb/popup/fund/fund_item.csb");
        if (!task.rewards.empty()) addRewardSlot(row.part("ph_reward"), task.rewards.front(), 0.75f);
        row.writeText("lbl_goal_desc", text("ui_fund_desc", goal));
        row.part<LoadingBar>("prog")->setPercent(goal == 0 ? 0 : 100.f * float(zone) / float(goal));
        // The count stops at the goal: zone 50 with a goal of 40 reads 40/40.
        row.writeText("text", format("%d/%d", std::min(zone, goal), goal));
        row.writeText("claim_text", text("ui_common_claim"));

        // The missing purchase is named before an unreached goal. An empty text means that nothing
        // stands in the way, so the tap runs claim.
        const std::string obstacle = !isBought                          ? text("ui_fund_claim_tips_1")
                                     : !FundController::isReached(task) ? text("ui_condition_not_enough")
                                                                        : "";
        // Copies the two numbers instead of referring to the task, and looks up the buy info at
        // the tap, because both may have changed since the row was made.
        const auto claim = [type = task.type, id = task.id] {
            if (const auto* fund = funds().getBuyInfoByType(type)) FundController::claim(*fund, id);
        };
        PriceButton::onTap(row.part<Widget>("btn_claim"), obstacle, claim, {.inList = true});
    }

    const Fund* shown_ = kFunds;
    ListView* list_ = nullptr;
    ShopButton* buy_ = nullptr;
};

const PopupClass<PopupFund> popupClass("PopupFund");

}  // namespace
