#pragma once

#include <string>

/// What the panels tell about the boss fight of the running scene.
struct BossFight {
    static BossFight getCurrent();

    std::string title;  ///< empty where the mode has none
    int element = 0;
    float seconds = 30;
};
