#include "server/Server.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <utility>

namespace server {
namespace {

constexpr int kSessionEnded = 10002;

struct Entry {
    std::string pattern;               // as written, for the envelope
    std::vector<std::string> pieces;   // the method, then the path's names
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

/// "%20" is a blank; a plus stays one, because large numbers are written with it.
std::string decoded(std::string_view text)
{
    std::string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto digit = [&](std::size_t at) {
            const auto place = at < text.size() ? std::string_view("0123456789ABCDEFabcdef").find(text[at]) : std::string_view::npos;
            return place == std::string_view::npos ? -1 : static_cast<int>(place < 16 ? place : place - 6);
        };
        if (text[i] == '%' && digit(i + 1) >= 0 && digit(i + 2) >= 0) {
            result += static_cast<char>(digit(i + 1) * 16 + digit(i + 2));
            i += 2;
        } else {
            result += text[i];
        }
    }
    return result;
}

std::int64_t wholeNumber(const std::string& text)
{
    return std::strtoll(text.c_str(), nullptr, 10);
}

bool isPlace(std::string_view piece)
{
    return piece.starts_with('{');
}

bool fits(const Entry& entry, const std::vector<std::string>& pieces)
{
    return std::ranges::equal(entry.pieces, pieces, [](const auto& own, const auto& asked) { return isPlace(own) || own == asked; });
}

/// The route that names most of the path: "Delete/All/{player}" goes before "Delete/{player}/{mail}".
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

/// The address without "scheme://host".
std::string_view pathOf(std::string_view address)
{
    const auto host = address.find("://");
    if (host != std::string_view::npos) address.remove_prefix(std::min(address.find('/', host + 3), address.size()));
    return address;
}

std::string commandMessage(Json list)
{
    return Json{{"ResultCode", 0}, {"ResponseList", std::move(list)}}.text();
}

}  // namespace

Route::Route(std::string_view methodAndPath, Handler handler)
{
    routes().push_back({std::string(methodAndPath), cut(methodAndPath, " /"), std::move(handler)});
}

Command::Command(int id, Handler handler)
{
    Route("POST erl/cmd/{player}/" + std::to_string(id), std::move(handler));
}

std::int64_t Call::number(std::string_view name) const
{
    return wholeNumber(text(name));
}

void Call::reply(int command, Json data)
{
    list.add(Json::list({command, std::move(data)}));
}

void Call::push(int command, Json data) const
{
    server.push(playerId, command, std::move(data));
}

std::int64_t Call::now() const
{
    return server.now();
}

Server::Server(std::string file, std::function<std::int64_t()> now) : file_(std::move(file)), now_(std::move(now))
{
    std::ifstream stored(file_, std::ios::binary);
    std::ostringstream content;
    if (stored) content << stored.rdbuf();
    state_ = Json::parse(content.str());
}

Server::~Server()
{
    save();
}

void Server::save()
{
    const std::lock_guard lock(mutex_);
    savedAt_ = now_();
    if (file_.empty()) return;
    const std::string unfinished = file_ + ".new";
    {
        std::ofstream file(unfinished, std::ios::binary);
        file << state_.text();
        if (!file.flush()) {
            std::fprintf(stderr, "server: %s can't be written\n", unfinished.c_str());
            return;
        }
    }
    std::error_code error;
    std::filesystem::rename(unfinished, file_, error);
    if (error) std::fprintf(stderr, "server: %s: %s\n", file_.c_str(), error.message().c_str());
}

Json& Server::player(std::int64_t id)
{
    Json& player = state_["Players"][id];
    if (player.isNull()) player = Json::object();
    return player;
}

bool Server::isSession(std::int64_t playerId, const Json& key) const
{
    return !key.isNull() && key == state_.get("Common").get("Sessions").get(std::to_string(playerId)).get("Key");
}

std::string Server::openSession(std::int64_t playerId)
{
    Json& session = common()["Sessions"][playerId];
    const std::int64_t count = session.get("Count").number() + 1;
    session["Count"] = count;
    session["Key"] = "local" + std::to_string(playerId) + "x" + std::to_string(count);
    return session.get("Key").string();
}

Reply Server::answer(const Request& request)
{
    const std::lock_guard lock(mutex_);
    const auto fault = std::ranges::find_if(faults_, [&](const Fault& each) { return request.address.find(each.path) != std::string::npos; });
    if (fault == faults_.end()) return answerSoundly(request);

    const Fault now = *fault;
    if (--fault->times <= 0) faults_.erase(fault);
    Reply reply = now.status == 200 ? answerSoundly(request) : Reply{now.status, "<html>error</html>"};
    reply.delay = now.delay;
    reply.cut = now.cut;
    if (now.damaged) reply.body.resize(reply.body.size() / 2);
    return reply;
}

Reply Server::answerSoundly(const Request& request)
{
    const auto parts = cut(pathOf(request.address), "?");
    std::vector<std::string> pieces = {request.method};
    if (!parts.empty()) {
        for (const auto& piece : cut(parts[0], "/")) pieces.push_back(decoded(piece));
    }
    const Entry* route = findRoute(pieces);
    if (!route) {
        std::fprintf(stderr, "server: no route for %s %s\n", request.method.c_str(), request.address.c_str());
        return {404, "no such route"};
    }

    Json values = Json::object();
    for (const auto& pair : cut(parts.size() > 1 ? parts[1] : "", "&")) {
        const auto equals = std::min(pair.find('='), pair.size());
        values[decoded(pair.substr(0, equals))] = decoded(std::string_view(pair).substr(std::min(equals + 1, pair.size())));
    }
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const std::string& place = route->pieces[i];
        if (isPlace(place)) values[std::string_view(place).substr(1, place.size() - 2)] = pieces[i];
    }

    const std::int64_t playerId = wholeNumber(values.get("player").string());
    const Json key = values.get("userKey");
    const bool known = playerId && !state_.get("Players").get(std::to_string(playerId)).isNull();
    Json nobody;
    Call call{*this, playerId, known ? player(playerId) : nobody, Json::parse(request.body), std::move(values)};
    if (playerId && (!known || (!key.isNull() && !isSession(playerId, key)))) call.refuse(kSessionEnded);
    else route->handler(call);

    if (request.method != "GET" && now_() != savedAt_) save();
    return {200, call.file.empty() ? envelope(call, route->pattern) : std::move(call.file)};
}

std::string Server::envelope(const Call& call, std::string_view route) const
{
    return Json{{"RequestMethod", std::string(route)}, {"ResultCode", call.code}, {"EventState", call.eventState},
                {"ResultReference", call.reference}, {"ResponseObject", call.object}, {"ResponseList", call.list}}.text();
}

void Server::fail(Fault fault)
{
    const std::lock_guard lock(mutex_);
    faults_.push_back(std::move(fault));
}

void Server::received(const std::shared_ptr<Channel>& channel, const std::string& message)
{
    constexpr int kLogin = 10007;
    const Json command = Json::parse(message);
    if (command.get("Cmd").number() != kLogin) return;

    const std::lock_guard lock(mutex_);
    const std::int64_t id = command.get("Data").get("UserId").number();
    if (!isSession(id, command.get("Data").get("UserKey"))) return channel->drop();
    closed(channel);
    channels_.push_back({channel, id});
}

void Server::closed(const std::shared_ptr<Channel>& channel)
{
    const std::lock_guard lock(mutex_);
    std::erase_if(channels_, [&](const Connected& each) { return each.channel == channel; });
}

void Server::push(std::int64_t playerId, int command, Json data)
{
    const std::lock_guard lock(mutex_);
    const std::string message = commandMessage(Json::list({Json::list({command, std::move(data)})}));
    for (const Connected& each : std::vector(channels_)) {
        if (each.playerId == playerId) each.channel->send(message);
    }
}

void Server::dropChannels()
{
    const std::lock_guard lock(mutex_);
    for (const Connected& each : std::exchange(channels_, {})) each.channel->drop();
}

}  // namespace server
