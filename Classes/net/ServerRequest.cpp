#include "net/ServerRequest.h"

#include "engine/net/Http.h"
#include "engine/scene/Events.h"
#include "engine/scene/Timing.h"
#include "net/ErrorHelper.h"
#include "net/FailedRequests.h"

using namespace engine;

void ServerRequest::requestData(const ValueMap& parameters)
{
    parameters_ = parameters;
    const HttpRequest request = build(parameters_);
    const Hold<ServerRequest> self(this);
    if (request.address.empty()) {
        post([self] { self->report(common::UnknownError); });
        return;
    }
    isUnderWay_ = true;
    resetsWhenSent_ = FailedRequests::getInstance()->getResets();
    send(request, [self](const HttpAnswer& answer) { self->complete(answer); });
}

void ServerRequest::retry()
{
    if (!isUnderWay_) requestData(parameters_);
}

void ServerRequest::complete(const HttpAnswer& answer)
{
    isUnderWay_ = false;
    // After a restart, its answer or its retry would count for whoever has logged in since.
    if (resetsWhenSent_ != FailedRequests::getInstance()->getResets()) return;
    if (!answer.succeeded) {
        FailedRequests::getInstance()->add(this);
        Events::send("visibleoff.ingame.loading");
        return;
    }
    FailedRequests::getInstance()->answered(this);
    handleAnswer(answer);
}
