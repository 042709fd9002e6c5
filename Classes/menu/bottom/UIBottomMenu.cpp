#include "menu/bottom/UIBottomMenu.h"

#include "app/Texts.h"
#include "menu/BottomMenuController.h"

void UIBottomMenu::setData(int mainMenu, std::string_view iconFormat)
{
    setTag(mainMenu);
    setNoticeContentId(mainMenu);
    setMenuContentId(mainMenu);
    iconFormat_ = iconFormat;
}

void UIBottomMenu::onMenuState(UIMenuState state)
{
    constexpr std::string_view kBackgrounds[] = {
        "res/dev/ui/common/button/img/img_btn_bottommenu_02.png",  // usable
        "res/dev/ui/common/button/img/img_btn_bottommenu_04.png",  // locked
        "res/dev/ui/common/button/img/img_btn_bottommenu_01.png",  // selected
    };

    // A sync of the zones reports open contents as usable again.
    const bool isOpen = MainMenu::buttonOf(BottomMenuController::getInstance()->getBottomMenu()) == getMainMenu();
    if (isSelected() && isOpen && state == UIMenuState::Usable) return;

    UIMenuBase::onMenuState(state);
    setIcon(engine::format(iconFormat_, isSelected() ? 2 : 1));
    loadBackground(kBackgrounds[int(state)]);
}

void UIBottomMenu::enterBoss(bool inBoss)
{
    if (getMainMenu() != MainMenu::HeroList) setDisabled(inBoss, inBoss ? text("ui_0042_08") : "");
}
