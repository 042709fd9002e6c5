#pragma once

#include "events/missions/MissionData.h"
#include "ui/UpdateUIDelegate.h"
#include "ui/popups/PopupInterface.h"

#include <array>

class MoreArrow;

/// The next steps of the guide chain and the repeat missions, on two tabs. Opens on the tab of the mission in its data.
class PopupMission : public PopupInterface, public UpdateUIDelegate {
public:
    static PopupMission* create() { return engine::make<PopupMission>(); }
    PopupMission();

    void updateUI(UpType kind, const engine::Payload& collected) override;
    void onExit() override;

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;

private:
    enum TabIndex { Guide, Repeat };

    /// A tab, whose panel is created when it is first shown.
    struct Tab {
        CustomButton* button = nullptr;
        engine::Node* panel = nullptr;
        engine::ListView* list = nullptr;
    };

    void createSubButton(TabIndex index);
    void createPanel(TabIndex index);
    void createArrows();
    void fillList(TabIndex index);
    void showTab(TabIndex index);
    void playArrowAnimation();

    std::array<Tab, 2> tabs_;
    engine::Text* title_ = nullptr;
    engine::Text* emptyNotice_ = nullptr;
    MoreArrow* up_ = nullptr;
    MoreArrow* down_ = nullptr;
};
