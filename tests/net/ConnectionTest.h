#pragma once

#include "account/AuthController.h"
#include "app/FinderLocaleManager.h"
#include "app/LanguageManager.h"
#include "data/DataHelper.h"
#include "desktop/LocalServer.h"
#include "engine/net/NetTransport.h"
#include "engine/scene/Events.h"
#include "engine/scene/View.h"
#include "items/data/UserResourceManager.h"
#include "net/QXServerManager.h"
#include "net/V2HttpSession.h"
#include "net/V2SM.h"
#include "scenes/KorvoSceneController.h"
#include "server/Listener.h"
#include "server/Player.h"
#include "server/Staff.h"
#include "tests/GameTest.h"
#include "tests/RealTime.h"
#include "ui/UIController.h"

#include <deque>

/// Sits between the game and its server: records all traffic, and can answer instead of the server.
class Wiretap : public server::Service {
public:
    explicit Wiretap(server::Service& behind) : behind_(behind) {}

    void answerNextWith(std::string body)
    {
        locked([&] { answers_.push_back(std::move(body)); });
    }
    std::vector<server::Request> requests() const
    {
        return locked([&] { return requests_; });
    }
    int count(std::string_view partOfAddress) const  ///< the number of requests so far
    {
        const auto isMeant = [=](const server::Request& request) { return request.address.find(partOfAddress) != std::string::npos; };
        return int(std::ranges::count_if(requests(), isMeant));
    }
    std::vector<std::string> messages() const
    {
        return locked([&] { return messages_; });
    }
    void push(const std::string& bytes)
    {
        locked([&] { channel_->send(bytes); });
    }

    server::Reply answer(const server::Request& request) override
    {
        const std::lock_guard lock(mutex_);
        requests_.push_back(request);
        if (answers_.empty()) return behind_.answer(request);
        server::Reply reply{200, answers_.front()};
        answers_.pop_front();
        return reply;
    }

    void received(const std::shared_ptr<server::Channel>& channel, const std::string& message) override
    {
        const std::lock_guard lock(mutex_);
        channel_ = channel;
        messages_.push_back(message);
        behind_.received(channel, message);
    }

    bool hasChannelAt(const std::string& target) const override { return behind_.hasChannelAt(target); }
    void closed(const std::shared_ptr<server::Channel>& channel) override { behind_.closed(channel); }

private:
    template <class F>
    std::invoke_result_t<F> locked(F f) const
    {
        const std::lock_guard lock(mutex_);
        return f();
    }

    server::Service& behind_;
    mutable std::mutex mutex_;
    std::deque<std::string> answers_;
    std::vector<server::Request> requests_;
    std::vector<std::string> messages_;
    std::shared_ptr<server::Channel> channel_;
};

/// The game's requests against the local server, inside the program unless useSocket() is called.
class ConnectionTest : public GameTest {
public:
    using V2Type = GameServer::V2Type;
    using Codes = std::vector<int>;

    ConnectionTest()
    {
        UserResourceManager::getInstance()->dailyReset();
        engine::Transport::use(std::make_unique<engine::LocalTransport>(desktop::localServer(wiretap)));
    }
    ~ConnectionTest() override
    {
        engine::Transport::use(nullptr);
        FinderLocaleManager::getInstance()->setIsJsonFile(false);
    }

    /// Texts, fonts and layers, as on the stage: popups and toasts from answers can be seen.
    static void enterPlay()
    {
        FinderLocaleManager::getInstance()->setIsJsonFile(true);
        LanguageManager::getInstance()->setIsFontFile(true);
        UIController::getInstance()->changeScene(scene(), engine::View::getVisible().size());
        KorvoSceneController::getInstance()->setPlaySceneType(KorvoSceneController::Stage);
    }

    void useSocket()
    {
        listener = server::Listener::open(wiretap, {});
        engine::Transport::use(std::make_unique<engine::NetTransport>());
        QXServerManager::getInstance()->setGameURL(listener->address());
    }

    /// Sends a request, and waits until the exchange has ended. The callback's code is added to `heard`.
    void send(V2Type type, const engine::ValueMap& parameters = {}, bool ignoreEventState = false)
    {
        V2SM::getInstance()->send(type, parameters, [this](int code) { heard.push_back(code); }, ignoreEventState);
        settle();
    }

    /// The code that the sender gets; nothing if it isn't called back.
    std::optional<int> ask(V2Type type, const engine::ValueMap& parameters = {})
    {
        heard.clear();
        send(type, parameters);
        EXPECT_LE(heard.size(), 1u);
        return heard.empty() ? std::nullopt : std::optional(heard.front());
    }

    std::optional<int> command(int id, const std::string& parameters = "{}")
    {
        return ask(V2Type::ErlHttp, {{"Id", id}, {"Params", parameters}});
    }

    static void settle()
    {
        frames();
        EXPECT_TRUE(waitUntil([] { return engine::HttpClient::pending() == 0; }));
    }

    /// Creates a new player, as the game does.
    void signIn()
    {
        ASSERT_EQ(ask(V2Type::UserSession), 3);
        ASSERT_EQ(ask(V2Type::UserCreate), 0);
        ASSERT_EQ(ask(V2Type::UserSession), 0);
        ASSERT_EQ(ask(V2Type::UserLogin), 0);
        heard.clear();
    }

    server::Call serverCall() { return {server(), session().getPID(), player(), {}, true, {}, {}}; }  ///< to do what a route does

    /// Changes the player on the server, without telling the game.
    void runStaffCommands(std::string_view commands)
    {
        server::Call call = serverCall();
        server::runStaffCommands(call, commands);
        ASSERT_EQ(call.code, 0) << commands;
    }

    /// Runs staff commands, and lets the game read the player again.
    void give(std::string_view commands)
    {
        runStaffCommands(commands);
        send(V2Type::ErlUserInitData);
        send(V2Type::SyncBasicRes);
    }

    static std::string envelope(int code, const std::string& members = R"("EventState":0)")
    {
        return engine::format(R"({"RequestMethod":"test","ResultCode":%d,"ResultReference":null,%s})", code, members);
    }

    static GameServer::V2HttpSession& session() { return *GameServer::V2HttpSession::getInstance(); }
    static int shownAmount(int category) { return UserResourceManager::getInstance()->getUserResCnt(0, category); }
    server::Json& player() { return server().player(session().getPID()); }
    int storedAmount(int category) { return int(server::owned(player(), category)); }

    Wiretap wiretap{server()};
    std::unique_ptr<server::Listener> listener;
    Codes heard;
};

/// Runs the same test inside the program and over a real socket.
class EitherWay : public ConnectionTest, public testing::WithParamInterface<std::string> {
public:
    EitherWay()
    {
        if (GetParam() == "socket") useSocket();
    }
};

/// Replaces a table, and records each of the named operations that is called, with its data.
class ListeningTable : public DB::UnitData {
public:
    ListeningTable(std::vector<std::string> operations, std::vector<std::string>& log) : operations_(std::move(operations)), log_(log)
    {
        constexpr std::array kSlots = {&ListeningTable::run<0>, &ListeningTable::run<1>, &ListeningTable::run<2>, &ListeningTable::run<3>};
        for (std::size_t i = 0; i < operations_.size(); ++i) add<DB::Op::Sync>(operations_[i], kSlots.at(i));
    }
    void clear() override {}

private:
    template <std::size_t Slot>
    int run(const engine::json::Value& data)
    {
        log_.push_back(operations_[Slot] + " " + engine::json::text(data));
        return 0;
    }

    std::vector<std::string> operations_;
    std::vector<std::string>& log_;
};

class ListeningTables {
public:
    ~ListeningTables()
    {
        for (const auto type : replaced_) DB::DataHelper::getInstance()->setUnitData(type, nullptr);
    }

    void listen(DB::UnitData::Type type, std::vector<std::string> operations)
    {
        replaced_.push_back(type);
        DB::DataHelper::getInstance()->setUnitData(type, std::make_unique<ListeningTable>(std::move(operations), log));
    }

    std::vector<std::string> log;

private:
    std::vector<DB::UnitData::Type> replaced_;
};
