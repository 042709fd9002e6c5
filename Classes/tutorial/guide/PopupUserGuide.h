#pragma once

#include "app/GameController.h"
#include "tutorial/guide/UserGuideController.h"
#include "ui/popups/PopupInterface.h"

/// Darkens the screen except for one rectangle, lets the wisp explain it, and waits for a touch, which also reaches what is below.
/// The fight is paused meanwhile, unless the step is about trying something in it.
class PopupUserGuide : public PopupInterface {
public:
    PopupUserGuide() : PopupInterface({.layout = "res/dev/csb/popup/user_guide/user_guide.csb", .dimming = 0, .backgroundCloses = false}) {}

    void start(int contentId, UserGuideController::Steps steps, TutorialManager::Done done);  ///< replaces a running guide
    void onExit() override;
    void closeBack(bool) override { finish(); }  ///< like its "Skip", which pays too

protected:
    void createUI() override;

private:
    using Step = UserGuideController::Step;

    void tapped();
    void passStep();
    void nextStep();
    void finish();
    void frame(const Step& step);
    void showHint(const Step& step);
    void pingLayoutCenter();

    int contentId_ = 0;
    UserGuideController::Steps steps_;
    std::size_t step_ = 0;
    TutorialManager::Done done_;
    PlayHold hold_;
    engine::Layout* center_ = nullptr;
};
