#pragma once

#include "app/FinderLocaleManager.h"
#include "app/GameController.h"
#include "engine/scene/View.h"
#include "tests/GameTest.h"
#include "ui/UIController.h"

#include <memory>

/// The downloaded texts and fonts, and a scene with the interface's layers, as large as the screen.
/// A test can open popups, menus and toasts immediately.
class InterfaceTest : public GameTest {
public:
    InterfaceTest()
    {
        FinderLocaleManager::getInstance()->setIsJsonFile(true);
        LanguageManager::getInstance()->setIsFontFile(true);
        root()->changeScene(scene(), engine::View::getVisible().size());
        follow("show.ingame.loading", [this] { waiting_ = true; });
        follow("show.ingame.loading.direct", [this] { waiting_ = true; });
        follow("hide.ingame.loading", [this] { waiting_ = false; });
    }
    ~InterfaceTest() override { FinderLocaleManager::getInstance()->setIsJsonFile(false); }

    static UIController* root() { return UIController::getInstance(); }
    static void settle() { play(0.4); }  ///< until opening and closing animations and tap locks are over

    bool isWaiting() const { return waiting_; }  ///< the waiting overlay is shown

    /// Counts how often the event is sent from now on: `const int& updates = count("HeroStoneUpdated");`
    const int& count(std::string_view event)
    {
        const auto times = std::make_shared<int>();
        follow(event, [times] { ++*times; });
        return *times;
    }

private:
    void follow(std::string_view event, engine::Callback<void()> heard)
    {
        listeners_.push_back(engine::Events::listen(event, [heard](const engine::Payload&) { heard(); }));
    }

    bool waiting_ = false;
    std::vector<engine::Subscription> listeners_;
};
