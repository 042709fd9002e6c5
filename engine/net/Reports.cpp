/*
 * Carries events from other threads to a Download or WebSocket on the main thread. The methods
 * update atomics and post a function, which checks only when it runs whether the receiver and the
 * transport still exist. Receivers are plain pointers without a lock, so they must be set, cleared
 * and used on the main thread.
 */
#include "engine/net/Reports.h"

#include "engine/scene/Timing.h"

namespace engine::net {

class DownloadReports::Handle : public Download {
public:
    explicit Handle(std::shared_ptr<DownloadReports> reports) : reports_(std::move(reports)) { reports_->handle_ = this; }
    ~Handle() override
    {
        reports_->handle_ = nullptr;
        reports_->cancelled_ = true;
    }

private:
    std::shared_ptr<DownloadReports> reports_;
};

std::unique_ptr<Download> DownloadReports::makeHandle() { return std::make_unique<Handle>(shared_from_this()); }

void DownloadReports::progress(std::int64_t received, std::int64_t total)
{
    received_ = received;
    total_ = total;
    if (progressIsPosted_.exchange(true)) return;
    post([self = shared_from_this()] {
        // Cleared before the figures are read, so that newer ones arriving now cause another post
        // instead of being lost.
        self->progressIsPosted_ = false;
        if (self->handle_ && !self->transport_.expired()) self->handle_->onProgress(self->received_, self->total_);
    });
}

void DownloadReports::end(Download::Result result)
{
    post([self = shared_from_this(), result] {
        // Cleared before the call, so a second end or late progress reports nothing.
        if (self->handle_ && !self->transport_.expired()) std::exchange(self->handle_, nullptr)->onEnd(result);
    });
}

void SocketReports::report(Callback<void(WebSocket&)> what)
{
    if (transport_.expired()) return;
    post([self = shared_from_this(), what = std::move(what)] {
        if (self->socket_ && !self->transport_.expired()) what(*self->socket_);
    });
}

void SocketReports::opened()
{
    auto expected = WebSocket::State::Connecting;
    // If the socket was closed first, the state is no longer Connecting and onOpen isn't called.
    if (state_.compare_exchange_strong(expected, WebSocket::State::Open)) report([](WebSocket& socket) { socket.onOpen(); });
}

void SocketReports::received(std::string bytes)
{
    if (state_ == WebSocket::State::Open) report([bytes = std::move(bytes)](WebSocket& socket) { socket.onMessage(bytes); });
}

void SocketReports::closing()
{
    auto before = state_.load();
    // A failed exchange loads the current state into before, so Closed is never turned back into
    // Closing.
    while (before != WebSocket::State::Closed && !state_.compare_exchange_weak(before, WebSocket::State::Closing)) {
    }
}

void SocketReports::ended(bool inOrder)
{
    if (state_.exchange(WebSocket::State::Closed) == WebSocket::State::Closed) return;
    report([inOrder](WebSocket& socket) { inOrder ? socket.onClose() : socket.onError(); });
}

}  // namespace engine::net
