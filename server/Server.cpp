#include "server/Server.h"

#include "server/Away.h"

#include <openssl/rand.h>
#include <algorithm>

#include <charconv>
#include <cstdio>
#include <utility>

namespace server {
namespace {

constexpr int kNotSaved = 1006;
constexpr int kFault = 5000;
constexpr int kSessionEnded = 10002;
constexpr std::size_t kEndedSessions = 20;         // remembered for each player
constexpr std::int64_t kSecondsBetweenSaves = 60;  // when players have only been seen
constexpr const char* kJsonType = "Content-Type: application/json";
constexpr std::string_view kCommandRoute = "POST erl/cmd/{player}/";

struct Entry {
    std::string pattern;              // as written, for the envelope
    std::vector<std::string> pieces;  // the method, then the path's names
    Handler handler;
};

std::vector<Entry>& routes()
{
    static std::vector<Entry> list;
    return list;
}

std::vector<std::string> cut(std::string_view text, std::string_view separators)
{
    std::vector<std::string> pieces;
    while (!text.empty()) {
        const auto end = std::min(text.find_first_of(separators), text.size());
        if (end > 0) pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return pieces;
}

/// "%20" becomes a space. A plus stays a plus, because large numbers contain it.
std::string decoded(std::string_view text)
{
    std::string result;
    while (!text.empty()) {
        const char* digits = text.data() + 1;
        unsigned char letter = 0;
        const bool isCoded = text.front() == '%' && text.size() > 2 && std::from_chars(digits, digits + 2, letter, 16).ptr == digits + 2;
        result += isCoded ? char(letter) : text.front();
        text.remove_prefix(isCoded ? 3 : 1);
    }
    return result;
}

std::int64_t wholeNumber(const std::string& text) { return std::strtoll(text.c_str(), nullptr, 10); }

bool isPlace(std::string_view piece) { return piece.starts_with('{'); }

bool fits(const Entry& entry, const std::vector<std::string>& pieces)
{
    return std::ranges::equal(entry.pieces, pieces, [](const auto& own, const auto& asked) { return isPlace(own) || own == asked; });
}

/// The route that matches most names of the path: "Delete/All/{player}" is preferred to "Delete/{player}/{mail}".
const Entry* findRoute(const std::vector<std::string>& pieces)
{
    const Entry* best = nullptr;
    auto fewest = pieces.size() + 1;
    for (const Entry& entry : routes()) {
        const auto places = static_cast<std::size_t>(std::ranges::count_if(entry.pieces, isPlace));
        if (places >= fewest || !fits(entry, pieces)) continue;
        best = &entry;
        fewest = places;
    }
    return best;
}

/// The query's values, and those for the route's {names}.
Json valuesOf(const Entry& route, const std::vector<std::string>& pieces, std::string_view query)
{
    Json values = Json::object();
    for (const std::string& pair : cut(query, "&")) {
        const auto equals = std::min(pair.find('='), pair.size());
        values[decoded(pair.substr(0, equals))] = decoded(pair.substr(std::min(equals + 1, pair.size())));
    }
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const std::string_view place = route.pieces[i];
        if (isPlace(place)) values[place.substr(1, place.size() - 2)] = pieces[i];
    }
    return values;
}

/// False for web pages: they can send to this computer through a domain of their own.
bool isFromKeeper(const Request& request)
{
    const std::string host = request.header("Host");
    const std::string name = host.substr(0, host.rfind(':'));
    return host.empty() || name == "127.0.0.1" || name == "localhost";
}

std::string commandMessage(Json list) { return Json{{"ResultCode", 0}, {"ResponseList", std::move(list)}}.text(); }

}  // namespace

std::string newKey()
{
    unsigned char chance[32];
    if (RAND_bytes(chance, sizeof chance) != 1) std::abort();
    std::string key;
    for (const unsigned char byte : chance) key += "0123456789abcdef"[byte & 15];
    return key;
}

void definedTwice(std::string_view name)
{
    std::fprintf(stderr, "server: %s is defined twice\n", std::string(name).c_str());
    std::abort();
}

Route::Route(std::string_view methodAndPath, Handler handler)
{
    Entry entry = {std::string(methodAndPath), cut(methodAndPath, " /"), std::move(handler)};
    const auto isAlike = [](const std::string& a, const std::string& b) { return a == b || (isPlace(a) && isPlace(b)); };
    for (const Entry& other : routes()) {
        if (std::ranges::equal(other.pieces, entry.pieces, isAlike)) definedTwice(methodAndPath);
    }
    routes().push_back(std::move(entry));
}

Route::Route(std::string_view methodAndPath, Guard guard, Handler handler) : Route(methodAndPath, guard(std::move(handler))) {}

std::vector<std::string> Route::all()
{
    std::vector<std::string> patterns;
    for (const Entry& route : routes()) patterns.push_back(route.pattern);
    return patterns;
}

Command::Command(int id, Guard guard, Handler handler) : Command(id, guard(std::move(handler))) {}

Command::Command(int id, Handler handler) { Route(std::string(kCommandRoute) + std::to_string(id), std::move(handler)); }

std::int64_t Call::number(std::string_view name) const { return wholeNumber(text(name)); }

void Call::reply(int command, Json data) { list.add(Json::list({command, std::move(data)})); }

void Call::push(int command, Json data) const { server.push(playerId, command, std::move(data)); }

std::int64_t Call::now() const { return server.now(); }

Server::Server(std::string file, std::function<std::int64_t()> now) : now_(std::move(now))
{
    auto rows = store_.open(file);
    isUsable_ = rows.has_value();
    if (rows) rows_ = std::move(*rows);
}

Server::~Server() { save(); }

bool Server::save()
{
    const std::lock_guard lock(mutex_);
    std::map<std::int64_t, const Json*> rows;
    for (const std::int64_t id : unsaved_) rows[id] = &rows_[id];
    if (!store_.write(rows)) return false;
    store_.emptyLog();
    unsaved_.clear();
    savedAt_ = now();
    return true;
}

bool Server::hasPlayer(std::int64_t id) const { return id != kCommon && rows_.contains(id) && !rows_.at(id).members().empty(); }
bool Server::wasDeleted(std::int64_t id) const { return id != kCommon && rows_.contains(id) && !hasPlayer(id); }

Json& Server::player(std::int64_t id)
{
    Json& player = rows_.try_emplace(id, Json::object()).first->second;
    if (transaction_)
        transaction_->before.try_emplace(id, player);
    else
        unsaved_.insert(id);
    return player;
}

const Json& Server::look(std::int64_t id) const
{
    static const Json nobody;
    const auto player = rows_.find(id);
    return player == rows_.end() ? nobody : player->second;
}

bool Server::isSession(std::int64_t playerId, const Json& key) const
{
    return !key.isNull() && hasPlayer(playerId) && key == rows_.at(playerId).get("Session");
}

bool Server::wasSession(std::int64_t playerId, const Json& key) const
{
    return std::ranges::count(look(playerId).get("EndedSessions").items(), key) > 0;
}

std::string Server::openSession(std::int64_t playerId)
{
    Json& row = player(playerId);
    if (const Json last = row.get("Session"); !last.isNull()) {
        auto& ended = row["EndedSessions"].items();
        ended.push_back(last);
        if (ended.size() > kEndedSessions) ended.erase(ended.begin());
    }
    return (row["Session"] = newKey()).string();
}

void Server::forgetFaults()
{
    const std::lock_guard lock(mutex_);
    faults_.clear();
}

std::optional<Fault> Server::nextFault(const Request& request)
{
    const std::lock_guard lock(mutex_);
    const auto fault =
        std::ranges::find_if(faults_, [&](const Fault& each) { return request.target().find(each.path) != std::string::npos; });
    if (fault == faults_.end()) return {};
    const Fault next = *fault;
    if (--fault->times <= 0) faults_.erase(fault);
    return next;
}

Reply Server::answer(const Request& request)
{
    const auto fault = nextFault(request);
    if (!fault) return answerSoundly(request);
    Reply reply = fault->status == 200 ? answerSoundly(request) : Reply{fault->status, "<html>error</html>"};
    reply.delay = fault->delay;
    reply.cut = fault->cut;
    if (fault->damaged) {
        reply.body.resize(reply.body.size() / 2);
        reply.filePart.size /= 2;
    }
    return reply;
}

Reply Server::answerSoundly(const Request& request)
{
    std::unique_lock lock(mutex_);
    if (!isUsable_) return {503, "the state can't be used"};
    if (request.body.size() > kLargestBody) return {413, "too large"};
    const std::string target = request.target();
    const std::string path = target.substr(0, target.find('?'));
    std::vector<std::string> pieces = {request.method};
    for (const std::string& piece : cut(path, "/")) pieces.push_back(decoded(piece));
    const Entry* route = findRoute(pieces);
    if (!route) {
        std::fprintf(stderr, "server: no route for %s %s\n", request.method.c_str(), path.c_str());
        return {404, "no such route"};
    }
    if (route->pieces[1] == "local" && !isFromKeeper(request)) return {403, "only for this computer's own tools"};

    const Json values = valuesOf(*route, pieces, target.substr(std::min(path.size() + 1, target.size())));
    const Json& key = values.get(values.get("userkey").isNull() ? "userKey" : "userkey");  // the league has both spellings
    const std::int64_t id = wholeNumber(values.get("player").string());
    Json nobody;
    Call call{*this, id, hasPlayer(id) ? rows_[id] : nobody, Json::parse(request.body), isSession(id, key), request.origin(), values};

    // Requests without a player share the saved answers of their path, so that new players don't lose theirs to other requests.
    const std::int64_t asker = id != 0 ? id : -std::int64_t(std::hash<std::string>()(path) >> 1);
    const Store::Answer repetition{asker, request.header("Idempotency-Key"), ""};
    const bool needsNoPlayer = values.get("player").isNull() || (id == 0 && route->pattern.starts_with(kCommandRoute));
    const bool isAdmitted = needsNoPlayer || (hasPlayer(id) && (key.isNull() || call.hasSession));
    if (isAdmitted || !hasPlayer(id)) {  // also finds the answer to the player's own deletion
        if (const auto first = store_.findAnswer(asker, repetition.key)) return {200, *first, {kJsonType}};
    }
    if (!isAdmitted) {
        call.refuse(kSessionEnded);
        // A game that logs in again drops its old key. One that still has it runs on another device.
        if (wasSession(id, key)) call.reference = "OtherDevice";
    }
    const bool hasChanged = isAdmitted && carryOut(route->handler, call, route->pattern, repetition);
    if (call.missing) return {404, "no such file"};
    if (!call.file.empty()) {
        lock.unlock();
        return fileReply(request, call.file);
    }
    return {.body = envelope(call, route->pattern), .headers = {kJsonType}, .cut = hasChanged && losesAnswers_};
}

/// All or nothing: after a refusal, or if the state can't be saved, everything is as it was. Returns whether anything has changed.
bool Server::carryOut(const Handler& handler, Call& call, std::string_view route, Store::Answer answer)
{
    transaction_.emplace();
    if (hasPlayer(call.playerId)) player(call.playerId);
    try {
        handler(call);
    } catch (const std::exception& fault) {
        std::fprintf(stderr, "server: %s has failed: %s\n", std::string(route).c_str(), fault.what());
        call.refuse(kFault);
    }
    Transaction done = *std::exchange(transaction_, std::nullopt);

    const auto changed = changedSince(done.before);
    if (call.code == 0 && !changed.empty()) {
        answer.body = envelope(call, route);
        if (!store_.write(changed, answer.key.empty() ? nullptr : &answer)) call.refuse(kNotSaved);
    }
    if (call.code != 0) {
        for (auto& [id, row] : done.before) rows_[id] = std::move(row);
        call.object = nullptr;
        call.list = call.listOfRefusal;
        return false;
    }
    for (const auto& [id, row] : changed) unsaved_.erase(id);
    for (const Push& push : done.pushes) send(push);
    return !changed.empty();
}

/// A new "Seen" doesn't count as a change: it is saved with the next one, or after a heartbeat.
std::map<std::int64_t, const Json*> Server::changedSince(const Store::Rows& before)
{
    const auto isSame = [](const auto& a, const auto& b) { return a.first == b.first && (a.first == "Seen" || a.second == b.second); };
    std::map<std::int64_t, const Json*> changed;
    for (const auto& [id, old] : before) {
        const Json& row = rows_[id];
        if (!std::ranges::equal(row.members(), old.members(), isSame)) changed[id] = &row;
        if (row.get("Seen") != old.get("Seen")) unsaved_.insert(id);
    }
    return changed;
}

std::string Server::envelope(const Call& call, std::string_view route) const
{
    return Json{{"RequestMethod", std::string(route)}, {"ResultCode", call.code},       {"EventState", call.eventState},
                {"ResultReference", call.reference},   {"ResponseObject", call.object}, {"ResponseList", call.list}}
        .text();
}

void Server::fail(Fault fault)
{
    const std::lock_guard lock(mutex_);
    faults_.push_back(std::move(fault));
}

void Server::received(const std::shared_ptr<Channel>& channel, const std::string& message)
{
    constexpr int kLogin = 10007;
    if (message.size() > kLargestBody) return channel->drop();
    const Json command = Json::parse(message);
    const std::lock_guard lock(mutex_);
    if (command.numberAt("Cmd") != kLogin) return heard(channel);

    const std::int64_t id = command.get("Data").numberAt("UserId");
    if (!isSession(id, command.get("Data").get("UserKey"))) return channel->drop();
    // A player who reconnects has lost the old channel, even if the server hasn't noticed yet.
    for (const Connected& each : std::vector(channels_)) {
        if (each.playerId == id && each.channel != channel) each.channel->drop();
    }
    std::erase_if(channels_, [&](const Connected& each) { return each.playerId == id || each.channel == channel; });
    channels_.push_back({channel, id, command.get("Data").get("UserKey")});
    channel->keep();
}

/// A heartbeat shows that the player is still there. The time away counts from the last one.
void Server::heard(const std::shared_ptr<Channel>& channel)
{
    const auto known = std::ranges::find(channels_, channel, &Connected::channel);
    if (known == channels_.end() || !isSession(known->playerId, known->key)) return channel->drop();
    noteSeen(player(known->playerId), now());
    if (std::abs(now() - savedAt_) >= kSecondsBetweenSaves) save();
}

void Server::closed(const std::shared_ptr<Channel>& channel)
{
    const std::lock_guard lock(mutex_);
    std::erase_if(channels_, [&](const Connected& each) { return each.channel == channel; });
}

void Server::push(std::int64_t playerId, int command, Json data)
{
    const std::lock_guard lock(mutex_);
    Push push = {playerId, commandMessage(Json::list({Json::list({command, std::move(data)})}))};
    if (!transaction_) return send(push);
    transaction_->pushes.push_back(std::move(push));
}

void Server::send(const Push& push)
{
    for (const Connected& each : std::vector(channels_)) {
        if (each.playerId == push.playerId && isSession(push.playerId, each.key)) each.channel->send(push.message);
    }
}

void Server::dropChannels()
{
    const std::lock_guard lock(mutex_);
    for (const Connected& each : std::exchange(channels_, {})) each.channel->drop();
}

}  // namespace server
