#include "menu/MenuMemory.h"

int MenuMemory::getInitSubMenuContent(int menu)
{
    if (MainMenu::buttonOf(menu) == MainMenu::HeroList) return SubMenu::HeroLevel;
    if (menu == MainMenu::Party) return SubMenu::PartyBuff;
    return menu == int(SideMenu::Quest) ? SubMenu::DailyQuest : SubMenu::None;
}

int MenuMemory::getSubMenuContent(int menu)
{
    const auto last = lastTabs_.find(menu);
    return last != lastTabs_.end() && last->second != SubMenu::None ? last->second : getInitSubMenuContent(menu);
}

void MenuMemory::setSubMenuContent(int menu, int content)
{
    if (menu != MainMenu::None) lastTabs_[menu] = content;
}

int MenuMemory::takePendingTarget(int button)
{
    const auto target = pendingTargets_.extract(button);
    return target ? target.mapped() : button;
}

void MenuMemory::forget()
{
    bottomMenu_ = MainMenu::None;
    lastTabs_.clear();
    pendingTargets_.clear();
}
