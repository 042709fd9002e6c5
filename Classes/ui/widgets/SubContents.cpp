/*
 * Runs the tabs of a menu body. setButton() binds a tab to a sub menu, a tap passes the lock test
 * in choose(), and initSubMenu() informs the delegate before setUI() marks the tabs.
 */
#include "ui/widgets/SubContents.h"

#include "menu/BottomMenuController.h"
#include "menu/UIMenuStateController.h"
#include "menu/UISubMenuBase.h"
#include "ui/Request.h"
#include "ui/Screen.h"
#include "ui/SimpleNotification.h"
#include "ui/Sound.h"
#include "ui/UIPoint.h"

using namespace engine;

bool SubContents::init()
{
    for (const int tag : {1, 2, 3}) {
        tabs_.emplace_back(UISubMenuBase::create());
        tabs_.back()->setTag(tag);
    }
    return true;
}

// A negative index turns into a huge unsigned number, so one comparison rejects both ends.
UISubMenuBase* SubContents::getButton(int index) const { return std::size_t(index) < tabs_.size() ? tabs_[index].get() : nullptr; }

void SubContents::setButton(int index, int subMenu, Node* holder)
{
    auto* tab = getButton(index);
    if (!tab || !holder) return;
    tab->setData(subMenu);
    // A node has one parent at a time, so the tab leaves its old holder first; tabs_ keeps it
    // alive meanwhile.
    tab->detach();
    holder->addChild(tab);
    UIPoint::setPosition(holder, tab, {0.5f, 0.5f});
    tab->addTouchEvent(ifAlive(this, [this, tab, subMenu](Widget*, Widget::Phase phase) {
        if (phase == Widget::Phase::Ended) choose(tab, subMenu);
    }));
}

void SubContents::choose(UISubMenuBase* tab, int subMenu)
{
    ui::play(ui::Sound::Tab);
    auto* states = UIMenuStateController::getInstance();
    // A locked sub menu only shows its message; the delegate, the content ID and the marked tab
    // stay unchanged.
    if (!states->isMenuState(subMenu)) return SimpleNotification::showNoti(states->getMenuDisabledMessage(subMenu));
    tab->confirmNoticeUI();
    initSubMenu(subMenu);
}

void SubContents::initSubMenu(int subMenu)
{
    // Without a delegate the content ID stays as it is, but the tabs are still marked below.
    if (delegate_) {
        BottomMenuController::getInstance()->setContentID(subMenu);
        delegate_->setSubMenu(subMenu);
    }
    ui::showWaiting();  // with nothing to wait for: the pair of events tells listeners that the tab has changed
    setUI(subMenu);
    ui::hideWaiting();
}

void SubContents::setUI(int selected)
{
    std::vector<Text*> waiting;
    for (const auto& tab : tabs_) {
        tab->setMenuUI(selected);
        // The selected tab is left out, so its caption doesn't affect the size the others share.
        if (tab->getSubMenu() != selected) waiting.push_back(tab->getLabel());
    }
    ui::shareSmallestFont(waiting);
}

// The menu opens on its default tab the next time.
void SubContents::onExit()
{
    auto* menus = BottomMenuController::getInstance();
    const int menu = menus->getBottomMenu();
    menus->setSubMenuContent(menu == MainMenu::Hero ? int(MainMenu::HeroList) : menu, BottomMenuController::kNone);
}
