#include "app/GameController.h"

#include "app/PlayerPrefs.h"
#include "app/Reset.h"
#include "engine/action/Actions.h"
#include "engine/scene/Director.h"
#include "engine/scene/Keys.h"
#include "engine/scene/Scene.h"
#include "ui/UIController.h"

#include <algorithm>
#include <memory>

using engine::Director;

namespace {

constexpr float kReadyPause = 0.25f;  // play starts this long after the last fighter has arrived

const ResetAtRestart reset(Reset::Application, [] { GameController::getInstance()->dailyReset(); });

}  // namespace

void GameController::init()
{
    purchaseSync_ = false;
    initGameState();
    initStage_ = true;
    enter1000Stage_ = false;
    couponPage_ = false;

    auto* prefs = PlayerPrefs::getInstance();
    spec_ = GameSpecState(prefs->getForKey("game.speck", 0));
    prefs->setForKey("game.speck", int(spec_));

    reloadKey_ = engine::Keys::listen([](engine::Key key, bool pressed) {
        if (key == engine::Key::Reload && !pressed) engine::ScriptEngine::call("Reload");
    });
}

void GameController::initGameState()
{
    running_ = 1;
    holds_ = 0;
    ownedHolds_ = std::make_shared<int>(0);
    resetWaitObjectCnt();
}

void GameController::setGameState(GameState state, int value)
{
    switch (state) {
        case GameState::Running:
            running_ = running_ > 0 ? value : 0;  // closing can't be undone
            break;
        case GameState::Held:
            holds_ = std::max(holds_ - value, 0);
            break;
        case GameState::Hold:
            holds_ += value;
            break;
    }
}

int GameController::getGameState(GameState state) const
{
    switch (state) {
        case GameState::Running:
            return running_;
        case GameState::Held:
        case GameState::Hold:
            return holds_ + *ownedHolds_;
    }
    return 1;
}

void GameController::addWaitObjectCnt(int count)
{
    waitedObjects_ += count;
    if (waiting_) return;
    waiting_ = true;
    holdPlay();
    onGamePlayDelegate(false);
}

void GameController::onReadyObject(engine::Node*)
{
    if (!waiting_ || --waitedObjects_ > 0) return;
    resetWaitCnt();
    onGamePlayDelegate(true);
}

void GameController::resetWaitObjectCnt()
{
    waiting_ = false;
    waitedObjects_ = 0;
}

void GameController::resetWaitCnt()
{
    resetWaitObjectCnt();
    // The pause is an action of the scene: a new scene starts without holds, and this release must not reach it.
    if (auto* scene = Director::getScene()) {
        scene->runAction(engine::sequence({engine::wait(kReadyPause), engine::call([this] { releasePlay(); })}));
    } else {
        releasePlay();
    }
}

void GameController::addGamePlayDelegate(GamePlayDelegate* delegate) { delegates_.add(delegate); }

void GameController::removeGamePlayDelegate(GamePlayDelegate* delegate) { delegates_.remove(delegate); }

void GameController::resetGamePlayDelegate() { delegates_.clear(); }

void GameController::onGamePlayDelegate(bool ready)
{
    delegates_.tell([ready](GamePlayDelegate& delegate) { delegate.GamePlayState(ready); });
}

void GameController::callScript(std::string_view name, engine::Node* node, const Arguments& values)
{
    engine::ScriptEngine::call(name, node, values.empty() ? std::string() : engine::ScriptEngine::table(values));
}

void PlayHold::take()
{
    if (isTaken()) return;
    const auto& count = GameController::getInstance()->ownedHolds_;
    ++*count;
    count_ = count;
}

void PlayHold::release()
{
    if (const auto count = std::exchange(count_, {}).lock()) --*count;
}
