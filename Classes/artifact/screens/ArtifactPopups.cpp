#include "artifact/screens/ArtifactPopups.h"

#include "artifact/ArtifactDB.h"
#include "artifact/screens/ContainerArtifactAction.h"
#include "data/DataHelper.h"
#include "items/screens/GradeStars.h"
#include "items/screens/ItemListSlot.h"
#include "items/screens/PriceButton.h"
#include "items/screens/RewardItemSlot.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuStateController.h"
#include "party/screen/BMPartyTop.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/FirstTouches.h"

using namespace engine;

namespace {

const PopupClass<PopupArtifactBuy> buyClass("PopupArtifactBuy");
const PopupClass<PopupArtifactMake> makeClass("PopupArtifactMake");
const PopupClass<PopupArtifactChange> changeClass("PopupArtifactChange");
const PopupClass<PopupArtifactUpgrade> upgradeClass("PopupArtifactUpgrade");

// The tile that stands for whichever artifact the server will choose.
constexpr int kUnknownCategory = 3311;
constexpr int kUnknownArtifact = 31444001;

DB::ArtifactDB& artifacts() { return DB::table<DB::ArtifactDB>(); }

std::string nameOfSlot(int listNo)
{
    const auto* slot = artifacts().getBuyData(listNo);
    return slot ? dbText(slot->ListName) : "";
}

template <class Row>
void showPlainPrice(CustomButton* button, const Row* price, std::string_view tooDear = {})
{
    if (!price) return PriceButton::show(button, text("ui_0053"), text("ui_0128_01"));
    PriceButton::show(button, costOf(*price), std::to_string(price->Quantity), tooDear);
}

}  // namespace

// ---- A slot

void PopupArtifactBuy::createUI()
{
    reloadBasicPopupUI(text("ui_0015_15"));
    createCloseButton2();
    ui::ignoreDoubleTap(getOrder());  // on the slot that stands where the popup has its price
}

void PopupArtifactBuy::setData(const Payload& data)
{
    const int listNo = int(data.number());
    const auto* slot = artifacts().getBuyData(listNo);
    if (!slot) return closeNow();
    const auto* locks = UIMenuStateController::getInstance();
    const int content = SubMenu::PartyArtifact + listNo;
    const bool isLocked = !locks->isMenuState(content);
    const bool isNext = listNo == artifacts().getUserArtifactCount() + 1;
    const bool isForSale = isNext && !isLocked;

    const auto addLine = [this](const std::string& line, float size, engine::Color color, float height, float y) {
        ui::addText(getBox(), line,
                    {.size = size,
                     .color = color,
                     .area = {520, height},
                     .align = AlignX::Center,
                     .alignY = AlignY::Center,
                     .at = ui::at({310, y})});
    };
    addLine(dbText(isForSale ? slot->ListName : slot->ListName_Lock), 36, ui::kGold, 50, 490);
    ui::addPicture(getBox(),
                   isForSale ? "res/dev/ui/menu/basic/img/img_slot_equipment_03_unlock.png"
                             : "res/dev/ui/menu/basic/img/img_slot_equipment_03_locked.png",
                   {.at = ui::at({310, 400})});
    addLine(isForSale ? text("ui_0128") : isLocked ? locks->getMenuDisabledMessage(content) : "", 24, ui::kCream, 40, 315);
    addLine(text(isForSale ? "ui_0015_16" : "ui_0015_17"), 24, engine::Color::white, 80, 248);
    addLine(text("ui_0015_16_01"), 20, ui::kFaint, 50, 172);

    auto* button = addBuyButton(listNo);
    showPlainPrice(button, isForSale ? slot : nullptr);
    if (!isNext && !isLocked) PriceButton::setObstacle(button, text("ui_0015_16_02"));
}

CustomButton* PopupArtifactBuy::addBuyButton(int listNo)
{
    const auto buy = [this, listNo] {
        if (std::exchange(isBuying_, true)) return;
        enabledBackgroundEvent(false);
        report(UpType::BuySlot, listNo);
    };
    return ui::addButton(getBox(),
                         {.look = ButtonLook::Yellow + ButtonLook::Wide,
                          .sort = CustomButton::SortUI::MIDDLE,
                          .tap = {.sound = ui::Sound::Buy},
                          .at = ui::at({310, 88}),
                          .name = "btn_buy_slot"},
                         buy);
}

// ---- The frame of an offer

void ArtifactOfferPopup::createUI()
{
    PopupShopBase::createUI();
    createContainerBottomRewardSlots(1);
    button_ = createContainerBottomRewardButton();
    button_->setName("btn_accept");
    ui::onTap(button_, [this] { tapped(); });
}

void ArtifactOfferPopup::tapped()
{
    if (getTouchAction()) return;
    setTouchAction(true);
    accept();
}

void ArtifactOfferPopup::showBody(std::string_view title, std::string_view name, std::string_view description, std::string_view note)
{
    constexpr float kBelowRibbon = 18;  // the tile is smaller than a product's picture; its name stays on the ribbon
    reloadBasicPopupUI(title);
    bodyWidget_->setText(name);
    bodyWidget_->setPoint(Custom::UI::TEXT, UIPoint::BottomCenter, {0, 1.05f}, {0, kBelowRibbon});
    bottomText_->setString(description);
    bottomSubText_->setString(note);
    uiReload();
    bodyWidget_->setPositionY(bodyWidget_->getPositionY() - kBelowRibbon);
}

void ArtifactOfferPopup::showArtifact(const Artifact& artifact, std::string_view title, std::string_view description, std::string_view note)
{
    bodyWidget_->setButton(ItemListSlot::artifactFrame(artifact));
    bodyWidget_->setIcon(artifactPicture(artifact), Custom::Source::File);
    ui::onTap(bodyWidget_, [shown = &artifact] { showArtifactInfo(*shown); });
    showBody(title, text("data_0053_04", dbText(artifact.BasicData->Name), artifact.BuildUp), description, note);
}

// ---- The frame of a draw

ArtifactDrawPopup* ArtifactDrawPopup::find()
{
    for (const auto* name : {"PopupArtifactMake", "PopupArtifactChange"}) {
        if (auto* popup = dynamic_cast<ArtifactDrawPopup*>(UIController::getInstance()->findPopup(name))) return popup;
    }
    return nullptr;
}

void ArtifactDrawPopup::createUI()
{
    ArtifactOfferPopup::createUI();
    ui::onTap(button_, [this] { tapped(); }, {.pays = true});
    rewardSlots_.front()->setData(kUnknownCategory, kUnknownArtifact, text("ui_0015_19"));
}

void ArtifactDrawPopup::onEnter()
{
    if (auto* top = BMPartyTop::find()) top->setEnabledActionBattlePower(false);
    ArtifactOfferPopup::onEnter();
}

void ArtifactDrawPopup::onExit()
{
    if (auto* top = BMPartyTop::find()) top->setEnabledActionBattlePower(true);
    ArtifactOfferPopup::onExit();
}

void ArtifactDrawPopup::actionMake()
{
    if (!action_) {
        const ContainerArtifactAction::Owner owner{.revealed = [this](const Artifact& artifact) { revealed(artifact); },
                                                   .changeAsked = [this](const Artifact& artifact) { report(kChangeAgreed, artifact.Id); },
                                                   .kept = [this](const Artifact& artifact) { keep(artifact); }};
        action_ = ui::add(getRootWidget(), make<ContainerArtifactAction>(getRootWidget()->getContentSize(), owner), {}, UIOrder::Topmost);
        getArea()->setVisible(false);
    }
    action_->actionMake();
}

void ArtifactDrawPopup::completeMake(const Artifact& artifact)
{
    if (action_) action_->completeMake(artifact);
}

void ArtifactDrawPopup::keep(const Artifact& artifact)
{
    report(UpType::Select, artifact.Id);
    PopupCreator::createPopup("PopupItemUpgrade", &artifact);
    if (auto* top = BMPartyTop::find()) top->actionBattlePower();
    closeNow();
}

void ArtifactDrawPopup::closeBack(bool back)
{
    if (!action_) return ArtifactOfferPopup::closeBack(back);
    if (back && !isClosing()) action_->skipArtifactAction();
}

// ---- Make, change, grade up

void PopupArtifactMake::setData(const Payload& data)
{
    const int listNo = int(data.number());
    const int next = artifacts().getUserOwned() + 1;
    showPlainPrice(button_, artifacts().getCreateData(), text("ui_0015_11"));
    if (listNo != next) PriceButton::setObstacle(button_, text(next > DB::ArtifactDB::kSlots ? "ui_0015_10" : "ui_0015_21"));

    bodyWidget_->setButton("res/dev/ui/common/base/img/img_slot_inventory_04.png");
    bodyWidget_->setIcon("res/dev/ui/menu/party/img/icon_party_vacancy.png");
    showBody(text("ui_0015_05"), nameOfSlot(listNo), text(listNo == next ? "data_0053_05" : "data_0053_06", nameOfSlot(next)),
             text("ui_0015_18"));
}

void PopupArtifactMake::accept()
{
    actionMake();
    report(UpType::Make);
}

void PopupArtifactChange::setData(const Payload& data)
{
    const Artifact* artifact = artifacts().find(artifactId_ = int(data.number()));
    if (!artifact) return closeNow();
    showPlainPrice(button_, artifact->ArtifactChangeData);
    showArtifact(*artifact, text("ui_0015_13"), text("data_0053_01", dbText(artifact->BasicData->Name)), text("ui_0015_18"));
}

void PopupArtifactUpgrade::setData(const Payload& data)
{
    const Artifact* artifact = artifacts().find(artifactId_ = int(data.number()));
    if (!artifact || artifact->UpgradeDataList.empty()) return closeNow();
    showPlainPrice(button_, artifact->UpgradeDataList.front());

    RewardItemSlot* tile = rewardSlots_.front();
    tile->setData(DB::ArtifactDB::kItemCategory, artifact->Id, text("ui_0015_23"));
    tile->setTouchEnabled(false);

    const bool gainsStat = artifact->Grade == 1 || artifact->Grade == 3;
    const std::string description = text("data_0053_07") + (gainsStat ? text("data_0053_07_01") : "");
    showArtifact(*artifact, text("ui_0015_24"), format(description, dbText(artifact->BasicData->Name)), text("ui_0015_14"));
    ui::add(bodyWidget_, GradeStars::create(), ui::at(UIPoint::OnBottom, {0, 8}), UIOrder::Topmost)->setGrade(artifact->Grade);
}
