#pragma once

#include "engine/core/Value.h"
#include "engine/net/Http.h"
#include "net/ServerAnswer.h"

/// A request that keeps itself alive until its answer has been handled. It is built at once, and sent when the RequestOrder allows it. If
/// the connection fails, it waits in FailedRequests and can be sent again: unchanged and with the same key, by which the server recognises
/// what it has already carried out.
class ServerRequest : public engine::Object {
public:
    /// What the request does with the player's data. README.md explains what follows from it.
    enum class Kind {
        Free,      ///< nothing
        Read,      ///< reads it
        Snapshot,  ///< reads how much the player owns, which is valid only if nothing was spent or requested meanwhile
        Change,    ///< changes it, or may do so: an action of the player that has to reach the server
    };
    virtual Kind kind() const = 0;

    /// Builds and sends the request. The callback gets the result code once, in a later frame.
    void requestData(const engine::ValueMap& parameters);
    void dispatch();                                 ///< for RequestOrder and for retries: does nothing while it is under way
    int getRun() const { return resetsWhenAsked_; }  ///< the number of restarts before it, which tells whose request it is

    /// An empty callback detaches the sender: the answer is still applied, but nobody is told.
    void setResponseCallback(AnswerCallback callback) { callback_ = std::move(callback); }

    /// For a snapshot that is read often: if it is out of date, it is dropped instead of requested again, and the sender goes on.
    void askOnlyOnce() { isAskedOnce_ = true; }

protected:
    /// The request to send. Without an address nothing is sent, and the callback gets -1.
    virtual engine::HttpRequest build(const engine::ValueMap& parameters) = 0;
    virtual void send(const engine::HttpRequest& request, engine::Callback<void(const engine::HttpAnswer&)> done) = 0;
    virtual void handleAnswer(const engine::HttpAnswer& answer) = 0;
    virtual bool needsRetry(const engine::HttpAnswer& answer) const { return !answer.succeeded; }

    const engine::ValueMap& parameters() const { return parameters_; }
    bool hasCallback() const { return bool(callback_); }
    void report(int code) const { callback_({code, paid_}); }
    int leaveToSender(const RewardList& paid);  ///< returns 0. The answer passes them on, and grants the rest when it is destroyed

private:
    void complete(const engine::HttpAnswer& answer);

    bool isUnderWay_ = false;
    bool isAskedOnce_ = false;
    int resetsWhenAsked_ = 0;
    engine::ValueMap parameters_;
    engine::HttpRequest request_;
    OwedRewards paid_;
    AnswerCallback callback_;
};
