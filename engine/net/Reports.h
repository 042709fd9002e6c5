#pragma once

#include "engine/net/Download.h"
#include "engine/net/WebSocket.h"

#include <atomic>

/// Reports from any thread to an object that its owner may destroy at any moment.
namespace engine::net {

/// Reports end together with the transport, which owns this object.
using Lifetime = std::weak_ptr<const void>;

class DownloadReports : public std::enable_shared_from_this<DownloadReports> {
public:
    explicit DownloadReports(Lifetime transport) : transport_(std::move(transport)) {}

    std::unique_ptr<Download> makeHandle();  ///< the object for the owner
    bool isCancelled() const { return cancelled_; }
    bool isPending() const { return handle_ != nullptr; }  ///< on the main thread

    void progress(std::int64_t received, std::int64_t total);  ///< reported at most once per frame, with the latest figures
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

    void sendTo(WebSocket* socket) { socket_ = socket; }  ///< on the main thread; null also stops reports that are already posted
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
