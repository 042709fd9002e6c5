#pragma once

#include "engine/net/Download.h"
#include "engine/net/Http.h"
#include "engine/net/WebSocket.h"

namespace engine {

namespace net {
class DownloadReports;
}

/// Transports requests, connections and downloads: over the network, or to a server inside the program.
/// When it is destroyed or the game ends, unfinished work is dropped without callbacks.
class Transport {
public:
    static void use(std::unique_ptr<Transport> transport);  ///< the default is the network
    static Transport& current();

    virtual ~Transport() = default;
    void send(const HttpRequest& request, bool inTurn, Callback<void(const HttpAnswer&)> done);
    virtual std::unique_ptr<WebSocket> connect(const std::string& address) = 0;
    std::unique_ptr<Download> download(const std::string& address, const std::string& target, bool resume);

    /// The number of requests and downloads whose end hasn't been reported yet.
    int pending() const;

protected:
    std::weak_ptr<const void> lifetime() const { return lifetime_; }

private:
    struct Turn {
        HttpRequest request;
        Callback<void(const HttpAnswer&)> ended;
    };

    /// Calls back once, on the main thread and in a later frame, unless the transport has been destroyed by then.
    virtual void start(const HttpRequest& request, Callback<void(const HttpAnswer&)> ended) = 0;
    virtual void fetch(const std::string& address, const std::string& target, bool resume,
                       std::shared_ptr<net::DownloadReports> reports) = 0;
    void nextTurn();
    void endGame();

    std::vector<Turn> turns_;  // the first one has been sent
    int pending_ = 0;
    std::vector<std::shared_ptr<net::DownloadReports>> downloads_;
    std::shared_ptr<const void> lifetime_ = std::make_shared<bool>();
};

}  // namespace engine
