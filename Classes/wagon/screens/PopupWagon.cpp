/*
 * Builds the wagon popup and keeps it in step with WagonController. createUI makes the nodes with
 * empty texts, and setData then picks the wagon and the view and fills them through reloadUI, so
 * the nodes must exist first. While the popup is open the controller reports new gold to
 * wagonUpdate. Taps go to the four action methods, which hand the controller a callback from
 * whileBusy. busy_ holds off further taps and gold updates until that callback has redrawn the
 * popup.
 */
#include "wagon/screens/PopupWagon.h"

#include "engine/action/Actions.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/PriceButton.h"
#include "purchase/ads/AdPButton.h"
#include "stats/CollectStatManager.h"
#include "tutorial/ContainerTip.h"
#include "ui/CustomActionManager.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/PLoadingBar.h"
#include "wagon/WoodController.h"
#include "wagon/screens/WagonGoldCollectedBar.h"
#include "wagon/screens/WagonPicture.h"

using namespace engine;

namespace {

// Built at program start, this ties the class to the name by which a popup is requested.
const PopupClass<PopupWagon> popupClass("PopupWagon");

constexpr ui::Sound kBuildUpSound{1101};
constexpr float kClosesAfter = 600;
constexpr int kShownSeconds = 5;  // the production is shown for this span

constexpr std::string_view kGoldIcon = "res/dev/ui/common/icon/img/icon_gold.png";
constexpr std::string_view kWoodIcon = "res/dev/ui/common/icon/img/icon_lumber.png";
constexpr std::string_view kButtonLight = "res/local/spine/ui/btn_collect/";
constexpr float kGoldBarY = 470;
constexpr float kButtonsY = 254;

WagonController& wagons() { return *WagonController::getInstance(); }

/// Adds a plate above a button for what the button brings, and returns its text.
Text* createAddSlot(Node* button, std::string_view icon, std::string_view unit = {})
{
    // The plate is 92% of the button's width, so a button 300 wide gets one of 276. The icon takes
    // 42 from an inset of 10, which is why the unit starts at 56. The returned text is a child of
    // the plate: setButtonUI reaches the plate through getParent to hide it.
    const Size room = button->getContentSize();
    auto* plate = ui::addPicture(
        button, "res/dev/ui/common/base/img/img_bg_textbox_03.png",
        {.size = {room.width * 0.92f, 56}, .border = 20, .at = ui::at({room.width / 2, room.height + 4}, {0.5f, 0}), .name = "addslot"});
    ui::addPicture(plate, icon, {.fit = {42, 42}, .at = ui::at(UIPoint::Left, {10, 0})});
    if (!unit.empty()) ui::addText(plate, unit, {.size = 18, .at = ui::at(UIPoint::Left, {56, -4})});
    return ui::addText(plate, "", {.size = 28, .color = ui::kGain, .at = ui::at(UIPoint::Right, {-14, 0})});
}

}  // namespace

void PopupWagon::createUI()
{
    Node* area = getArea();
    const float middle = area->getContentSize().width / 2;
    addBox("res/dev/ui/common/base/img/img_bg_popup_box_01.png", {700, 1060}, ui::at({middle, 640}));
    grade_ = ui::addText(area, "", {.size = 44, .color = ui::kGold, .bold = true, .at = ui::at({middle, 1100}), .name = "lbl_grade"});
    buildUp_ = ui::addText(area, "", {.size = 40, .at = ui::at({middle, 1042}), .name = "lbl_build_up"});
    buildUpBar_ = ui::add(area, PLoadingBar::create(), ui::at({middle, 990}));
    buildUpBar_->setLoadingBar("res/dev/ui/common/base/img/img_bg_bar_menu_01.png", "res/dev/ui/common/base/img/img_bar_menu_01.png");
    buildUpBar_->setTextFontSize(20);
    buildUpBar_->setTitleLoadingBarText(text("ui_0122_04"));
    picture_ = addWagonPicture(area, {middle, 810});

    auto* plate = ui::addPicture(area, "res/dev/ui/common/base/img/img_bg_box_02.png",
                                 {.size = {520, 124}, .border = 20, .at = ui::at({middle, 596})});
    figures_ =
        ui::addText(plate, "", {.size = 26, .area = {490, 112}, .align = AlignX::Center, .alignY = AlignY::Center, .name = "lbl_figures"});
    goldBar_ = ui::add(area, WagonGoldCollectedBar::create(), ui::at({middle, kGoldBarY}));

    // Both views are as large as the area, so their children use the area's coordinates. reloadUI
    // shows one of them at a time; nodes added straight to the area stay in both.
    collectView_ = ui::addBox(area, area->getContentSize());
    fullView_ = ui::addBox(area, area->getContentSize());
    goldIcon_ = ui::addPicture(fullView_, kGoldIcon, {.at = ui::at({80, kGoldBarY})});
    auto* tip = ui::add(fullView_, ContainerTip::create(), ui::at({76, 1106}));
    tip->setContentID(WagonController::kContentId);
    tip->setNotice();
    ui::addButton(area, {.picture = "res/dev/ui/common/button/img/but_close.png", .at = ui::at({644, 1106}), .name = "btn_close"},
                  [this] { closePopup(); });
    createButtons();
}

void PopupWagon::createButtons()
{
    bigCollect_ = addCollectButton(collectView_, ButtonLook::Green + ButtonLook::Long, text("ui_0122_01"), ui::at({360, kButtonsY + 10}));
    smallCollect_ = addCollectButton(fullView_, ButtonLook::Green + ButtonLook::Small, text("ui_0122_01_01"), ui::at({596, kGoldBarY}));

    ad_ = ui::add(fullView_, AdPButton::create(), ui::at({200, kButtonsY}));
    ad_->setName("btn_ad");
    ad_->initButtonTexture(ButtonLook::Yellow + ButtonLook::Biggest);
    ad_->setAnimation(kButtonLight, "light");
    ui::onTap(ad_, [this] { adviewWagon(); }, {.pays = true});
    adGain_ = createAddSlot(ad_, kWoodIcon);

    // The choice between the two steps is made at each tap, because one button serves both and the
    // wagon may have become ready since it was created.
    const auto grow = [this] { wagons().isEnalbedUpgrade() ? gradeupWagon() : buildupWagon(); };
    // The button has no tap sound of its own because buildupWagon and gradeupWagon each play
    // theirs.
    build_ = ui::addButton(fullView_,
                           {.look = ButtonLook::Green + ButtonLook::Biggest,
                            .icon = kWoodIcon,
                            .tap = {.sound = ui::Sound::None},
                            .at = ui::at({520, kButtonsY}),
                            .name = "btn_build"},
                           grow);
    build_->setAnimation(kButtonLight, "light");
    buildGain_ = createAddSlot(build_, kGoldIcon, text("ui_0017_05"));
}

// Both collect buttons share a name and an action. They sit in different views, so they are not
// shown together.
CustomButton* PopupWagon::addCollectButton(Node* view, int look, const std::string& caption, const ui::Place& place)
{
    return ui::addButton(view, {.look = look, .caption = caption, .tap = {.sound = ui::Sound::Receive}, .at = place, .name = "btn_collect"},
                         [this] { collectWagon(); });
}

void PopupWagon::setData(const Payload&)
{
    static const WagonController::Wagon kNoWagon;
    // Without wagon data the popup shows an empty wagon, so the display methods need no null check
    // on wagon_. It is static because wagon_ keeps its address.
    wagon_ = wagons().getWagonData() ? wagons().getWagonData() : &kNoWagon;
    // Comes before the gold is read, so that the amount below is taken after this call.
    wagons().saveRewardGold();

    const FloatsInteger gold = wagons().getEnabledCollectGold();
    const bool isGuided = UIController::getInstance()->findPopup("PopupUserGuide");  // the guide points at the full view
    // If a minute yields 120, then 120 gold opens the collect view and 119 the full one. The zero
    // check matters when production is zero as well, as 0 >= 0 would offer an empty wagon for
    // collecting.
    isCollectView_ = !gold.isZero() && gold >= wagon_->production(60) && !isGuided;
    reloadUI();
    // Updates are accepted only after reloadUI, since wagonUpdate compares new gold with what the
    // bar already holds. onExit ends the registration.
    wagons().addDelegate(this);
    // The timer runs from the opening, and taps don't restart it.
    runAction(sequence({wait(kClosesAfter), call([this] { closePopup(); })}));
}

void PopupWagon::setAction()
{
    show(ShowPopupType::InOut, [this] { picture_->playAnimation("create", false); });
}

void PopupWagon::onExit()
{
    // The controller must not keep calling a popup that has left the scene.
    wagons().removeDelegate(this);
    PopupInterface::onExit();
}

// --- Display

void PopupWagon::reloadUI()
{
    collectView_->setVisible(isCollectView_);
    fullView_->setVisible(!isCollectView_);
    // The bar moves left in the full view to make room for the small collect button at 596.
    goldBar_->setPositionX(isCollectView_ ? 360 : 314);
    setWagonUI();
    setADButtonUI();
    setButtonUI();
}

void PopupWagon::setWagonUI()
{
    // setData has to precede updateGold, which needs the wagon and the mode. The gold is set
    // without animation, as a redraw is not a gain.
    goldBar_->setData(wagon_, isCollectView_);
    goldBar_->updateGold(wagons().getEnabledCollectGold(), false);
    grade_->setString(text("data_0091", wagon_->Grade));
    buildUp_->setString(wagon_->isTopGrade() ? "" : text("data_0001", wagon_->BuildUp));
    buildUpBar_->setVisible(!wagon_->isTopGrade());
    buildUpBar_->setPercent(wagon_->buildUpPercent());

    // The rate is in hundredths of the figure shown: 250 appears as 2.5.
    const int bonus = CollectStatManager::getInstance()->getStatRate(UserResourceManager::getItemCollectType(ItemCategory::Gold));
    figures_->setString(format("%s\n%s\n%s", text("data_0091_03", wagon_->production(kShownSeconds).toString()),
                               text("data_0091_04", wagon_->capacity().toString()), text("data_0091_06", bonus * 0.01)));
}

void PopupWagon::setButtonUI()
{
    const bool isEmpty = wagons().getEnabledCollectGold().isZero();
    // An empty text stands for no obstacle, so each redraw also withdraws an earlier one.
    for (auto* button : {bigCollect_, smallCollect_}) PriceButton::setObstacle(button, isEmpty ? text("ui_0122_02") : "");

    const bool isTop = wagon_->isTopGrade();
    const bool isReady = wagon_->isUpgradeReady();
    build_->initButtonTexture(isReady ? ButtonLook::BiggestEvolve : ButtonLook::Green + ButtonLook::Biggest);
    build_->setFontSize(26);
    build_->setVisible(Custom::UI::ICON, !isTop);
    PriceButton::setObstacle(build_, wagons().canAffordNextStep() ? "" : text(isTop ? "ui_0005_17" : "ui_0122_10"));
    buildGain_->getParent()->setVisible(!isTop);
    // A wagon ready for its next grade keeps the button moving. Otherwise the animation is
    // stopped, except while busy: whileBusy redraws before it clears busy_, and the "press"
    // animation should play on.
    if (isReady)
        build_->playAnimation("idle", true);
    else if (!busy_)
        build_->stopAnimation();
    // A top-grade wagon has no next step, so its cost and gain are not computed.
    if (isTop) return build_->setString(text("ui_0005_07"));

    const std::string cost = wagon_->nextStepCost().toString();
    build_->setString(isReady ? text("data_0091_07", cost) : text("data_0091_08", cost));
    // Shows the increase, not the new total: going from 10 to 12 per shown span gives 2.
    const FloatsInteger gain = wagon_->afterNextStep().production(kShownSeconds) - wagon_->production(kShownSeconds);
    buildGain_->setString(text("data_0006_09", gain.toString()));
}

void PopupWagon::setADButtonUI()
{
    ad_->setAdButton(AdType::Wagon);
    adGain_->setString(text("data_0006_09", WoodController::getInstance()->getWoodAdReward(false).toString()));
}

void PopupWagon::wagonUpdate(FloatsInteger gold)
{
    // An update during a request is dropped; the redraw after the answer reads the current gold
    // anyway.
    if (busy_) return;
    // Compared before updateGold overwrites the bar's amount. A drop, as after collecting, is
    // shown without animation.
    const bool hasGrown = gold > goldBar_->getGold();  // a full wagon gains nothing
    if (hasGrown) {
        goldIcon_->stopActions();
        goldIcon_->runAction(CustomActionManager::createScaleInOutAction(0.125f, 1.25f, 0.05f, 1, 1));
        picture_->playAnimation("active", false);
    }
    goldBar_->updateGold(gold, hasGrown);
    setButtonUI();
}

// --- Actions

void PopupWagon::setBusy(bool busy)
{
    busy_ = busy;
    enabledBackgroundEvent(!busy);
}

/// Blocks the popup until the answer arrives, then updates it.
template <class F>
WagonController::Done PopupWagon::whileBusy(F answered)
{
    // Runs while the caller is still building the argument, so the popup is blocked before the
    // controller gets the request.
    setBusy(true);
    // The wagon passed in serves only as a sign of success, with null meaning none; the display
    // goes on reading wagon_. The caller's part runs before reloadUI so that its changes, such as
    // a new isCollectView_, are drawn at once.
    const auto finish = [this, answered](WagonController::Wagon* wagon) {
        if (!isOnScene()) return;
        answered(wagon != nullptr);
        reloadUI();
        setBusy(false);
    };
    // The second callback covers the case without an answer: it only unblocks the popup and
    // redraws nothing. Both are bound to the popup's lifetime.
    return ui::orElse(WagonController::Done(ifAlive(this, finish)), ifAlive(this, [this] { setBusy(false); }));
}

void PopupWagon::collectWagon()
{
    if (busy_) return;
    // Removes a gain still flying from the last update, which would look wrong over an emptied
    // bar.
    goldBar_->stopAction();
    // The full view follows whether or not the answer carries a wagon.
    wagons().collectWagon(whileBusy([this](bool) { isCollectView_ = false; }));
}

void PopupWagon::buildupWagon()
{
    if (busy_) return;
    ui::play(kBuildUpSound);
    picture_->playAnimation("buildup", false);
    build_->playAnimation("press", false);
    wagons().buildupWagon(ui::waitFor(this, whileBusy([this](bool isBuilt) {
                                          if (isBuilt) buildUp_->runAction(CustomActionManager::createTextGrayTintAction(0.2f));
                                      })));
}

void PopupWagon::gradeupWagon()
{
    if (busy_) return;
    ui::play(ui::Sound::GradeUp);
    picture_->playAnimation("upgrade", false);
    build_->playAnimation("press", false);
    // The old figures are taken before the request, because afterwards the wagon may already have
    // its new grade. The lambda holds its own copy, as the answer can come after this method has
    // returned. PopupWagonUpgrade reads both keys.
    const ValueMap before{{"Quantity", wagon_->production(60).toSimpleString()}, {"QuantityMax", wagon_->capacity().toSimpleString()}};
    wagons().gradeupWagon(ui::waitFor(this, whileBusy([before](bool isRaised) {
                                          if (isRaised) PopupCreator::createPopup("PopupWagonUpgrade", &before);
                                      })));
}

void PopupWagon::adviewWagon()
{
    if (busy_) return;
    ad_->playAnimation("press", false);
    // Nothing extra to do on the answer: the redraw in whileBusy refreshes the wood figure.
    wagons().showAdReward(whileBusy([](bool) {}));
}
