#pragma once

#include "foundation/UIComponentBase.h"
#include "menu/MenuIds.h"

class UIBottomHeroList;
class UIBottomMenuList;

/// The play screen's bottom interface: the menu buttons or, in boss fights, in the other modes and after a swipe, the party's portraits.
class UIBottomMenuComponent : public UIComponentBase {
public:
    static UIBottomMenuComponent* create() { return engine::make<UIBottomMenuComponent>(); }
    static UIBottomMenuComponent* find();  ///< the one on the running screen; may be null

    /// Does the same as a press of the menu's button, unless the menu is locked: opens it, or closes it if it is open. MainMenu::None means
    /// the open menu.
    void setBottomMenu(int menu, const engine::Payload& data = {});
    void setMenuBossState(bool inBoss);

    bool isHeroBar() const { return heroBar_; }
    void setUIState(bool heroBar);
    void reloadStageUIPosition();  ///< positions the rest of the stage interface around the visible bar
    void showBottomMenuList();
    void hideBottomMenuList();  ///< slides the buttons away

    // The portraits.
    void setEnableBuff(bool on);  ///< the buffs above them
    void changeBuffState(short state);
    void setEnabledBottomHeroAnim(bool on);  ///< their level-up animation
    void setHeroLevelupUI(int heroId);
    void updateBottomHeroes();
    void updateBottomHero(int heroId);

    // For the test scene.
    void setTestBottomMenu(int menu, const engine::Payload& data = {});  ///< even if it is locked
    void setTestBottomMenuVisible(bool visible);

    void onAdd() override;

protected:
    void createUI() override;

private:
    void openMenu(int menu, const engine::Payload& data);
    void addEventListener();
    void initMenu();
    void swiped();

    UIBottomMenuList* buttons_ = nullptr;
    UIBottomHeroList* portraits_ = nullptr;
    bool heroBar_ = false;
};
