#pragma once

#include "engine/net/Download.h"
#include "engine/net/WebSocket.h"

#include <atomic>

/// The way from whoever does the work, on any thread, to an object that its asker may destroy at any moment.
namespace engine::net {

/// Reports end when the transport does, which holds the other end of this.
using Lifetime = std::weak_ptr<const void>;

class DownloadReports : public std::enable_shared_from_this<DownloadReports> {
public:
    explicit DownloadReports(Lifetime transport) : transport_(std::move(transport)) {}

    std::unique_ptr<Download> makeHandle();  ///< what the asker owns
    bool isCancelled() const { return cancelled_; }
    bool isPending() const { return handle_ != nullptr; }  ///< on the main thread

    void progress(std::int64_t received, std::int64_t total);  ///< once a frame at most: the latest figures win
    void end(Download::Result result);

private:
    class Handle;

    Lifetime transport_;
    Download* handle_ = nullptr;
    std::atomic<bool> cancelled_ = false;
    std::atomic<bool> progressIsPosted_ = false;
    std::atomic<std::int64_t> received_ = 0;
    std::atomic<std::int64_t> total_ = 0;
};

class SocketReports : public std::enable_shared_from_this<SocketReports> {
public:
    explicit SocketReports(Lifetime transport) : transport_(std::move(transport)) {}

    void sendTo(WebSocket* socket) { socket_ = socket; }  ///< on the main thread; null silences what is already posted too
    WebSocket::State state() const { return state_; }

    void opened();
    void received(std::string bytes);
    void closing();
    void ended(bool inOrder);  ///< only the first end counts

private:
    void report(Callback<void(WebSocket&)> what);

    Lifetime transport_;
    WebSocket* socket_ = nullptr;
    std::atomic<WebSocket::State> state_ = WebSocket::State::Connecting;
};

}  // namespace engine::net
