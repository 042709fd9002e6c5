#include "menu/UIBottomMenuComponent.h"

#include "app/GameEvents.h"
#include "app/Texts.h"
#include "battle/characters/AtlasComponent.h"
#include "battle/stage/StageController.h"
#include "engine/action/Actions.h"
#include "events/missions/UIMissionComponent.h"
#include "events/missions/UINextContentNoticeComponent.h"
#include "events/rewards/UITimeRewardComponent.h"
#include "foundation/FindComponent.h"
#include "menu/BottomMenuController.h"
#include "menu/UIMenuStateController.h"
#include "menu/UIResourceComponent.h"
#include "menu/UISideMenuComponent.h"
#include "menu/bottom/UIBottomMenuList.h"
#include "menu/portraits/UIBottomHeroList.h"
#include "scenes/KorvoSceneController.h"
#include "ui/ScreenComponents.h"
#include "ui/SimpleNotification.h"
#include "ui/Sound.h"
#include "ui/UIController.h"
#include "wagon/UIWagonComponent.h"
#include "wagon/buffs/SlotSystemBuff.h"
#include "wagon/buffs/UISystemBuffComponent.h"

using namespace engine;

namespace {

const ComponentClass<UIBottomMenuComponent> componentClass("UIBottomMenuComponent");

constexpr ui::Sound kButtonBarSound{2101};
constexpr ui::Sound kHeroBarSound{2102};
constexpr Vec2 kWagonCorner{708, 138};  // bottom right
constexpr Vec2 kSmithCorner{702, 248};
constexpr float kLeftMargin = 14;
constexpr Vec2 kAbovePortraits{0, 275};

bool isStage() { return KorvoSceneController::getInstance()->getPlaySceneType() == KorvoSceneController::Stage; }

}  // namespace

UIBottomMenuComponent* UIBottomMenuComponent::find() { return findOnMenu<UIBottomMenuComponent>("UIBottomMenuComponent"); }

void UIBottomMenuComponent::onAdd()
{
    UIComponentBase::onAdd();
    getAtlas()->addAtlas("res/dev/ui/menu/sheet_menu_basic.plist");
    getAtlas()->addAtlas("res/dev/ui/common/sheet_common_button.plist");
    addEventListener();
    createUI();
    setUIState(!isStage());
    initMenu();
    complete();
}

void UIBottomMenuComponent::createUI()
{
    auto* root = UIController::getInstance();
    buttons_ = UIBottomMenuList::create();
    buttons_->setName("UIBottomMenuList");
    root->addMenuUI(buttons_, UIOrder::BottomMenuTop);
    portraits_ = UIBottomHeroList::create();
    portraits_->setName("UIBottomHeroList");
    root->addMenuUI(portraits_, UIOrder::BottomMenu);
}

void UIBottomMenuComponent::addEventListener()
{
    addListener(MenuEvent::ShowHeroBar, [this] { setUIState(true); });
    addListener(MenuEvent::ShowButtonBar, [this] { setUIState(false); });
    addListener("swipe.up", [this] { swiped(); });
    addListener("swipe.down", [this] { swiped(); });
    addListener(event::kExitBoss, [this] { setMenuBossState(false); });
    addListener(event::kEnterBoss, [this] {
        setMenuBossState(true);
        BottomMenuController::getInstance()->closeAfterSlide();  // otherwise it would hold the fight
    });
}

void UIBottomMenuComponent::swiped()
{
    const bool isMenuOpen = BottomMenuController::getInstance()->getBottomMenu() != MainMenu::None;
    if (!isStage() || isMenuOpen || StageController::getInstance()->isStageBoss()) return;
    setUIState(!heroBar_);
    ui::play(heroBar_ ? kHeroBarSound : kButtonBarSound);
    if (heroBar_) SimpleNotification::showNoti(text("ui_swipe_back"), {.position = kAbovePortraits, .sound = ui::Sound::None});
}

void UIBottomMenuComponent::setUIState(bool heroBar)
{
    heroBar_ = heroBar;
    portraits_->setVisible(heroBar);
    buttons_->setVisible(!heroBar);
    buttons_->setBottomMenu(!heroBar);
    reloadStageUIPosition();
}

void UIBottomMenuComponent::setBottomMenu(int menu, const Payload& data)
{
    if (UIMenuStateController::getInstance()->isMenuState(menu)) openMenu(menu, data);
}

void UIBottomMenuComponent::setTestBottomMenu(int menu, const Payload& data) { openMenu(menu, data); }

void UIBottomMenuComponent::openMenu(int menu, const Payload& data)
{
    if (menu == MainMenu::None) menu = BottomMenuController::getInstance()->getBottomMenu();
    if (menu == MainMenu::None) return;
    setUIState(false);
    buttons_->changeMenu(menu, data);
}

/// After a fight, opens the menu from which it was entered. A hero's screen doesn't remember its hero, so the list opens instead.
void UIBottomMenuComponent::initMenu()
{
    auto* menus = BottomMenuController::getInstance();
    const int menu = menus->getBottomMenu() == MainMenu::Hero ? int(MainMenu::HeroList) : menus->getBottomMenu();
    if (menu == MainMenu::None) return;
    if (!UIMenuStateController::getInstance()->isMenuState(menu)) return menus->setBottomMenu(MainMenu::None);
    setUIState(false);
    buttons_->initMenu(menu);
}

void UIBottomMenuComponent::setMenuBossState(bool inBoss)
{
    buttons_->enterBoss(inBoss);
    portraits_->enterBoss(inBoss);
    // The resource bar also leads to the shop.
    if (auto* bar = findOnMenu<UIResourceComponent>("UIResourceComponent")) bar->setTouchEnabled(!inBoss);
}

void UIBottomMenuComponent::showBottomMenuList()
{
    buttons_->stopActions();
    buttons_->setPosition(Vec2{});
    buttons_->setVisible(!heroBar_);
}

void UIBottomMenuComponent::hideBottomMenuList()
{
    showBottomMenuList();
    buttons_->runAction(sequence({ease(backIn(), moveTo(0.25f, {0, -200})), hide(), placeAt({})}));
}

void UIBottomMenuComponent::setTestBottomMenuVisible(bool visible) { buttons_->setVisible(visible); }

void UIBottomMenuComponent::reloadStageUIPosition()
{
    if (auto* timeReward = findOnMenu<UITimeRewardComponent>("UITimeRewardComponent")) timeReward->setVisible(!heroBar_);
    if (auto* mission = findOnMenu<UIMissionComponent>("UIMissionComponent")) mission->setVisible(!heroBar_);
    if (auto* wagon = findOnMenu<UIWagonComponent>("UIWagonComponent")) {
        wagon->setVisible(!heroBar_);
        wagon->setPosition(kWagonCorner);
    }
    if (auto* sideMenu = UISideMenuComponent::find()) {
        sideMenu->setMenuVisible(!heroBar_);
        sideMenu->setMenuPosition(kSmithCorner);
    }

    const Vec2 abovePortraits{kLeftMargin, portraits_->getBottomHeight() + 10};
    if (auto* buffs = findOnMenu<UISystemBuffComponent>("UISystemBuffComponent")) {
        buffs->setVisible(heroBar_);
        buffs->setPosition(abovePortraits);
    }
    if (auto* nextContent = findOnMenu<UINextContentNoticeComponent>("UINextContentNoticeComponent")) {
        if (UIController::getInstance()->getMenuMode() != UIController::StageBossMode) nextContent->setVisible(heroBar_);
        nextContent->setPosition(abovePortraits + Vec2{0, SlotSystemBuff::kSize.height + 5});
    }
}

void UIBottomMenuComponent::setEnableBuff(bool on) { portraits_->setEnableBuff(on); }
void UIBottomMenuComponent::changeBuffState(short state) { portraits_->changeBuffState(state); }
void UIBottomMenuComponent::setEnabledBottomHeroAnim(bool on) { portraits_->setEnabledBottomHeroAnim(on); }
void UIBottomMenuComponent::setHeroLevelupUI(int heroId) { portraits_->levelupHeroSlot(heroId); }
void UIBottomMenuComponent::updateBottomHeroes() { portraits_->setData(); }
void UIBottomMenuComponent::updateBottomHero(int heroId) { portraits_->setData(heroId); }
