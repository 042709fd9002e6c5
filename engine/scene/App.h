#pragma once

namespace engine {

/// Base of the game's application object.
class App {
public:
    App();
    virtual ~App();
    static App* current();  ///< the latest one

    virtual bool onLaunch() = 0;    ///< once, before the first frame; false shows no scene
    virtual void onBackground() {}  ///< even while frames are stopped
    virtual void onForeground() {}
    virtual void onQuit();  ///< the player closes the window; ends the program, unless the game overrides it

private:
    friend class Director;

    bool launched_ = false;
};

}  // namespace engine
