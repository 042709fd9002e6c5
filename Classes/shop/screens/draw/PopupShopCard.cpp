/*
 * Runs the summon shop for one box. createUI builds the frame, and setData fills it once the box
 * is known; a pick-up box first asks for its featured hero and draws the rest when that is
 * settled. Everything that changes later goes through reloadUI, which updates the bonus bar and
 * the draw buttons. A purchase locks the shop from the tap until the card popup has left the
 * scene, and endDraw is the one place that unlocks it.
 */
#include "app/TimeManager.h"
#include "data/DataHelper.h"
#include "engine/action/Actions.h"
#include "hero/model/Heroes.h"
#include "items/data/Items.h"
#include "shop/data/ShopAssistant.h"
#include "shop/data/ShopDB.h"
#include "shop/screens/draw/ShopBoxButton.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/PopupInterface.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/CardSlot.h"
#include "ui/widgets/PLoadingBar.h"
#include "ui/widgets/UIAnimPanel.h"

using namespace engine;
using namespace DB::Struct::Shop;

namespace {

constexpr int kFirstBox = 31420001;  // has its own title
constexpr int kPickUpLayout = 2;
constexpr int kBonusCycle = 100;  // there is a bonus at every hundredth draw; MaxBonusCount is the end of the bar
constexpr float kInfoRowY = 960;
constexpr float kBonusBarY = 392;
constexpr float kPlateY = 458;

/// The summon shop: one box with its ways to draw, its bonus bar and, for a pick-up, the featured hero. Its data is the BoxData.
class PopupShopCard : public PopupInterface {
public:
    PopupShopCard() : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_basic.plist"}, .dimming = 1, .backgroundCloses = false}) {}

private:
    // The box isn't known yet, so only parts common to all boxes are built here. The handler of
    // the rates button reads box_ at the tap, not now.
    void createUI() override
    {
        Node* area = getArea();
        background_ = addBackdrop();
        auto* plate = ui::addPicture(area, "res/dev/ui/common/base/img/img_bg_ressult_05.png",
                                     {.size = {640, 130}, .border = 0, .at = ui::at(UIPoint::TopCenter, {0, -110})});
        title_ = ui::addText(plate, "", {.size = 50, .area = {450, 90}, .align = AlignX::Center, .alignY = AlignY::Center});

        auto* rates = ui::addButton(
            area,
            {.look = ButtonLook::Blank, .size = {100, 90}, .at = ui::at(UIPoint::OnBottomRight, {-100, kInfoRowY}), .name = "btn_rates"},
            [this] { PopupCreator::createPopup("PopupShopCardDrawRate", box_); });
        ui::addPicture(rates, "res/dev/ui/common/icon/img/icon_detail_01.png", {.at = UIPoint::TopCenter});
        ui::addText(rates, text("ui_draw_rates"), {.at = ui::at(UIPoint::BottomCenter, {0, 8})});
        createCloseButton()->setName("btn_close");
    }

    void setData(const Payload& data) override
    {
        box_ = data.as<BoxData>();
        if (!box_) return;
        background_->loadAnimation(box_->Motion, "BGAnim");
        background_->playAnimation("", true);
        // The bonus bar and the buttons are brought up to date when the day changes while the shop
        // is open.
        ui::onNewDay(this, [this] { reloadUI(); });
        if (box_->UIDispType != kPickUpLayout) {
            title_->setString(box_->Id == kFirstBox ? text("ui_0064_23") : text("ui_0064_24"));
            // Boxes without a featured hero need no request and can be shown at once.
            return reloadUI();
        }
        title_->setString(text("ui_0064_20"));
        // A layer of its own, so that reloadPickupUI can clear the featured hero without touching
        // the other parts.
        featured_ = ui::addBox(getArea(), getArea()->getContentSize());
        const auto show = [this](PickUp::Data* pickUp) {
            reloadPickupUI(pickUp);
            reloadUI();
        };
        // The fallback for the request below: it shows the pick-up already stored locally, so the
        // draw buttons appear in that case too. It may run late, hence the check that the popup is
        // still alive.
        const auto showLastKnown = ifAlive(this, [this, show] { show(ShopAssistant::getPickUpDataBoxId(box_->Id)); });
        DB::table<DB::ShopDB>().callbackReloadPickUp(box_->Id, ui::waitFor(this, show, showLastKnown));
        ui::onNewDay(featured_, [this] { reloadPickupUI(ShopAssistant::getPickUpDataBoxId(box_->Id)); });
    }

    // Creates the buttons on the first call and only refreshes them afterwards, so it can be
    // called as often as needed.
    void reloadUI()
    {
        setShopBonusBar();
        if (buttons_.empty()) createShopBoxButton();
        for (auto* button : buttons_) button->setData();
    }

    // --- The featured hero

    void reloadPickupUI(const PickUp::Data* pickUp)
    {
        // Clears the plate, the figure, the next hero and the timer together, so a reload doesn't
        // stack them. Without a pick-up or with an unknown hero, the layer stays empty.
        featured_->removeAll();
        const auto* hero = pickUp ? heroes::find(pickUp->HeroId) : nullptr;
        if (!hero) return;
        const Size size{getArea()->getContentSize().width * 0.92f, 84};
        auto* plate = ui::addPicture(featured_, "res/dev/ui/common/base/img/img_bg_box_02.png",
                                     {.size = size, .border = 20, .at = ui::at(UIPoint::BottomCenter, {0, kPlateY}), .name = "bgBox"});
        ui::addText(plate, text("ui_0064_19"), {.size = 26, .area = size * 0.9f, .align = AlignX::Center, .alignY = AlignY::Center});
        ui::addText(plate, dbText(hero->BasicData->HeroName),
                    {.size = 34, .at = ui::at({size.width / 2, size.height + 24}), .name = "lbHeroName"});

        auto* figure = ui::add(plate, UIAnimPanel::create(), ui::at({size.width / 2, size.height + 56}));
        figure->setScale(1.5f);
        figure->loadAnimation(hero->BasicData->Motion);
        figure->setSkinAnimation("skin_a");
        figure->playAnimation("home", true);
        // The tap handler copies the id, so it doesn't rely on the pick-up record still being
        // there.
        ui::onTap(ui::addBox(figure, {170, 220}, {.at = UIPoint::BottomCenter, .name = "nodeCurHero"}),
                  [id = pickUp->HeroId] { PopupCreator::createItemBasicInfoPopup(ItemCategory::Hero, id); });
        setTimer(ResetType(pickUp->ResetType));

        // The next hero is optional; without one, the plate and the timer still stand.
        const auto* next = heroes::find(pickUp->NextHeroId);
        if (!next) return;
        auto* card = ui::add(plate, CardSlot::create(), ui::at({size.width, size.height + 10}, {1, 0}));
        card->setName("iconNextHero");
        card->setScale(0.6f);
        card->setData(next->BasicData, true);
        ui::addText(card, text("ui_0064_21"), {.size = 34, .at = ui::at(UIPoint::OnTop, {0, 26})});
    }

    void setTimer(ResetType period)
    {
        ui::addPicture(featured_, "res/dev/ui/common/icon/img/icon_time.png", {.scale = 0.6f, .at = ui::at({72, kInfoRowY + 20})});
        auto* label = ui::addText(featured_, "", {.size = 24, .at = ui::at({94, kInfoRowY + 20}, {0, 0.5f})});
        // The repetition belongs to the label that it captures, so it ends when a reload removes
        // that label.
        ui::repeatEvery(label, 1,
                        [label, period] { label->setString(text("data_0067_01", TimeManager::getInstance()->getAfterString(period))); });
    }

    // --- Drawing

    void setShopBonusBar()
    {
        // Boxes of this type have no bonus bar, so bonusBar_ stays null for them.
        if (box_->BoxType == Shop::BoxType::HighGrade) return;
        // The bar and its caption are created once; later calls change only the numbers.
        if (!bonusBar_) {
            bonusBar_ = ui::add(getArea(), PLoadingBar::create(), ui::at(UIPoint::OnBottom, {0, kBonusBarY}), UIOrder::Topmost);
            bonusBar_->setLoadingBar("res/dev/ui/menu/basic/img/img_menu_bar_03_bg.png", "res/dev/ui/menu/basic/img/img_menu_bar_03.png");
            bonusBar_->setTextFontSize(22);
            ui::addText(getArea(), text("ui_0064_22"), {.at = ui::at(UIPoint::OnBottom, {0, kBonusBarY + 34})});
        }
        // The count starts over at each full cycle: 237 draws give 37, and 200 give 0. With a
        // MaxBonusCount of 50, 37 fills 74 percent. A maximum of 0 shows an empty bar instead of
        // dividing by it.
        const int draws = box_->BuyCount % kBonusCycle;
        bonusBar_->setLoadingBarText(format("%d/%d", draws, box_->MaxBonusCount));
        bonusBar_->setPercent(box_->MaxBonusCount > 0 ? 100.f * float(draws) / float(box_->MaxBonusCount) : 0);
    }

    void createShopBoxButton()
    {
        for (const ShopBoxData* option : ShopAssistant::getListDraw(box_->Id)) {
            auto* button = buttons_.emplace_back(ShopBoxButton::create(*option));
            // The last digit of Sorting makes the name: 12 gives "btn_draw_2".
            ui::add(getArea(), button, ui::at(button->getShopPosition()))->setName(format("btn_draw_%d", option->Sorting % 10));
            ui::onTap(button, [this, button] { draw(button); }, {.sound = ui::Sound::Buy});
            // Only the failed result ends the draw here; any other goes on to the cards. The
            // handler keeps the option's pointer, so the option must outlive the button.
            button->buyResultCallback = [this, option](int result) { result == Shop::Result::Failed ? endDraw() : present(*option); };
        }
    }

    void draw(ShopBoxButton* button)
    {
        // Sets the lock and tests its old value in one step, so a second tap before endDraw does
        // nothing. Every way out of a purchase has to reach endDraw, or no further draw can start.
        if (std::exchange(isBuying_, true)) return;
        for (auto* each : buttons_) each->setVisible(false);
        button->buy();
    }

    // Shows the drawn cards and keeps the shop locked until they are gone. If their popup doesn't
    // get onto the scene, there is no exit to wait for, so the draw ends at once.
    void present(const ShopBoxData& option)
    {
        auto* cards = PopupCreator::createPopup("PopupShopCardDraw", &option, UIOrder::Reward);
        if (!cards || !cards->isOnScene()) return endDraw();
        cards->onExitEvent(ifAlive(this, [this] { runAction(call([this] { endDraw(); })); }));  // not while the scene is being destroyed
    }

    void endDraw()
    {
        isBuying_ = false;
        reloadUI();
    }

    // Not a copy: BuyCount is read through it at each refresh, which is how the bar follows new
    // draws.
    BoxData* box_ = nullptr;
    // True from the tap on a draw button until endDraw.
    bool isBuying_ = false;
    std::vector<ShopBoxButton*> buttons_;
    UIAnimPanel* background_ = nullptr;
    Node* featured_ = nullptr;  // only for a pick-up
    Text* title_ = nullptr;
    PLoadingBar* bonusBar_ = nullptr;
};

const PopupClass<PopupShopCard> popupClass("PopupShopCard");

}  // namespace
