/*
 * Builds the two columns of side buttons, the smithy's button and the auto switch, and slides the
 * columns and the switch away while a boss is fought. Events drive it after onAdd(): entering or
 * leaving a boss slides, an unlock refills the columns, and a removal takes out one button.
 * slide() records the fight in inBoss_, which setAutoMode() reads to keep the switch hidden until
 * the fight is over.
 */
#include "menu/UISideMenuComponent.h"

#include "app/GameEvents.h"
#include "battle/characters/AtlasComponent.h"
#include "battle/stage/StageController.h"
#include "debug/Staff.h"
#include "engine/action/Actions.h"
#include "events/missions/QuestController.h"
#include "foundation/FindComponent.h"
#include "menu/SideMenuOffer.h"
#include "menu/UIMenuStateController.h"
#include "menu/UISideMenuFactory.h"
#include "menu/side/ContainerSideMenu.h"
#include "ui/Screen.h"
#include "ui/ScreenComponents.h"
#include "ui/UIController.h"

#include <algorithm>

using namespace engine;

namespace {

const ComponentClass<UISideMenuComponent> componentClass("UISideMenuComponent");

constexpr Vec2 kLeftColumn{6, 1228};  // the outer top corners
constexpr Vec2 kRightColumn{714, 1228};
constexpr float kColumnsAway = 200;
constexpr float kStageAutoAway = 270;
constexpr float kSlideSeconds = 0.25f;

// Appends the offers that are available now, in the order listed.
void addOffers(std::vector<SideMenu>& column, std::initializer_list<SideMenu> offers)
{
    std::ranges::copy_if(offers, std::back_inserter(column), SideMenuOffer::isOffered);
}

// The offset is relative to home: the left column at x 6 leaves for -194, the right one at 714 for
// 914. Both directions start from a fixed end, wherever an earlier slide had got to. That slide is
// stopped first, or its final hide() could still hide a node that is coming back.
void slideBetween(Node* node, Vec2 home, Vec2 away, bool in)
{
    node->stopActions();
    node->setPosition(in ? home + away : home);
    node->runAction(in ? moveTo(kSlideSeconds, home) : sequence({moveTo(kSlideSeconds, home + away), hide()}));
}

}  // namespace

UISideMenuComponent* UISideMenuComponent::find() { return findOnMenu<UISideMenuComponent>("UISideMenuComponent"); }

void UISideMenuComponent::onAdd()
{
    UIComponentBase::onAdd();
    getAtlas()->addAtlas("res/dev/ui/common/sheet_common_icon.plist");
    getAtlas()->addAtlas("res/dev/ui/menu/sheet_menu_basic.plist");
    // The listeners below use the columns and the switch without a null check, so these are made
    // first.
    createUI();

    addListener(event::kEnterBoss, [this] { slide(false); });
    addListener(event::kExitBoss, [this] { slide(true); });
    addListener(event::kAutoBossChanged, [this] { setAutoMode(); });
    // An unlock can make further offers available, so both columns are filled again, whichever
    // content it was.
    addListener(MenuEvent::Unlocked, [this] { fillColumns(); });
    addListener(MenuEvent::RemoveSideMenu, [this](const Payload& id) {
        // The event carries only the button's id and not its side, so both columns are asked.
        for (auto* each : {left_, right_}) each->removeMenu(SideMenu(id.number()));
    });
    complete();
}

void UISideMenuComponent::createUI()
{
    left_ = createColumn(SideType::Left, "UISideMenuLeft");
    right_ = createColumn(SideType::Right, "UISideMenuRight");
    ui::place(left_, ui::at(kLeftColumn, {0, 1}));
    ui::place(right_, ui::at(kRightColumn, {1, 1}));
    fillColumns();
    QuestController::getInstance()->checkAllDailyQuest();

    auto* smith = UISideMenuFactory::create(SideMenu::BlackSmith);
    smith->setName("UIBlackSmith");
    // Anchored at its bottom right corner, the point that setMenuPosition() takes.
    smith->setAnchorPoint({1, 0});
    UIController::getInstance()->addMenuUI(smith, UIOrder::Stage);
    blackSmith_ = smith;
    createStageAutoMode();
}

ContainerSideMenu* UISideMenuComponent::createColumn(SideType side, std::string_view name)
{
    auto* buttons = ContainerSideMenu::create(side);
    buttons->setName(name);
    UIController::getInstance()->addMenuUI(buttons, UIOrder::Stage);
    return buttons;
}

void UISideMenuComponent::fillColumns()
{
    using enum SideMenu;
    // Settings and mail lead this column whatever is on offer; the optional buttons follow them.
    std::vector left{Setting, Mail};
    addOffers(left, {PartnerEvents, HundredDraw, EventGift, ShopContract, Fund});
    if (isStaff()) left.push_back(StaffConsole);
    left_->setSideMenu(left);

    std::vector right{Quest, Ranking, DailyGift, OwnedEffect};
    addOffers(right, {FirstCharge, ValuePack, ChainPack});
    // Added after the offers, so that the inventory stays at the end however many of them there
    // are.
    right.push_back(UserInventory);
    right_->setSideMenu(right);
}

// To the left of the row of waves, which is longer and lower in zones that don't have the usual five.
void UISideMenuComponent::createStageAutoMode()
{
    const auto* zone = StageController::getInstance()->getPlayStageData();
    // Without stage data the usual place is taken. A zone with 8 waves puts the switch at x 196
    // instead of 212.
    stageAutoPlace_ = zone && zone->StageCount != StageController::kUsualWaves ? Vec2{196, 1178} : Vec2{212, 1178};
    // The cast needs a class derived from UISideMenuStageAuto to be registered for this id; the
    // factory's plain button would give null.
    stageAuto_ = dynamic_cast<UISideMenuStageAuto*>(UISideMenuFactory::create(SideMenu::StageAuto));
    stageAuto_->setName("UIAutoMode");
    UIController::getInstance()->addMenuUI(stageAuto_, UIOrder::Stage);
    // The place is the middle of the switch's right edge, so a wider button grows to the left,
    // away from the waves.
    ui::place(stageAuto_, ui::at(stageAutoPlace_, {1, 0.5f}));
}

void UISideMenuComponent::slide(bool in)
{
    // Set before anything else, because setAutoMode() at the end depends on it.
    inBoss_ = !in;
    slideBetween(left_, kLeftColumn, {-kColumnsAway, 0}, in);
    slideBetween(right_, kRightColumn, {kColumnsAway, 0}, in);
    slideBetween(stageAuto_, stageAutoPlace_, {0, kStageAutoAway}, in);
    if (!in) return;
    // Sliding out ended with hide(), so the columns have to be made visible again, but only if the
    // stage itself is showing.
    for (auto* each : {left_, right_}) each->setVisible(UIController::getInstance()->getStageVisibleState());
    setAutoMode();
}

void UISideMenuComponent::setAutoMode()
{
    stageAuto_->playStageAutoAnim();
    // Comes after the animation call, so that the switch ends up hidden during a fight whatever
    // that call did to it.
    if (inBoss_ || !UIController::getInstance()->getStageVisibleState()) stageAuto_->setVisible(false);
    // A slide still under way is left to finish, as setting the position would make it jump.
    if (!inBoss_ && !stageAuto_->hasActions()) stageAuto_->setPosition(stageAutoPlace_);  // in case its slide was stopped
}

void UISideMenuComponent::setMenuVisible(bool visible)
{
    // Asking for a locked smithy hides it, so callers needn't check the lock themselves.
    if (blackSmith_) blackSmith_->setVisible(visible && UIMenuStateController::getInstance()->isMenuState(int(SideMenu::BlackSmith)));
}

void UISideMenuComponent::setMenuPosition(Vec2 bottomRight)
{
    if (blackSmith_) blackSmith_->setPosition(bottomRight);
}

void UISideMenuComponent::setMenuNotice(SideType side) { column(side)->setSideMenuNotice(); }

void UISideMenuComponent::setMenuOpen(SideType side, bool open) { column(side)->setSideMenuOpen(open); }
