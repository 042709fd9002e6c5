#pragma once

#include "server/Service.h"
#include "server/Wire.h"

#include <atomic>
#include <chrono>
#include <mutex>

namespace server {

/// Talks to one client: answers its requests one by one, or becomes a WebSocket when a request asks for that.
class Connection : public Channel, public std::enable_shared_from_this<Connection> {
public:
    Connection(int socket, Service& service) : wire_(socket), service_(service) {}

    void serve(ssl_ctx_st* encryption);  ///< returns when the connection has ended

    /// When the client last sent or received something; in the far future while an answer is being prepared. A channel's messages count
    /// only once it is kept.
    std::chrono::steady_clock::time_point heardAt() const { return heardAt_; }
    bool isAnswered() const { return isAnswered_; }  ///< an answer is being sent; the client may receive it slowly
    bool isKept() const { return isKept_; }
    void leave() { isLeaving_ = true; }  ///< after the next answer
    bool isLeaving() const { return isLeaving_; }

    void send(const std::string& bytes) override;
    void drop() override;
    void close() override;
    void keep() override { isKept_ = true; }

private:
    int readRequest(std::string_view scheme, Request& request);
    bool writeReply(const Reply& reply);

    void serveChannel(const std::string& key);
    bool readFrame(std::string& message);
    bool writeWaitingFrames();
    void enqueue(std::string frame);

    Wire wire_;
    Service& service_;
    std::atomic<std::chrono::steady_clock::time_point> heardAt_ = std::chrono::steady_clock::now();
    std::atomic<bool> isAnswered_ = false;
    std::atomic<bool> isKept_ = false;
    std::atomic<bool> isLeaving_ = false;
    std::mutex mutex_;
    std::string waitingFrames_;
};

}  // namespace server
