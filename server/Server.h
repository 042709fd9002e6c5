#pragma once

#include "server/Json.h"
#include "server/Service.h"
#include "server/Store.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <string_view>
#include <vector>

/// A local game server, which answers the game's requests, pushes messages and keeps the players' state.
///
/// A request is answered by a few lines in a file of server/routes/ named after the feature:
///
///     const Route levelUp("POST api/User/heroes/LevelUp/{player}/{hero}/{levels}", signedIn, [](Call& call) {
///         Json& hero = call.player["Heroes"][call.text("hero")];
///         if (hero.isNull()) return call.refuse(2006);
///         hero["Level"] = hero.numberAt("Level") + call.number("levels");
///         call.object = hero;
///     });
///
///     const Command giftCode(11012, signedIn, [](Call& call) { call.reply(11012, {{"Code", call.body.get("Code")}}); });
namespace server {

class Server;

/// A request and its answer.
struct Call {
    Server& server;
    std::int64_t playerId;  ///< 0 if the address names no player
    Json& player;           ///< this player's saved state
    Json body;              ///< the request's JSON, or null
    bool hasSession;        ///< the address contains the key of this player's session
    std::string origin;     ///< the address under which the game has reached this server: "https://host:port"
    Json values;            ///< the path's {names} and the query's values, as texts

    int code = 0;  ///< the answer: "ResultCode" …
    int eventState = 0;
    Json reference = {}, object = {}, list = {};
    std::string file = {};    ///< … or, if not empty, the contents of this file
    bool missing = false;     ///< … or status 404
    Json listOfRefusal = {};  ///< sent instead of the list with a refusal

    std::int64_t number(std::string_view name) const;
    std::string text(std::string_view name) const { return values.get(name).string(); }
    void refuse(int resultCode) { code = resultCode; }  ///< all changes by the handler are undone
    void reply(int command, Json data);                 ///< adds a command and its data to the answer's list
    void push(int command, Json data) const;            ///< the same over the player's push channel
    std::int64_t now() const;
};

using Handler = std::function<void(Call&)>;
using Guard = Handler (*)(Handler);  ///< checks something before the handler runs, like signedIn

/// Defining one adds the route to the server. A route with {player} only runs if the player exists, and if the address contains a key,
/// only if it is the key of that player's session.
class Route {
public:
    Route(std::string_view methodAndPath, Handler handler);
    Route(std::string_view methodAndPath, Guard guard, Handler handler);

    static std::vector<std::string> all();  ///< also commands; the names are those in an answer's "RequestMethod"
};

/// The same for a command of the game's command request. Commands can also arrive before the login, for player 0.
class Command {
public:
    Command(int id, Handler handler);
    Command(int id, Guard guard, Handler handler);
};

/// What goes wrong with the next requests whose path contains a text.
struct Fault {
    std::string path;
    int times = 1;
    double delay = 0;
    int status = 200;  ///< with any other, the request isn't carried out; 0 ends the connection without an answer
    bool cut = false;
    bool damaged = false;  ///< half of the body is missing, but the answer looks complete
};

/// How the server treats players who log in.
struct Welcome {
    std::string commands;  ///< staff commands for each new player
    bool asStaff = false;  ///< everybody counts as staff while this server runs
};

std::string newKey();                                   ///< 32 letters and digits that nobody can guess
[[noreturn]] void definedTwice(std::string_view name);  ///< ends the program, because two things have the same name

/// Handles one request at a time, from any thread. Changes are saved in the file before the answer is sent.
/// If a request comes again with the same "Idempotency-Key", it gets the first answer and isn't carried out twice.
class Server : public Service {
public:
    /// The players' state is saved in the file; without a name, it is lost with the server. The owner provides the time.
    Server(std::string file, std::function<std::int64_t()> now);
    ~Server() override;
    bool isUsable() const { return isUsable_; }  ///< false if the file is damaged or in use; every request then fails

    Reply answer(const Request& request) override;
    void fail(Fault fault);
    void forgetFaults();
    void loseAnswersToChanges() { losesAnswers_ = true; }  ///< for every request that changes something; its retry is answered

    void setPackFolder(std::string folder) { packFolder_ = std::move(folder); }  ///< the files to download; to be set before any request
    const std::string& getPackFolder() const { return packFolder_; }
    void setWelcome(Welcome welcome) { welcome_ = std::move(welcome); }
    const Welcome& getWelcome() const { return welcome_; }

    bool hasChannelAt(const std::string& target) const override { return target == "/erl/ws"; }
    void received(const std::shared_ptr<Channel>& channel, const std::string& message) override;
    void closed(const std::shared_ptr<Channel>& channel) override;
    void push(std::int64_t playerId, int command, Json data);
    void dropChannels();

    // For handlers, and for the owner while no request is being handled.
    std::int64_t now() const { return now_(); }
    bool hasPlayer(std::int64_t id) const;
    bool wasDeleted(std::int64_t id) const;     ///< the account of a player who was once there
    Json& player(std::int64_t id);              ///< for changes, with a copy to undo them; creates a missing player
    Json& common() { return player(kCommon); }  ///< saved data that belongs to no player
    const Json& look(std::int64_t id) const;    ///< for reading only, without a copy; null if there is no such player
    const Json& lookAtCommon() const { return look(kCommon); }
    std::string openSession(std::int64_t playerId);  ///< returns its key; the player's previous session ends
    bool save();

private:
    static constexpr std::int64_t kCommon = 0;  // the row that belongs to no player

    struct Push {
        std::int64_t playerId;
        std::string message;
    };
    /// What the current request must undo after a refusal, or send once it is saved.
    struct Transaction {
        Store::Rows before;
        std::vector<Push> pushes;
    };
    struct Connected {
        std::shared_ptr<Channel> channel;
        std::int64_t playerId = 0;
        Json key;
    };

    std::optional<Fault> nextFault(const Request& request);
    Reply answerSoundly(const Request& request);
    bool carryOut(const Handler& handler, Call& call, std::string_view route, Store::Answer answer);
    std::map<std::int64_t, const Json*> changedSince(const Store::Rows& before);
    void send(const Push& push);
    void heard(const std::shared_ptr<Channel>& channel);
    bool isSession(std::int64_t playerId, const Json& key) const;
    bool wasSession(std::int64_t playerId, const Json& key) const;
    std::string envelope(const Call& call, std::string_view route) const;

    Store store_;
    bool isUsable_ = false;
    std::string packFolder_;
    Welcome welcome_;
    std::function<std::int64_t()> now_;
    Store::Rows rows_;
    std::set<std::int64_t> unsaved_;  // changed between requests, or only in "Seen"
    std::int64_t savedAt_ = 0;
    std::optional<Transaction> transaction_;
    std::vector<Fault> faults_;
    bool losesAnswers_ = false;
    std::vector<Connected> channels_;
    std::recursive_mutex mutex_;
};

}  // namespace server
