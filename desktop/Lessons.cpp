#include "desktop/Lessons.h"

#include "scenes/KorvoSceneController.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/story/TutorialAnimation.h"
#include "ui/UIController.h"
#include "ui/popups/PopupInterface.h"

namespace desktop::lessons {
namespace {

bool attended = false;

}  // namespace

void attend(bool on) { attended = on; }

bool areAttended() { return attended; }

void skipPrologue()
{
    if (attended || KorvoSceneController::getInstance()->getPlaySceneType() != KorvoSceneController::Prologue) return;
    TutorialManager::getInstance()->setRunningAnimationBackButton();
}

void leave()
{
    if (attended) return;
    auto* root = UIController::getInstance();
    if (auto* guide = root->findPopup("PopupUserGuide")) guide->closeNow();
    if (auto* story = dynamic_cast<TutorialAnimation*>(root->findMenuUI("TutorialAnimation"))) root->removeMenuUI(story);
}

}  // namespace desktop::lessons
