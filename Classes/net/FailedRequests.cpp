#include "net/FailedRequests.h"

#include "app/GameEvents.h"
#include "app/Reset.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Timing.h"
#include "foundation/FindComponent.h"
#include "net/RequestOrder.h"
#include "scenes/KorvoSceneController.h"
#include "scenes/overlays/KorvoNetworkErrorComponent.h"

#include <algorithm>

using namespace engine;

namespace {

KorvoNetworkErrorComponent* panel(bool findOnly)
{
    return FindComponent::find<KorvoNetworkErrorComponent>(Director::getScene(), "KorvoNetworkErrorComponent", findOnly);
}

void sendFirst()
{
    if (auto* next = FailedRequests::getInstance()->first()) Events::send(event::kRetryRequest, next);
}

const ResetAtRestart reset(Reset::Connection, [] { FailedRequests::getInstance()->reset(); });

}  // namespace

FailedRequests* FailedRequests::getInstance()
{
    static auto* instance = new FailedRequests;  // what it holds must not be released after the engine has gone
    return instance;
}

void FailedRequests::retry(const RetryRecord* record)
{
    const bool waits = std::ranges::any_of(records_, [&](const auto& each) { return each.get() == record; });
    if (!waits) return;
    Events::send(event::kLoadingSeen);
    record->request->dispatch();
}

void FailedRequests::tryAgain()
{
    constexpr double kPause = 2;  // spares a server that is just coming back
    if (records_.empty()) return hidePanel();
    isTryingAgain_ = true;
    showPanel();
    after(kPause, [this, resets = resets_] {
        if (resets == resets_) sendFirst();
    });
}

void FailedRequests::add(ServerRequest* request)
{
    if (!retry_) retry_ = Events::listen(event::kRetryRequest, [this](const Payload& payload) { retry(payload.as<RetryRecord>()); });
    if (!isWaiting(request)) records_.push_back(new RetryRecord(request));
    isTryingAgain_ = false;
    Events::send(event::kLoadingUnseen);
    showPanel();
}

void FailedRequests::answered(ServerRequest* request)
{
    const auto removed = std::erase_if(records_, [&](const auto& record) { return record->request == request; });
    if (removed && isTryingAgain_ && first()) return sendFirst();  // one press is for all that wait
    if (removed) isTryingAgain_ = false;
    if (!records_.empty()) return showPanel();
    if (removed) Events::send(event::kLoadingSeen);  // what had to wait for it may still be under way
    hidePanel();
}

bool FailedRequests::isWaiting(const ServerRequest* request) const
{
    return std::ranges::any_of(records_, [&](const auto& record) { return record->request == request; });
}

RetryRecord* FailedRequests::first() const { return records_.empty() ? nullptr : records_.front().get(); }

void FailedRequests::showPanel()
{
    // Maintenance and the like have a word of their own. The only way on from there is a restart, which sends again what waits.
    const auto scene = KorvoSceneController::getInstance()->getPlaySceneType();
    const bool isClosed = scene == KorvoSceneController::Maintenance || scene == KorvoSceneController::GameStateCheck;
    if (records_.empty() || isClosed) return;
    if (auto* shown = panel(false)) shown->show(isTryingAgain_);
}

void FailedRequests::hidePanel()
{
    if (auto* shown = panel(true)) shown->hide();
}

void FailedRequests::reset()
{
    isTryingAgain_ = false;
    records_.clear();
    hidePanel();
    retry_.stop();
    RequestOrder::getInstance()->letGo();
    ++resets_;  // after what is asked for by those who are let go: it too is the last player's
}
