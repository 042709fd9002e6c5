#include "desktop/LocalServer.h"

#include "engine/core/Random.h"

#include <map>

namespace desktop {
namespace {

class PeerChannel : public server::Channel {
public:
    explicit PeerChannel(std::shared_ptr<engine::LocalPeer> peer) : peer_(std::move(peer)) {}
    void send(const std::string& bytes) override { peer_->send(bytes); }
    void drop() override { peer_->drop(); }

private:
    std::shared_ptr<engine::LocalPeer> peer_;
};

engine::LocalAnswer answer(server::Service& server, const engine::HttpRequest& request)
{
    const bool isGet = request.method == engine::HttpRequest::Method::Get;
    const server::Reply reply = server.answer({isGet ? "GET" : "POST", request.address, request.body, request.headers});
    engine::LocalAnswer result;
    result.delay = reply.delay;
    result.truncated = reply.cut;
    result.answer.status = reply.status;
    for (const std::string& line : reply.headers) result.answer.headers += line + "\r\n";
    result.answer.headers += "Content-Length: " + std::to_string(reply.size()) + "\r\n";
    result.answer.body = reply.content();
    return result;
}

}  // namespace

engine::LocalServerFunctions localServer(server::Service& server)
{
    const auto channels = std::make_shared<std::map<engine::LocalPeer*, std::shared_ptr<PeerChannel>>>();
    engine::LocalServerFunctions functions;
    functions.answer = [&server](const engine::HttpRequest& request) { return answer(server, request); };
    functions.opened = [&server, channels](const std::string& address, std::shared_ptr<engine::LocalPeer> peer) {
        if (!server.hasChannelAt(server::Request{"GET", address}.target())) return false;
        (*channels)[peer.get()] = std::make_shared<PeerChannel>(peer);
        return true;
    };
    functions.received = [&server, channels](engine::LocalPeer& peer, const std::string& bytes) {
        const auto channel = channels->find(&peer);
        if (channel != channels->end()) server.received(std::shared_ptr<server::Channel>(channel->second), bytes);
    };
    functions.closed = [&server, channels](engine::LocalPeer& peer) {
        const auto channel = channels->find(&peer);
        if (channel == channels->end()) return;
        server.closed(channel->second);
        channels->erase(channel);
    };
    return functions;
}

engine::Callback<double()> slowLine(unsigned seed)
{
    constexpr float kLongestWay = 1.5f;
    return [chance = engine::Random(seed)]() mutable { return chance.real(0, kLongestWay); };
}

}  // namespace desktop
