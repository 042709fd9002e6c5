#pragma once

#include "engine/scene/Events.h"
#include "net/ErrorHelper.h"
#include "net/ServerRequest.h"

#include <vector>

/// A request whose connection failed, as the event "RetryRequest" carries it.
class RetryRecord : public engine::Object {
public:
    explicit RetryRecord(ServerRequest* request) : request(request) {}

    const int errorCode = common::NetworkConnectionError;
    const engine::Hold<ServerRequest> request;
};

/// Requests whose connection failed. They wait here, across scenes, until the player sends them again.
/// The event "RetryRequest" with one of these records does that.
class FailedRequests {
public:
    static FailedRequests* getInstance();

    void add(ServerRequest* request);       ///< raises the network-error panel
    void answered(ServerRequest* request);  ///< the server can be reached again; the panel goes when nothing waits
    bool isWaiting(const ServerRequest* request) const;
    RetryRecord* first() const;  ///< what to retry next; null when nothing waits
    void tryAgain();             ///< the panel's button: sends them again one by one, after a moment and in any scene
    void showPanel();            ///< for a new scene: raises the panel again when something waits
    void reset();                ///< at a restart: forgets them all; nobody is called back
    int getResets() const { return resets_; }

private:
    void retry(const RetryRecord* record);
    static void hidePanel();

    std::vector<engine::Hold<RetryRecord>> records_;
    engine::Subscription retry_;
    bool isTryingAgain_ = false;  // from the press of the button to the end of the exchange
    int resets_ = 0;
};
