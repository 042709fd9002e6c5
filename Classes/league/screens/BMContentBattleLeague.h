#pragma once

#include "league/screens/PvPMenuBase.h"
#include "menu/BMContentInterface.h"

class PvPMainMenu;

/// The league's lobby: the main tab, and four more with a row of buttons that replaces the bottom menu's.
class BMContentBattleLeague : public BMContentInterface, public UpdateUIDelegate {
public:
    void reloadContentUI() override;
    void closeBack(bool back) override;  ///< returns to the main tab first
    void close() override;
    void updateUI(UpType kind, const engine::Payload& record) override;

protected:
    void loadAtlas() override;
    void createContentUI() override;

private:
    void createMenuButton();
    void loadRecord();
    void setRecord(const league::Record* record);
    void setUI();
    void selectTab(PvPMenu tab);
    PvPMenuBase* createTab(PvPMenu tab);

    const league::Record* record_ = nullptr;
    PvPMenu tab_ = PvPMenu::Main;
    bool isFirstLoad_ = true;

    PvPMainMenu* main_ = nullptr;
    std::map<PvPMenu, PvPMenuBase*> tabs_;  // each created when it is first chosen
    engine::Node* tabBar_ = nullptr;
    std::vector<PvPMenuButton*> buttons_;
};
