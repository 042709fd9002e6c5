#include "net/ServerRequest.h"

#include "app/FeatureCalls.h"
#include "engine/core/Format.h"
#include "engine/net/Http.h"
#include "engine/scene/Timing.h"
#include "items/data/RewardList.h"
#include "net/ErrorHelper.h"
#include "net/FailedRequests.h"
#include "net/RequestOrder.h"
#include "net/V2HttpSession.h"

#include <random>

using namespace engine;

namespace {

/// Not from the game's generator: a seed would give the keys of the last run again.
std::string newKey()
{
    static std::random_device chance;
    return format("%08x%08x%08x%08x", chance(), chance(), chance(), chance());
}

}  // namespace

void ServerRequest::requestData(const ValueMap& parameters)
{
    parameters_ = parameters;
    resetsWhenAsked_ = FailedRequests::getInstance()->getResets();
    request_ = build(parameters_);
    request_.headers.push_back("Idempotency-Key: " + newKey());  // some reads pay too: a mail's
    session_ = GameServer::V2HttpSession::getInstance()->getSession();
    if (request_.address.empty()) return post([self = Hold(this)] { self->report(common::UnknownError); });
    isOrdered() ? RequestOrder::getInstance()->join(this) : dispatch();
}

int ServerRequest::leaveToSender(const RewardList& paid)
{
    paid_.add(paid);
    return 0;
}

void ServerRequest::dispatch()
{
    if (isUnderWay_) return;
    const std::string session = GameServer::V2HttpSession::getInstance()->getSession();
    const auto place = session_.empty() || session.empty() ? std::string::npos : request_.address.rfind(session_);
    if (place != std::string::npos) request_.address.replace(place, std::exchange(session_, session).size(), session);

    isUnderWay_ = true;
    send(request_, [self = Hold(this)](const HttpAnswer& answer) { self->complete(answer); });
}

void ServerRequest::complete(const HttpAnswer& answer)
{
    isUnderWay_ = false;
    // After a restart its answer would count for whoever logs in next, who reads all anew.
    const bool isOutdated = resetsWhenAsked_ != FailedRequests::getInstance()->getResets();
    if (isOutdated && !isDeed()) return;
    if (needsRetry(answer)) return FailedRequests::getInstance()->add(this);
    FailedRequests::getInstance()->answered(this);
    // Before it is heard: what is asked for by those who hear the answer can't wait for it.
    const bool wasOvertaken = RequestOrder::getInstance()->leave(this);
    if (isOutdated) return;
    if (isSnapshot()) features::reportChanges();
    if (isSnapshot() && (wasOvertaken || RequestOrder::getInstance()->hasChange())) return requestData(parameters_);
    handleAnswer(answer);
}
