#pragma once

#include "events/missions/QuestController.h"
#include "ui/popups/PopupInterface.h"
#include "ui/widgets/SubContents.h"

class ContainerAdventure;

/// Daily quests, achievements and the adventure pass, on three tabs. It appears once the server has sent the quests' state.
class PopupQuest : public PopupInterface, public BMSubContentDelegate {
public:
    static PopupQuest* create() { return engine::make<PopupQuest>(); }
    PopupQuest();

    void setSubMenu(int subMenu) override;
    void reloadUI(const engine::Payload&) override {}
    void collectAll();  ///< for the open tab

    void onExit() override;

protected:
    void createUI() override;
    void setData(const engine::Payload&) override;
    void setAction() override {}

private:
    void createFrame();
    void createSubContents();
    void setTimer();
    void reloadQuestSlots();
    void reloadAdventure();

    int tab_;
    bool ready_ = false;
    SubContents* tabBar_ = nullptr;
    engine::Sprite* body_ = nullptr;
    engine::ListView* list_ = nullptr;
    engine::Node* dayTimer_ = nullptr;
    ContainerAdventure* adventure_ = nullptr;  ///< created when it is first shown
    CustomButton* collectAllButton_ = nullptr;
};
