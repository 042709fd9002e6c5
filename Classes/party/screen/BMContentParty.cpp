/*
 * Builds the party screen from a top panel and a body that shows one tab at a time. On entering,
 * the body sets up the tab buttons and opens the remembered tab; from then on setSubMenu replaces
 * the panel at each change. The body is the delegate of both the tab bar and the current panel,
 * and passes the panel's reload requests on to the screen. panel_ is null while a locked tab is
 * open, so code that uses it has to allow for that.
 */
#include "party/screen/BMContentParty.h"

#include "app/EventLogManager.h"
#include "app/GameController.h"
#include "artifact/screens/BMPartyArtifact.h"
#include "foundation/VMHelper.h"
#include "menu/BottomMenuController.h"
#include "menu/ContainerMenuResource.h"
#include "menu/UIMenuStateController.h"
#include "party/groups/RenewBMPartyFormationStat.h"
#include "party/passives/BMPartyPassiveStat.h"
#include "party/screen/BMPartyTop.h"
#include "tutorial/TutorialManager.h"

#include <algorithm>

using namespace engine;

namespace {

const ContentScreenClass<BMContentParty> screenClass({MainMenu::Party});

// The order is that of the buttons on screen, and the first entry is the one opened when no valid
// tab is remembered.
constexpr int kTabs[] = {SubMenu::PartyBuff, SubMenu::PartyArtifact, SubMenu::PartyFormation};
constexpr Size kBackground{720, 576};
constexpr float kPanelTop = 590;
constexpr Vec2 kLockNotice{360, -330};
constexpr float kTabsMiddle = 598;
constexpr Vec2 kResourceBar{590, 1002};  // in the panel's area: above the top panel

bool isTab(int subMenu) { return std::ranges::count(kTabs, subMenu) > 0; }

// Any value other than the two tested gives the passives, so callers should pass only members of
// kTabs.
MenuContentInterface* createPanel(int tab)
{
    if (tab == SubMenu::PartyArtifact) return make<BMPartyArtifact>();
    if (tab == SubMenu::PartyFormation) return make<RenewBMPartyFormationStat>();
    return make<BMPartyPassiveStat>();
}

}  // namespace

// ---- The screen

void BMContentParty::loadAtlas()
{
    addAtlas("res/dev/ui/menu/sheet_menu_party.plist");
    addAtlas("res/dev/ui/menu/sheet_menu_hero.plist");
    addAtlas("res/dev/ui/menu/sheet_menu_passive.plist");
}

void BMContentParty::createContentUI()
{
    body_ = make<BMPartyBody>(this);
    ui::add(getMainContent(), body_, UIPoint::BottomLeft);
    ui::add(getMainContent(), make<BMPartyTop>(this), UIPoint::TopLeft);
    // The script gets the same node after both native parts have been added to it.
    GameController::callLuaGlobalFunc("BMContentParty_createParty", getMainContent(), "");
    loadComplete();
}

// ---- The body

bool BMPartyBody::init(BMContentDelegate* screen)
{
    screen_ = screen;
    return true;
}

void BMPartyBody::onEnter()
{
    tabs_ = SubContents::create();
    tabs_->setSubContentDelegate(this);
    addChild(tabs_, 0, "subContents");

    loadLayout("res/dev/csb/menu/content_menu_body.csb", this);
    ui::addPicture(part("container"), "res/dev/ui/menu/basic/img/img_bg_menu_big_09.png",
                   {.size = kBackground, .border = 40, .at = UIPoint::BottomCenter});
    part("content")->setPositionY(kPanelTop);
    for (int i = 0; i < std::ssize(kTabs); ++i) {
        // The layout numbers its holders from 1, so index 0 belongs to node_btn_1.
        Node* holder = part(format("node_btn_%d", i + 1));
        holder->setPositionY(kTabsMiddle);
        tabs_->setButton(i, kTabs[i], holder);
    }

    const int remembered = BottomMenuController::getInstance()->getSubMenuContent(MainMenu::Party);
    // The remembered value need not be one of this screen's tabs; in that case the first tab
    // opens.
    tabs_->initSubMenu(isTab(remembered) ? remembered : kTabs[0]);
}

void BMPartyBody::setData(const Payload& data)
{
    const auto* map = data.as<const ValueMap>();
    // Without a map the tab falls back to the current one, and the next line then does nothing. An
    // id outside kTabs is ignored as well, and choosing the open tab again does not rebuild its
    // panel.
    const int tab = map ? VMHelper::getInt(*map, "ContentId") : tab_;
    if (tabs_ && tab != tab_ && isTab(tab)) tabs_->initSubMenu(tab);
}

void BMPartyBody::reloadUI(const Payload& data)
{
    if (screen_) screen_->reloadUI(data);
}

void BMPartyBody::setSubMenu(int subMenu)
{
    tab_ = subMenu;
    Node* content = part("content");
    content->removeAll();
    // removeAll has just taken the old panel away. The pointer must be cleared before the locked
    // case returns, because reloadContentUI may be called while no panel exists.
    panel_ = nullptr;

    // The party screen is unlocked long before its first tab.
    if (const auto* locks = UIMenuStateController::getInstance(); !locks->isMenuState(subMenu)) {
        ui::addPicture(content, "res/dev/ui/common/icon/img/icon_locked_01.png", {.at = ui::at(kLockNotice + Vec2{0, 60})});
        ui::addText(content, locks->getMenuDisabledMessage(subMenu),
                    {.size = 26, .area = {600, 0}, .align = AlignX::Center, .at = ui::at(kLockNotice), .name = "lbl_tab_locked"});
        // A locked tab stops here with panel_ still null, and so gets no tip, resource bar or
        // tutorial.
        return;
    }

    panel_ = createPanel(subMenu);
    // Set before the panel is added, so the delegate is already there when the panel's onEnter
    // runs.
    panel_->setSubContentDelegate(this);
    content->addChild(panel_);
    if (screen_) screen_->showTip(subMenu);

    // The panels load their layout in onEnter, so "area" can be looked up only after addChild. A
    // panel without one simply gets no resource bar.
    if (Node* area = panel_->getChild("area"))
        ui::add(area, ContainerMenuResource::create(), ui::at(kResourceBar), UIOrder::Topmost - 1)->setMenuResource(subMenu);
    showTutorial();
}

void BMPartyBody::showTutorial()
{
    auto* tutorials = TutorialManager::getInstance();
    if (!tutorials->isTutorial(tab_)) return;
    if (tab_ == SubMenu::PartyArtifact) EventLogManager::getInstance()->send("tuto_10_tab6");
    // The callback can come much later. ifAlive covers a body that is gone, and panel_ is examined
    // afresh because the player may have changed tabs: only an artifact panel still on the scene
    // goes on to its purchase step.
    tutorials->showTutorial(tab_, ifAlive(this, [this](int) {
                                if (auto* artifacts = isOnScene() ? dynamic_cast<BMPartyArtifact*>(panel_) : nullptr)
                                    artifacts->initArtifactListBuy();
                            }));
}

void BMPartyBody::reloadContentUI()
{
    // The cast gives null both for the other two panels and for a locked tab, so the call then has
    // no effect.
    if (auto* artifacts = dynamic_cast<BMPartyArtifact*>(panel_)) artifacts->reloadContentUI();
}
