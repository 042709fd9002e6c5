#pragma once

#include <string>

/// What the panels tell of the running scene's boss: its name, its element and its time.
struct BossPanelInfo {
    static BossPanelInfo getCurrent();

    std::string title;  ///< empty where the mode has none
    int element = 0;
    float seconds = 30;
};
