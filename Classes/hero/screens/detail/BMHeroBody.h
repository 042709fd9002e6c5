#pragma once

#include "menu/MenuDelegates.h"
#include "ui/Screen.h"
#include "ui/widgets/SubContents.h"

class BMHeroBottom;
class BMHeroItems;
class ContainerMenuResource;
class MenuContentInterface;

/// The lower part of a hero's screen: three tabs and the growth buttons of the open one. Keeps track of the hero and the tab.
class BMHeroBody : public engine::Node, public BMSubContentDelegate, public SlideDelegate, private ui::Parts {
public:
    static constexpr engine::Size kSize{720, 690};

    static BMHeroBody* create() { return engine::make<BMHeroBody>(); }
    static int numberIn(const engine::Payload& map, std::string_view key);  ///< 0 if missing

    void setDelegate(BMContentDelegate* screen) { screen_ = screen; }
    void setHeroID(int heroId) { heroId_ = heroId; }
    void setData(const engine::Payload& data);  ///< reloads the tab; a "ContentId" opens that tab, for equipment with the skins
    void changeHero(bool next);

    void setSubMenu(int subMenu) override;
    void reloadUI(const engine::Payload& data) override;
    void slide(SlideType type) override;

    bool init() override;
    void onEnter() override;

private:
    void showHero();
    void setHeroBottom();
    BMHeroItems* getEquipmentTab() const;  ///< null while another is open

    int tab_ = 0;
    int heroId_ = 0;
    std::vector<int> heroOrder_;  ///< from when the screen was opened
    engine::Weak<BMContentDelegate> screen_;
    SubContents* tabs_ = nullptr;
    MenuContentInterface* panel_ = nullptr;
    BMHeroBottom* bottom_ = nullptr;
    ContainerMenuResource* resources_ = nullptr;
};
