#pragma once

#include "app/TimeEventManager.h"
#include "engine/scene/Events.h"
#include "net/V2SM.h"
#include "scenes/KorvoSceneController.h"
#include "tests/GameTest.h"
#include "ui/UIController.h"

/// An empty play screen: the two layers of the interface, on a scene that updates the game's time and counts as the stage.
class PlayScreenTest : public GameTest {
public:
    PlayScreenTest() { enter(KorvoSceneController::Stage); }

    static void enter(KorvoSceneController::SceneType type)
    {
        auto* next = engine::make<TimedScene>();
        KorvoSceneController::getInstance()->setPlaySceneType(type);
        UIController::getInstance()->changeScene(next);
        showScene(next);
    }

    /// For tests whose requests must be answered.
    static void signIn()
    {
        using GameServer::V2Type;
        for (const V2Type type : {V2Type::UserCreate, V2Type::UserSession}) {
            bool answered = false;
            V2SM::getInstance()->send(type, [&](int) { answered = true; });
            ASSERT_TRUE(playUntil([&] { return answered; }));
        }
    }

    /// From now on, events() returns these events.
    void listenTo(std::initializer_list<std::string> names)
    {
        for (const std::string& event : names)
            listeners_.push_back(engine::Events::listen(event, [this, event](const engine::Payload&) { events_.push_back(event); }));
    }
    std::vector<std::string> events() { return std::exchange(events_, {}); }  ///< since the last call

private:
    struct TimedScene : engine::Scene {
        void update(float seconds) override { TimeEventManager::getInstance()->basicUpdate(seconds); }
    };

    std::vector<std::string> events_;
    std::vector<engine::Subscription> listeners_;
};
