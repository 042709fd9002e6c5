/*
 * Hands requests and downloads to a CurlWorker and WebSockets to LwsSockets, both created with the
 * transport. The answer to a request is posted and then looks up its callback, whereas downloads
 * and sockets report through objects of their own.
 */
#include "engine/net/NetTransport.h"

#include "engine/net/CurlWorker.h"
#include "engine/net/LwsSockets.h"
#include "engine/scene/Timing.h"

#include <cstdlib>

namespace engine {

NetTransport::NetTransport() : worker_(std::make_unique<net::CurlWorker>()), sockets_(std::make_unique<net::LwsSockets>())
{
    // Registered after the libraries have started, so that the threads end before those are destroyed.
    [[maybe_unused]] static const int registered = std::atexit([] { Transport::use(nullptr); });
}

NetTransport::~NetTransport() = default;

void NetTransport::start(const HttpRequest& request, Ended ended)
{
    const std::weak_ptr<Ended> waiting = callbacks_.emplace_back(std::make_shared<Ended>(std::move(ended)));
    worker_->send(request, [this, waiting](HttpAnswer answer) {
        post([this, waiting, answer = std::move(answer)] {
            const auto callback = waiting.lock();
            // Must come before any use of this: the callbacks are destroyed with the transport, so
            // a failed lock also means that the pointer may dangle.
            if (!callback) return;
            std::erase(callbacks_, callback);
            (*callback)(answer);
        });
    });
}

void NetTransport::fetch(const std::string& address, const std::string& target, bool resume, std::shared_ptr<net::DownloadReports> reports)
{
    worker_->fetch(address, target, resume, std::move(reports));
}

std::unique_ptr<WebSocket> NetTransport::connect(const std::string& address) { return sockets_->connect(address, lifetime()); }

}  // namespace engine
