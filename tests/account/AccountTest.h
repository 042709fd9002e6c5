#pragma once

#include "account/AuthController.h"
#include "account/login/UserLogin.h"
#include "app/PlayerPrefs.h"
#include "app/TimeManager.h"
#include "engine/host/Host.h"
#include "engine/storage/Config.h"
#include "scenes/KorvoSceneController.h"
#include "tests/InterfaceTest.h"
#include "tests/net/ConnectionTest.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"

#include <gmock/gmock.h>

/// The interface, the tables and the local server; records what the game asks of the phone.
class AccountTest : public InterfaceTest {
public:
    using V2Type = GameServer::V2Type;
    using Texts = std::vector<std::string>;

    AccountTest()
    {
        engine::Transport::use(std::make_unique<engine::LocalTransport>(desktop::localServer(wiretap)));
        session().init();
        QXServerManager::getInstance()->init();
        phone().onAddress = [this](const std::string& address) { opened.push_back(address); };
        phone().set(engine::Host::Activity, "loginoutSDK", [this](const engine::HostArguments&) {
            ++logouts;
            return engine::LocalHost::Result();
        });
    }
    ~AccountTest() override { engine::Transport::use(nullptr); }

    /// A new player on the stage, with everything that the game loads after the login.
    void enterGame()
    {
        loadTables();
        TimeManager::getInstance()->syncTimeGMT();
        for (const auto type : {V2Type::UserSession, V2Type::UserCreate, V2Type::UserSession, V2Type::UserLogin, V2Type::UserNickName,
                                V2Type::ErlUserInitData}) {
            V2SM::getInstance()->send(type);
            frames(3);
        }
        ASSERT_NE(session().getPID(), 0);
        KorvoSceneController::getInstance()->setPlaySceneType(KorvoSceneController::Stage);
    }

    template <class T = PopupInterface>
    static T* open(std::string_view className)
    {
        auto* popup = PopupCreator::createPopup(className);
        settle();
        return static_cast<T*>(popup);
    }

    static void openOptions(std::string_view menu = "all")
    {
        engine::Config::addOverride("option.menu", menu);
        engine::Config::load();
        open("PopupOption");
    }

    template <class Place>
    static void press(const Place& place)
    {
        tap(place);
        settle();
    }
    static void pressOutside() { press(engine::Vec2{5, 640}); }

    static PopupBasicNotice* notice() { return static_cast<PopupBasicNotice*>(root()->findPopup("PopupBasicNotice")); }
    static bool isOpen(std::string_view popup) { return root()->findPopup(popup) != nullptr; }

    /// Whether this text is on the screen, for example in a toast.
    static bool shows(std::string_view wanted, engine::Node* node = scene())
    {
        if (!node->isVisible()) return false;
        if (auto* label = dynamic_cast<engine::Text*>(node); label && label->getString() == wanted) return true;
        return std::ranges::any_of(node->getChildren(), [&](engine::Node* child) { return shows(wanted, child); });
    }

    static std::ptrdiff_t toasts()
    {
        return std::ranges::count(root()->getMenuUI()->getChildren(), int(UIOrder::Toast), &engine::Node::getOrder);
    }

    static AuthController& auth() { return *AuthController::getInstance(); }
    static PlayerPrefs& prefs() { return *PlayerPrefs::getInstance(); }
    static GameServer::V2HttpSession& session() { return *GameServer::V2HttpSession::getInstance(); }
    static int sceneType() { return KorvoSceneController::getInstance()->getPlaySceneType(); }
    server::Json& player() { return server().player(session().getPID()); }

    Wiretap wiretap{server()};
    Texts opened;  ///< addresses
    int logouts = 0;
};
