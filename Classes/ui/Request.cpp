#include "ui/Request.h"

#include "app/GameEvents.h"
#include "engine/scene/Component.h"
#include "engine/scene/Director.h"
#include "engine/scene/Events.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Timing.h"
#include "net/ErrorHelper.h"
#include "net/FailedRequests.h"
#include "net/V2SM.h"
#include "scenes/KorvoSceneController.h"

namespace ui {

namespace {

bool isOnScene(engine::Object* asker)
{
    if (auto* component = dynamic_cast<engine::Component*>(asker)) asker = component->getOwner();
    const auto* node = dynamic_cast<engine::Node*>(asker);
    return node && node->isOnScene();
}

}  // namespace

void showWaiting() { engine::Events::send(event::kShowLoading); }

void showWaitingAtOnce() { engine::Events::send(event::kShowLoadingAtOnce); }

void hideWaiting() { engine::Events::send(event::kHideLoading); }

void request(engine::Object* asker, GameServer::V2Type type, const engine::ValueMap& parameters, AnswerCallback done)
{
    V2SM::getInstance()->send(type, parameters, waitFor(asker, std::move(done)));
}

void requestCommand(int command, const std::string& data)
{
    request(nullptr, GameServer::V2Type::ErlHttp, {{"Id", command}, {"Params", data}});
}

Wait::Wait(engine::Object* asker)
    : asker_(asker), scene_(engine::Director::getScene()), hasAsker_(asker != nullptr), askedOnScene_(isOnScene(asker))
{
    showWaiting();
}

// The overlay is hidden before the asker gets the answer, because the asker may start the next wait.
bool Wait::end()
{
    lower();
    if (!hasAsker_) return true;
    return asker_ && (!askedOnScene_ || isOnScene(asker_.get()));
}

void Wait::lower()
{
    if (std::exchange(raised_, false) && scene_ && scene_.get() == engine::Director::getScene()) hideWaiting();
}

engine::Callback<void(int)> always(engine::Callback<void(int)> done)
{
    const auto resets = [] { return FailedRequests::getInstance()->getResets(); };
    const auto isOver = [=, before = resets()] {
        const bool isSessionLost = KorvoSceneController::getInstance()->getPlaySceneType() == KorvoSceneController::GameStateCheck;
        return resets() != before || isSessionLost;
    };
    const auto unanswered = [=] {
        engine::post([=] {
            if (!isOver()) done(common::JsonParserError);
        });
    };
    return orElse(done, unanswered);
}

}  // namespace ui
