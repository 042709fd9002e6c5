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

/// A local game server: answers the game's requests and pushes messages, from a player state of its own.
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

/// One request, and what is answered to it.
struct Call {
    Server& server;
    std::int64_t playerId;  ///< 0 when the address names no player
    Json& player;           ///< what lasts of this player
    Json body;              ///< the request's JSON, else null
    bool hasSession;        ///< the address carries the key of this player's session
    std::string origin;     ///< where the game has reached this server: "https://host:port"
    Json values;            ///< {names} of the path and the query's values, as texts

    int code = 0;  ///< the answer: "ResultCode" …
    int eventState = 0;
    Json reference = {}, object = {}, list = {};
    std::string file = {};    ///< … or, when not empty, what is in the file of this name
    bool missing = false;     ///< … or status 404
    Json listOfRefusal = {};  ///< what a refusal carries in place of the list

    std::int64_t number(std::string_view name) const;
    std::string text(std::string_view name) const { return values.get(name).string(); }
    void refuse(int resultCode) { code = resultCode; }  ///< whatever the handler has changed is taken back
    void reply(int command, Json data);                 ///< a command and its data, for the answer's list
    void push(int command, Json data) const;            ///< the same over the player's push channel
    std::int64_t now() const;
};

using Handler = std::function<void(Call&)>;
using Guard = Handler (*)(Handler);  ///< checks something before the handler runs, like signedIn

/// Joins the server by being defined. A route with {player} is answered for a player that exists, and when
/// the address carries a key, only to that player's session.
class Route {
public:
    Route(std::string_view methodAndPath, Handler handler);
    Route(std::string_view methodAndPath, Guard guard, Handler handler);

    static std::vector<std::string> all();  ///< commands too, as an answer names them in "RequestMethod"
};

/// The same for a command of the game's command request. Commands also come before the login, for player 0.
class Command {
public:
    Command(int id, Handler handler);
    Command(int id, Guard guard, Handler handler);
};

/// What goes wrong with the next requests whose path holds a text.
struct Fault {
    std::string path;
    int times = 1;
    double delay = 0;
    int status = 200;  ///< with another one the request is not carried out; 0 ends the connection without a word
    bool cut = false;
    bool damaged = false;  ///< half of the body is missing, and the answer still looks whole
};

/// How the server receives those who come.
struct Welcome {
    std::string commands;  ///< staff commands for each new player
    bool asStaff = false;  ///< everybody counts as staff, for as long as this server runs
};

std::string newKey();                                   ///< 32 letters and digits that nobody can guess
[[noreturn]] void definedTwice(std::string_view name);  ///< ends a program that has two things of one name

/// Carries out one request at a time, from any thread. Nothing is answered before the file holds what it has changed.
/// A request that comes again under the same "Idempotency-Key" gets the first answer, and is not carried out twice.
class Server : public Service {
public:
    /// The players' state lasts in the file; without a name it goes with the server. Time comes from its owner.
    Server(std::string file, std::function<std::int64_t()> now);
    ~Server() override;
    bool isUsable() const { return isUsable_; }  ///< false for a file that is damaged or in use: every request then fails

    Reply answer(const Request& request) override;
    void fail(Fault fault);
    void forgetFaults();
    void loseAnswersToChanges() { losesAnswers_ = true; }  ///< of every request that changes something; its retry is answered

    void setPackFolder(std::string folder) { packFolder_ = std::move(folder); }  ///< what it offers for download; before any request
    const std::string& getPackFolder() const { return packFolder_; }
    void setWelcome(Welcome welcome) { welcome_ = std::move(welcome); }
    const Welcome& getWelcome() const { return welcome_; }

    bool hasChannelAt(const std::string& target) const override { return target == "/erl/ws"; }
    void received(const std::shared_ptr<Channel>& channel, const std::string& message) override;
    void closed(const std::shared_ptr<Channel>& channel) override;
    void push(std::int64_t playerId, int command, Json data);
    void dropChannels();

    // For handlers, and for an owner that knows that no request is under way.
    std::int64_t now() const { return now_(); }
    bool hasPlayer(std::int64_t id) const;
    Json& player(std::int64_t id);              ///< to change it: a copy is kept meanwhile. Made when it is new
    Json& common() { return player(kCommon); }  ///< what lasts and belongs to no player
    const Json& look(std::int64_t id) const;    ///< at a player, which costs nothing; null when there is none
    const Json& lookAtCommon() const { return look(kCommon); }
    std::string openSession(std::int64_t playerId);  ///< its key; the one before ends
    bool save();

private:
    static constexpr std::int64_t kCommon = 0;  // the row that is no player's

    struct Push {
        std::int64_t playerId;
        std::string message;
    };
    /// What the request under way has to take back, or to send once it is saved.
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
    std::set<std::int64_t> unsaved_;  // rows that were handed out between requests, or only seen
    std::int64_t savedAt_ = 0;
    std::optional<Transaction> transaction_;
    std::vector<Fault> faults_;
    bool losesAnswers_ = false;
    std::vector<Connected> channels_;
    std::recursive_mutex mutex_;
};

}  // namespace server
