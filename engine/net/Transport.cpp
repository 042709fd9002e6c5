#include "engine/net/Transport.h"

#include "engine/net/NetTransport.h"
#include "engine/net/Reports.h"
#include "engine/net/Settings.h"
#include "engine/scene/Timing.h"

#include <algorithm>

namespace engine {
namespace {

std::unique_ptr<Transport>& chosen()
{
    static auto* transport = new std::unique_ptr<Transport>;
    return *transport;
}

}  // namespace

void Transport::use(std::unique_ptr<Transport> transport)
{
    const auto end = [] {
        if (chosen()) chosen()->endGame();
    };
    [[maybe_unused]] static const bool hearsOfEnds = (atEnd(end), true);
    chosen() = std::move(transport);
}

Transport& Transport::current()
{
    if (!chosen()) use(std::make_unique<NetTransport>());
    return *chosen();
}

void Transport::send(const HttpRequest& request, bool inTurn, Callback<void(const HttpAnswer&)> done)
{
    ++pending_;
    Callback<void(const HttpAnswer&)> ended = [this, inTurn, game = lifetime(), done = std::move(done)](const HttpAnswer& answer) {
        if (game.expired()) return;
        --pending_;
        if (inTurn) nextTurn();
        done(answer);
    };
    if (!inTurn) return start(request, std::move(ended));

    turns_.push_back({request, ended});
    if (turns_.size() == 1) start(request, std::move(ended));
}

void Transport::nextTurn()
{
    turns_.erase(turns_.begin());
    if (!turns_.empty()) start(turns_.front().request, turns_.front().ended);
}

void Transport::endGame()
{
    lifetime_ = std::make_shared<bool>();
    turns_.clear();
    downloads_.clear();
    pending_ = 0;
}

std::unique_ptr<Download> Transport::download(const std::string& address, const std::string& target, bool resume)
{
    std::erase_if(downloads_, [](const auto& each) { return !each->isPending(); });
    const auto reports = downloads_.emplace_back(std::make_shared<net::DownloadReports>(lifetime()));
    fetch(address, target, resume, reports);
    return reports->makeHandle();
}

int Transport::pending() const { return pending_ + int(std::ranges::count_if(downloads_, &net::DownloadReports::isPending)); }

std::unique_ptr<WebSocket> WebSocket::connect(std::string_view address)
{
    std::string wire = net::addressOnTheWire(address);
    if (wire.starts_with("http://") || wire.starts_with("https://")) wire.replace(0, 4, "ws");
    return Transport::current().connect(wire);
}

std::unique_ptr<Download> Download::start(const std::string& address, const std::string& target, bool resume)
{
    return Transport::current().download(net::addressOnTheWire(address), target, resume);
}

}  // namespace engine
