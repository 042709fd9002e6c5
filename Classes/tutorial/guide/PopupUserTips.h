#pragma once

#include "tutorial/guide/UserTipsController.h"
#include "ui/popups/PopupInterface.h"

/// A page of help: the screen darkened but for the parts that its bars of text explain. Closing it claims the tip's reward.
class PopupUserTips : public PopupInterface {
public:
    PopupUserTips() : PopupInterface({.layout = "res/dev/csb/popup/user_guide/user_tips.csb", .dimming = 0, .backgroundCloses = false}) {}

    void showPage(int contentId, const UserTipsController::Page& page);  ///< in place of the one shown
    void onExit() override;

protected:
    void createUI() override;

private:
    int contentId_ = 0;
    engine::Node* shade_ = nullptr;
    engine::Node* page_ = nullptr;
};
