#pragma once

#include "menu/BMContentInterface.h"
#include "menu/MenuContentInterface.h"

/// The lower part of the party screen: passives, artifacts and formation groups, one tab at a time.
class BMPartyBody : public engine::Node, public BMSubContentDelegate, private ui::Parts {
public:
    bool init(BMContentDelegate* screen);
    void onEnter() override;

    void setData(const engine::Payload& data);  ///< a map with "ContentId" opens that tab
    void reloadContentUI();

    void setSubMenu(int subMenu) override;
    void reloadUI(const engine::Payload& data) override;

private:
    void showTutorial();

    engine::Weak<BMContentDelegate> screen_;
    int tab_ = SubMenu::None;
    SubContents* tabs_ = nullptr;
    MenuContentInterface* panel_ = nullptr;
};

/// The bottom menu's party screen: the stage's party at the top, and below it everything that strengthens the whole party.
class BMContentParty : public BMContentInterface, public BMContentDelegate {
public:
    void reloadContentUI() override { body_->reloadContentUI(); }
    void reloadUI(const engine::Payload& data) override { body_->setData(data); }
    void showTip(int contentId) override { loadTip(contentId); }

protected:
    void loadAtlas() override;
    void createContentUI() override;

private:
    BMPartyBody* body_ = nullptr;
};
