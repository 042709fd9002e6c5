#include "net/ServerRequest.h"

#include "app/FeatureCalls.h"
#include "engine/core/Format.h"
#include "engine/net/Http.h"
#include "engine/scene/Timing.h"
#include "items/data/RewardList.h"
#include "net/ErrorHelper.h"
#include "net/FailedRequests.h"
#include "net/RequestOrder.h"

#include <random>

using namespace engine;

namespace {

/// Doesn't use the game's generator: with a fixed seed it would repeat the keys of the last run.
std::string newKey()
{
    static std::random_device chance;
    return format("%08x%08x%08x%08x", chance(), chance(), chance(), chance());
}

/// True if the server was reached but can't carry the request out, or can't confirm it. False for a gate without a server behind it (502 to
/// 504), which may have one soon.
bool isServersFault(const HttpAnswer& answer) { return answer.status != 0 && (answer.status < 502 || answer.status > 504); }

}  // namespace

void ServerRequest::requestData(const ValueMap& parameters)
{
    parameters_ = parameters;
    resetsWhenAsked_ = FailedRequests::getInstance()->getResets();
    request_ = build(parameters_);
    request_.headers.push_back("Idempotency-Key: " + newKey());  // even for reads, because some of them pay: reading a mail does
    if (request_.address.empty()) return post([self = Hold(this)] { self->report(common::UnknownError); });
    kind() == Kind::Free ? dispatch() : RequestOrder::getInstance()->join(this);
}

int ServerRequest::leaveToSender(const RewardList& paid)
{
    paid_.add(paid);
    return 0;
}

void ServerRequest::dispatch()
{
    if (isUnderWay_) return;
    isUnderWay_ = true;
    send(request_, [self = Hold(this)](const HttpAnswer& answer) { self->complete(answer); });
}

void ServerRequest::complete(const HttpAnswer& answer)
{
    isUnderWay_ = false;
    auto* failed = FailedRequests::getInstance();
    // After a restart, the answer would be applied to the next player, who reads everything again.
    const bool isOutdated = resetsWhenAsked_ != failed->getResets();
    if (isOutdated && kind() != Kind::Change) return;
    const bool givesWay = isOutdated && failed->isWaiting(this) && isServersFault(answer);  // to the login
    if (needsRetry(answer) && !givesWay) return failed->add(this);
    failed->answered(this);
    // Before the callback runs, because requests made there must not wait for this one.
    const bool wasOvertaken = RequestOrder::getInstance()->leave(this);
    if (isOutdated) return;
    if (kind() == Kind::Snapshot) {
        features::reportChanges();
        const bool isOld = wasOvertaken || RequestOrder::getInstance()->hasChange();
        if (isOld) return isAskedOnce_ ? report(0) : requestData(parameters_);
    }
    handleAnswer(answer);
}
