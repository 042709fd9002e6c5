#include "engine/ui/ListView.h"
#include "purchase/packs/ChainPackController.h"
#include "purchase/packs/PopupOffer.h"
#include "shop/screens/ShopButton.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

constexpr float kRewardPitch = 92;
constexpr std::pair<int, std::string_view> kDiscountBadges[] = {
    {10, "res/dev/ui/chainpack/img/img_cuxiao1.png"},
    {20, "res/dev/ui/chainpack/img/img_cuxiao2.png"},
    {40, "res/dev/ui/chainpack/img/img_cuxiao3.png"},
    {50, "res/dev/ui/chainpack/img/img_cuxiao4.png"},
};

/// The chain from top to bottom: the bought packs, the one on sale, and those that are still locked.
class PopupChainPack : public PopupOffer {
public:
    PopupChainPack()
        : PopupOffer({"res/dev/csb/popup/chainpack/chainpack.csb", "res/dev/ui/chainpack/sheet_chainpack.plist", offers::kBuyInfoEvent,
                      "act_chain_open"})
    {
    }

private:
    using Chain = ChainPackController;

    void setUI() override
    {
        writeText("title", dbText("content_171001"));
        writeText("lbl_pitch", text("ui_chain_pitch"));
        for (const Chain::Pack& pack : Chain::getInstance()->getPacks()) createItem(pack);
        Chain::askBuyInfo(offers::Wait::UnderOverlay);
    }

    void createItem(const Chain::Pack& pack)
    {
        ui::Parts row = rows_.emplace_back(ui::addRow(part<ListView>("list"), "res/dev/csb/popup/chainpack/chainpack_item.csb"));
        row.writeText("lbl_index", toText(int(rows_.size())));
        for (std::size_t index = 0; index < pack.Reward.size(); ++index) {
            auto* holder = ui::addBox(row.part("rewards"), {}, {.at = ui::at({kRewardPitch * float(index), 0})});
            addRewardSlot(holder, pack.Reward[index], 0.75f);
        }
        addBuyButton(row.part("ph_btn_buy"), [] { Chain::askBuyInfo(offers::Wait::UnderOverlay); });
        row.writeText("lbl_claimed", text("ui_common_claimed"));

        const Product* product = findProduct(pack.ShopId);
        row.showPart("price_before", product && !product->StoreProduct);  // the store may use another currency
        if (!product) return;
        row.writeText("lbl_price", moneyText(product->OriginalPrice));
        row.partsOf("btn_lock").writeText("text", priceText(product));
        for (const auto& [discount, badge] : kDiscountBadges) {
            if (discount == product->Discount) row.setPartPicture("img_discount", badge);
        }
    }

    void reloadUI() override
    {
        const auto& packs = Chain::getInstance()->getPacks();
        for (std::size_t index = 0; index < std::min(packs.size(), rows_.size()); ++index) {
            const Chain::State state = Chain::getInstance()->getState(packs[index]);
            ui::Parts& row = rows_[index];
            row.showPart("btn_lock", state == Chain::State::Locked);
            row.showPart("btn_claimed", state == Chain::State::Bought);
            row.showPart("ph_btn_buy", state == Chain::State::OnSale);
            if (state == Chain::State::OnSale) setProduct(row.part<ShopButton>("btn_buy"), packs[index].ShopId);
        }
    }

    std::vector<ui::Parts> rows_;
};

const PopupClass<PopupChainPack> popupClass("PopupChainPack");

}  // namespace
