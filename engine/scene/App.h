#pragma once

namespace engine {

/// Base of the game's application object.
class App {
public:
    App();
    virtual ~App();
    static App* current();  ///< the one made last

    virtual bool onLaunch() = 0;    ///< once, before the first frame; false shows no scene
    virtual void onBackground() {}  ///< also while frames are stopped
    virtual void onForeground() {}
    virtual void onQuit();  ///< the player closes the window; ends the program, unless the game has something to do before

private:
    friend class Director;

    bool launched_ = false;
};

}  // namespace engine
