#pragma once

#include "engine/net/Transport.h"

namespace engine {

namespace net {
class CurlWorker;
class LwsSockets;
}  // namespace net

/// The network. Requests and downloads share a thread, and each WebSocket has its own.
class NetTransport : public Transport {
public:
    NetTransport();
    ~NetTransport() override;
    std::unique_ptr<WebSocket> connect(const std::string& address) override;

private:
    using Ended = Callback<void(const HttpAnswer&)>;

    void start(const HttpRequest& request, Ended ended) override;
    void fetch(const std::string& address, const std::string& target, bool resume, std::shared_ptr<net::DownloadReports> reports) override;

    std::vector<std::shared_ptr<Ended>> callbacks_;  // they hold game objects, so other threads must not own them
    std::unique_ptr<net::CurlWorker> worker_;
    std::unique_ptr<net::LwsSockets> sockets_;
};

}  // namespace engine
