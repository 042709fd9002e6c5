#pragma once

#include "app/GameController.h"
#include "tutorial/guide/UserGuideController.h"
#include "ui/popups/PopupInterface.h"

/// Darkens all but one rectangle of the screen, lets the wisp say a word about it, and waits for the touch, which goes through.
/// Play rests meanwhile, unless the step asks to try something in the fight.
class PopupUserGuide : public PopupInterface {
public:
    PopupUserGuide() : PopupInterface({.layout = "res/dev/csb/popup/user_guide/user_guide.csb", .dimming = 0, .backgroundCloses = false}) {}

    void start(int contentId, UserGuideController::Steps steps, TutorialManager::Done done);  ///< in place of the guide that runs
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
