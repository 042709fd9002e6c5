#pragma once

#include "app/GameController.h"
#include "engine/scene/Component.h"
#include "engine/scene/Timing.h"

class ProgressStrip;
class UIAnimPanel;

enum class LoadingType : int { Idle = 0, Close = 1, IdleWithoutBar = 2 };

/// The curtain: closes over a scene that is left or rebuilt, and opens on the new one. Until it is open again, it takes all touches.
/// In power-save mode it is invisible, but its timing is the same.
class SceneLoadingComponent : public engine::Component, public GamePlayDelegate {
public:
    static constexpr int kOpened = 1, kClosed = 2;  ///< passed to the listener

    void closeScreen(LoadingType type);  ///< the idle ones are closed at once
    void openScreen();
    void animCompleteListener(engine::Callback<void(int)> listener) { listener_ = std::move(listener); }
    void addGamePlayDelegate(engine::Callback<void()> ready);  ///< runs once when all awaited objects have arrived; then the curtain opens

    void closeForGood(engine::Callback<void()> closed);  ///< for a scene change: nothing opens it again, and only the last callback runs

    void GamePlayState(bool ready) override;
    void onRemove() override;

private:
    enum class State { Open, Closing, Closed, Opening };

    void createUI();
    void setState(State state);
    void setAnimation(std::string_view animation, engine::Callback<void()> ended = {});
    void onClosed();
    void showTimeOut();

    UIAnimPanel* panel_ = nullptr;
    ProgressStrip* bar_ = nullptr;
    State state_ = State::Open;
    engine::Callback<void(int)> listener_;
    engine::Callback<void()> ready_;
    engine::Callback<void()> sceneChange_;
    engine::Timer timeOut_;
    engine::Weak<engine::Node> timeOutNotice_;
};
