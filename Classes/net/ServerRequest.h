#pragma once

#include "engine/core/Value.h"
#include "engine/net/Http.h"
#include "net/ServerAnswer.h"

/// A request that keeps itself alive until its answer has been handled. It is built when it is asked for, and leaves when the
/// RequestOrder lets it. When the connection fails, it waits in FailedRequests and can be sent again: as it was built, and under the
/// same key, by which the server knows what it has carried out already.
class ServerRequest : public engine::Object {
public:
    /// Builds and sends. The callback hears the result code once, in a later frame.
    void requestData(const engine::ValueMap& parameters);
    void dispatch();                                 ///< for the order and for retries: does nothing while it is under way
    int getRun() const { return resetsWhenAsked_; }  ///< restarts before it was asked for: it belongs to who played then

    /// Whether it changes what the server holds, and not only reads it.
    virtual bool isChange() const = 0;

    /// An empty callback detaches the asker: the answer is still applied, but nobody is told.
    void setResponseCallback(AnswerCallback callback) { callback_ = std::move(callback); }

    /// Whether its answer tells what the player owns. The game is ahead of that when something has been spent or asked for meanwhile: it
    /// then asks anew.
    virtual bool isSnapshot() const { return false; }
    void askOnlyOnce() { isAskedOnce_ = true; }  ///< an old snapshot is then dropped, and the asker goes on: for what is read often

    bool isDeed() const { return isChange() && !isSnapshot(); }  ///< the player has done something, which is to reach the server

protected:
    /// Off for what neither changes the player's things nor tells of them: it then waits for nobody, and nobody for it.
    virtual bool isOrdered() const { return true; }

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
