#pragma once

#include "ui/popups/PopupInterface.h"

#include <map>

/// The partner's event pack: a tab for each running activity, and the panel of the chosen one below.
class PopupBrelt : public PopupInterface {
public:
    PopupBrelt();
    void onExit() override;

protected:
    void createUI() override;

private:
    void updateMenu();
    void addTab(int type);
    void showActivity(int type);
    void updateTabs();
    void showHelp();

    int activityType_ = 0;
    std::vector<int> activityIds_;
    std::map<int, engine::Widget*> tabs_;
};
