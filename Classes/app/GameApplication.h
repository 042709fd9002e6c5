#pragma once

#include "engine/scene/App.h"
#include "engine/scene/View.h"

/// Where the game starts: prepares everything it needs and shows the logo.
class GameApplication : public engine::App {
public:
    /// Creates the one application, replacing an earlier one. The phone or the desktop program calls it first.
    static void start();
    static void setSearchPaths();
    static bool startScripts();  ///< from the beginning, also after a download has brought new scripts

    bool onLaunch() override;
    void onBackground() override;
    void onForeground() override;
    void onQuit() override;

    engine::View::Keep getResolutionPolicy() const;  ///< long screens keep the design width, short ones its height
    void initPlugin();
    void closeApplication();
};
