#pragma once

#include "app/GameController.h"
#include "desktop/Hand.h"
#include "desktop/LocalServer.h"
#include "engine/host/Host.h"
#include "engine/ui/Text.h"
#include "net/V2HttpSession.h"
#include "scenes/KorvoSceneBase.h"
#include "tests/GameTest.h"

#include <gmock/gmock.h>

/// The whole game with the desktop's server, recording its traffic.
class BootTest : public GameTest {
public:
    using Scenes = KorvoSceneController;

    BootTest()
    {
        auto functions = desktop::localServer(server());
        functions.answer = [this, answer = functions.answer](const engine::HttpRequest& request) {
            requests.push_back(request.address);
            return answer(request);
        };
        functions.received = [this, received = functions.received](engine::LocalPeer& peer, const std::string& bytes) {
            messages.push_back(bytes);
            received(peer, bytes);
        };
        engine::Transport::use(std::make_unique<engine::LocalTransport>(functions));
        phone().onAddress = [this](const std::string& address) { opened = address; };
    }

    void useSlowLine(unsigned seed)  ///< this traffic isn't recorded
    {
        auto functions = desktop::localServer(server());
        functions.travel = desktop::slowLine(seed);
        engine::Transport::use(std::make_unique<engine::LocalTransport>(functions));
    }

    /// Of the running scene.
    static int sceneType()
    {
        const auto* running = dynamic_cast<KorvoSceneBase*>(scene());
        return running ? running->getSceneType() : 0;
    }
    static void changeScene(Scenes::SceneType type) { Scenes::getInstance()->changeScene(type); }
    static bool playGoesOn()  ///< the stage holds play between its fights, but only briefly
    {
        return playUntil([] { return holds() == 0; }, 10);
    }
    static bool isLoading() { return GameController::getInstance()->IsLoading(); }
    static std::int64_t playerId() { return GameServer::V2HttpSession::getInstance()->getPID(); }

    /// Plays on, accepts the terms and logs in when asked to, and records the scenes on the way.
    bool pressOnUntil(const engine::Callback<bool()>& reached)
    {
        constexpr int kFramesBetweenPresses = 15;
        for (int frame = 1; frame < 90 * 60; ++frame) {
            if (road.empty() || road.back() != sceneType()) road.push_back(sceneType());
            if (reached()) return true;
            if (frame % kFramesBetweenPresses == 0) desktop::pressThroughBoot();
            frames();
        }
        return false;
    }
    bool reach(Scenes::SceneType type)  ///< with the curtain open
    {
        return pressOnUntil([type] { return sceneType() == type && !isLoading(); });
    }
    void restart()  ///< restarts, and returns to the stage
    {
        changeScene(Scenes::Restart);
        frames();
        ASSERT_TRUE(reach(Scenes::Stage));
    }
    bool reachShown(std::string_view name)
    {
        return pressOnUntil([name] { return shown(name) != nullptr; });
    }

    int sent(std::string_view partOfAddress) const  ///< the number of requests so far
    {
        return int(
            std::ranges::count_if(requests, [=](const std::string& address) { return address.find(partOfAddress) != address.npos; }));
    }

    std::vector<int> road;
    std::vector<std::string> requests;
    std::vector<std::string> messages;  ///< on the push channel
    std::string opened;                 ///< in the browser
};

/// Starts on the stage.
class StageTest : public BootTest {
public:
    void SetUp() override
    {
        launch();
        ASSERT_TRUE(reach(Scenes::Stage));
        road.clear();
    }
};
