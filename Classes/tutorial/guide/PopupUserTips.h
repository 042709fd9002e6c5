#pragma once

#include "tutorial/guide/UserTipsController.h"
#include "ui/popups/PopupInterface.h"

/// A help page: the screen is darkened except for the parts explained by its bars of text. Closing it claims the tip's reward.
class PopupUserTips : public PopupInterface {
public:
    PopupUserTips() : PopupInterface({.layout = "res/dev/csb/popup/user_guide/user_tips.csb", .dimming = 0, .backgroundCloses = false}) {}

    void showPage(int contentId, const UserTipsController::Page& page);  ///< replaces the page shown
    void onExit() override;

protected:
    void createUI() override;

private:
    int contentId_ = 0;
    engine::Node* shade_ = nullptr;
    engine::Node* page_ = nullptr;
};
