#include "items/data/UserResourceManager.h"
#include "menu/SideMenuOffer.h"
#include "menu/UIMenuNoticeController.h"
#include "purchase/packs/Offers.h"
#include "shop/data/ShopAssistant.h"
#include "shop/screens/PopupShopDetail.h"
#include "shop/screens/ShopButton.h"
#include "shop/screens/ValueBadge.h"
#include "tutorial/ContainerTip.h"
#include "ui/UIController.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

using Contract = DB::Struct::Shop::Contract::UserData;

constexpr int kContentId = int(SideMenu::ShopContract);
constexpr Size kBoard{700, 860};
constexpr Size kRows{620, 660};
constexpr float kWidestRow = 296, kRowGap = 20;
constexpr float kCardHeight = 470;

/// One contract: its card and, below it, the button that buys it or collects its gift.
class SlotShopContract : public Layout {
public:
    void setData(const Contract* contract, ShopUpdateDelegate* popup)
    {
        contract_ = contract;
        popup_ = popup;
        setName(format("contract_%d", contract->PartId));
        reloadUI();
    }

    void reloadUI()
    {
        removeAll();
        const auto& offer = *contract_->Info;
        const bool inUse = contract_->InUse != 0;
        const float width = getContentSize().width;
        ui::addPicture(this,
                       inUse ? "res/dev/ui/menu/basic/img/img_bg_menu_box_14.png" : "res/dev/ui/menu/basic/img/img_bg_menu_box_17.png",
                       {.size = {width, kCardHeight}, .border = 40, .at = UIPoint::TopCenter});
        addLine(dbText(offer.ProductName), 28, 62, 80);
        ui::addPicture(this, PopupShopDetail::pictureOf(this, offer), {.fit = {width * 0.6f, 170}, .at = below(210)});
        addValueBadge(this, offer.Value, ui::at(UIPoint::TopRight, {-14, -100}));
        ui::addPicture(this, "res/dev/ui/menu/basic/img/img_bg_textbox_03.png", {.size = {width - 40, 70}, .border = 20, .at = below(350)});
        addLine(descriptText(offer.ProductText), 22, 350, 60);
        addLine(inUse ? text("ui_0123_01") : text("ui_0123_02"), 22, 422, 36)->setTextColor(inUse ? ui::kGain : Color::white);

        const int gifts = contract_->Part ? contract_->Part->ClaimMax : 0;
        if (inUse) addLine(format("(%d/%d)", gifts - contract_->ClaimCount, gifts), 22, 495, 34);
        if (!inUse && gifts != 1) addLine(text("data_0042", gifts), 22, 495, 34);
        setButtonUI();
    }

private:
    ui::Place below(float distance) const { return ui::at({getContentSize().width / 2, getContentSize().height - distance}); }

    Text* addLine(const std::string& line, float size, float distance, float room)
    {
        const Size area{getContentSize().width * 0.85f, room};
        return ui::addText(this, line,
                           {.size = size, .area = area, .align = AlignX::Center, .alignY = AlignY::Center, .at = below(distance)});
    }

    void setButtonUI()
    {
        const auto addButton = [this](int colour, const std::string& icon, const std::string& caption, Callback<void()> action) {
            return ui::addButton(this,
                                 {.look = colour + ButtonLook::Big,
                                  .icon = icon,
                                  .caption = caption,
                                  .fontSize = 26,
                                  .sort = CustomButton::SortUI::MIDDLE,
                                  .tap = {.sound = ui::Sound::Buy, .pays = false},
                                  .at = below(560),
                                  .name = "btn_contract"},
                                 std::move(action));
        };

        std::string note;
        if (contract_->InUse == 0) {
            const auto& offer = *contract_->Info;
            addButton(ButtonLook::Yellow, ShopButton::priceIcon(offer), text("ui_0123_04") + "\n" + ShopButton::priceText(offer),
                      [this] { PopupShopDetail::open(contract_, popup_.get()); });
            if (contract_->Part) note = descriptText(contract_->Part->BonusInfo);
        } else if (contract_->hasGift()) {
            const auto* gift = contract_->Gift;
            const std::string icon = gift ? UserResourceManager::getInstance()->getItemIconPath(gift->ItemCategory, gift->ItemId) : "";
            addButton(ButtonLook::Green, icon, text("ui_0044_03"),
                      [this] { ShopAssistant::contractCollect(contract_->PartId, ui::waitFor(this, [this] { reloadUI(); })); });
        } else {
            addButton(ButtonLook::Green, "res/dev/ui/common/icon/img/icon_cleared_01.png", {}, {})->setTouchEnabled(false);
            note = contract_->isFinished() ? text("ui_0123_05") : text("ui_0123_03");
        }
        addLine(note, 20, 632, 54);
    }

    const Contract* contract_ = nullptr;
    Weak<ShopUpdateDelegate> popup_;
};

/// All contracts side by side.
class PopupShopContract : public PopupInterface, public ShopUpdateDelegate {
public:
    PopupShopContract() : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_shop.plist"}, .dimming = 0.75f}) {}

    void updateShop(const Payload& result) override
    {
        reloadUI();
        if (result.number() == Shop::Result::Bought) UIController::getInstance()->removePopup("PopupShopDetail");
    }

    void onExit() override
    {
        ShopAssistant::markContracts();
        PopupInterface::onExit();
    }

private:
    void createUI() override
    {
        board_ = ui::addBox(getArea(), kBoard, {.shields = true});
        ui::addPicture(board_, "res/local/sprite/menu/contract/img/img_bg_shop_contract_01.png");
        auto* title = ui::addPicture(board_, "res/local/sprite/menu/contract/img/img_bg_shop_contract_title_01.png",
                                     {.at = ui::at(UIPoint::TopCenter, {0, -36})});
        ui::addText(title, text("ui_0123"), {.size = 42, .bold = true, .at = ui::at(UIPoint::Center, {0, 7})});
        auto* tip = ui::add(board_, ContainerTip::create(), ui::at({56, kBoard.height - 56}));
        tip->setContentID(kContentId);
        tip->setNotice();
        createCloseButton();
        createProductions();
        ui::onNewDay(board_, [this] { reloadUI(); });
        listen(offers::kLateOrderEvent, [this](const Payload&) { reloadUI(); });
    }

    void reloadUI()
    {
        for (SlotShopContract* row : rows_) row->reloadUI();
    }

    void createProductions()
    {
        const auto contracts = ShopAssistant::getContractList();
        const float count = float(contracts.size());
        for (const Contract* contract : contracts) {
            const float width = std::min(kWidestRow, (kRows.width + kRowGap) / count - kRowGap);
            auto* row = make<SlotShopContract>();
            row->setContentSize({width, kRows.height});
            ui::add(board_, row, ui::at(UIPoint::BottomCenter, {(float(rows_.size()) - (count - 1) / 2) * (width + kRowGap), 40}));
            rows_.emplace_back(row)->setData(contract, this);
        }
    }

    Node* board_ = nullptr;
    std::vector<SlotShopContract*> rows_;
};

const PopupClass<PopupShopContract> popupClass("PopupShopContract");
const SideMenuOffer offer(SideMenu::ShopContract, [] { return !ShopAssistant::getContractList().empty(); });

}  // namespace
