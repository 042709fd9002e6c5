#pragma once

#include "engine/core/Value.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"
#include "foundation/ComponentDelegates.h"
#include "scenes/SceneClass.h"

#include <vector>

class SceneLoadingComponent;

/// The base of every scene: gives it the interface's layers, the curtain and the game's clocks, and runs its steps.
/// A scene's startScene() lists these steps:
///
///     then(showLogo);
///     thenAwait<KorvoGameServiceComponent>();
///     thenPause(0.5f);
///     thenChangeTo(KorvoSceneController::Download);
class KorvoSceneBase : public engine::Scene, public ControlledScene, public SceneStepDelegate {
public:
    using SceneType = KorvoSceneController::SceneType;

    bool init(SceneType type, const engine::ValueMap& data);

    void nextStep() override;  ///< ends the awaited step; does nothing once another scene was requested

    SceneType getSceneType() const { return type_; }
    const engine::ValueMap& getData() const { return data_; }  ///< what changeScene() was given
    SceneLoadingComponent* getCurtain() const { return curtain_; }

    bool hasPlayer() const override;
    void leaveBehindCurtain(engine::Callback<void()> change) override;
    void markReplaced() override;

    void onShown() override;
    void onExit() override;
    void update(float seconds) override;

protected:
    virtual void startScene() = 0;  ///< lists the steps; the first one runs right after it

    void then(engine::Callback<void()> step);       ///< ends when it returns
    void thenAwait(engine::Callback<void()> step);  ///< ends at nextStep(), which it may call itself
    void thenPause(float seconds);
    void thenChangeTo(SceneType type);

    /// Adds a StepComponent, and waits until it ends.
    template <class T>
    void thenAwait()
    {
        thenAwait([this] { attach(engine::make<T>()); });
    }
    void attach(engine::Component* component);  ///< named after its class

    virtual bool showsBackButton() const;  ///< on the screen, for phones without a back key
    void reloadBackButton();
    static void emptyCaches();  ///< for the scenes between two others, which show almost nothing

private:
    using Scene::init;

    struct Step {
        engine::Callback<void()> run;
        bool awaited;
    };

    void clearResource();

    // The debug panel and the two ways to open it (debug/Staff.cpp).
    void debugContainer();
    void createDevModeText();
    void debugPattern();

    SceneType type_ = {};
    engine::ValueMap data_;
    SceneLoadingComponent* curtain_ = nullptr;
    engine::Node* backButton_ = nullptr;

    std::vector<Step> steps_;
    std::size_t begunSteps_ = 0;
    bool running_ = false;
    bool leaving_ = false;
    bool replaced_ = false;
};
