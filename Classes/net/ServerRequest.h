#pragma once

#include "engine/core/Value.h"
#include "engine/net/Http.h"
#include "net/ServerAnswer.h"

/// A request that keeps itself alive until its answer has been handled. It is built when it is asked for, and leaves when the
/// RequestOrder lets it. When the connection fails, it waits in FailedRequests and can be sent again: as it was built, and under the
/// same key, by which the server knows what it has carried out already.
class ServerRequest : public engine::Object {
public:
    /// What it does with the player's things. README.md tells what follows from it.
    enum class Kind {
        Free,      ///< it has nothing to do with them
        Read,      ///< it tells of them
        Snapshot,  ///< it tells how much the player owns: that counts only while nothing has been spent or asked for since
        Change,    ///< it changes them, or may: the player has done something, which is to reach the server
    };
    virtual Kind kind() const = 0;

    /// Builds and sends. The callback hears the result code once, in a later frame.
    void requestData(const engine::ValueMap& parameters);
    void dispatch();                                 ///< for the order and for retries: does nothing while it is under way
    int getRun() const { return resetsWhenAsked_; }  ///< restarts before it was asked for: it belongs to who played then

    /// An empty callback detaches the asker: the answer is still applied, but nobody is told.
    void setResponseCallback(AnswerCallback callback) { callback_ = std::move(callback); }

    /// For a snapshot that is read often: an old one is dropped and not asked for anew, and the asker goes on.
    void askOnlyOnce() { isAskedOnce_ = true; }

protected:
    /// What goes out. Without an address nothing is sent and the callback hears -1.
    virtual engine::HttpRequest build(const engine::ValueMap& parameters) = 0;
    virtual void send(const engine::HttpRequest& request, engine::Callback<void(const engine::HttpAnswer&)> done) = 0;
    virtual void handleAnswer(const engine::HttpAnswer& answer) = 0;
    virtual bool needsRetry(const engine::HttpAnswer& answer) const { return !answer.succeeded; }

    const engine::ValueMap& parameters() const { return parameters_; }
    bool hasCallback() const { return bool(callback_); }
    void report(int code) const { callback_({code, paid_}); }
    int leaveToSender(const RewardList& paid);  ///< gives 0. The answer hands them over; they are granted at the latest when it goes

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
