#pragma once

#include <string>

/// The running scene's boss, as shown by the panels: its name, its element and its time.
struct BossPanelInfo {
    static BossPanelInfo getCurrent();

    std::string title;  ///< empty if the mode has none
    int element = 0;
    float seconds = 30;
};
