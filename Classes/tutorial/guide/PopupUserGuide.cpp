/*
 * Runs a guide as a list of steps over the live screen. start() takes the steps, nextStep()
 * arranges the popup for the current one, and a touch goes through tapped() and passStep() to the
 * next, until finish() claims the reward and closes. Four bands around layout_center catch touches
 * beside the highlighted rectangle, while the centre lets them through to the game. done_ is
 * emptied whenever it is handed on, so each caller gets one answer.
 */
#include "tutorial/guide/PopupUserGuide.h"

#include "engine/action/Actions.h"
#include "engine/skeleton/Skeleton.h"
#include "tutorial/guide/UITutorialTapComponent.h"
#include "ui/ScreenComponents.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

const PopupClass<PopupUserGuide> popupClass("PopupUserGuide");

const Rect kField{206, 215, 400, 645};  // the area around the finger, free of buttons
constexpr float kHintY = 370;           // without a rectangle
constexpr float kHintAboveFightY = 860;
constexpr float kHintGap = 80;
constexpr float kTrialSeconds = 2.5f;      // from the first touch
constexpr float kUntilFingerRests = 0.6f;  // else it would tap away the next step unread
constexpr int kTrialTag = 1;

using Step = UserGuideController::Step;

bool hasRect(const Step& step) { return step.rect != Rect{}; }
// A TapHint step that has a rectangle is treated as an ordinary step with a finger, not as a
// trial.
bool isTrial(const Step& step) { return step.type == Step::TapHint && !hasRect(step); }

}  // namespace

void PopupUserGuide::createUI()
{
    getRootWidget()->setSwallowTouches(false);
    // The veil takes its darkness from layout_top, converted from 0 to 255 into a share: an
    // opacity of 153 gives 0.6.
    addVeil(part("veil"), float(part<Layout>("layout_top")->getBackgroundOpacity()) / 255);
    bind("layout_center", center_);
    onTap("layout_center", [this] { tapped(); }, {.lock = false, .inList = true})->setSwallowTouches(false);
    reachBands(*onTap("layout_next", [this] { tapped(); }));
    for (const char* mask : {"layout_bottom", "layout_top", "layout_left", "layout_right"}) onTap(mask, [this] { pingLayoutCenter(); });
    onTap("btn_skip", [this] { finish(); });
    partsOf("btn_skip").writeText("txt", text("ui_guide_skip"));

    const Size plate = part("bg_tips")->getContentSize();
    writeText("lbl_tips", "", {.area = {plate.width - 60, plate.height - 40}});
    part("img_finger")->runAction(repeatForever(sequence({scaleTo(0.35f, 1.2f), scaleTo(0.35f, 1)})));

    if (auto* wisp = Skeleton::create("res/local/spine/wisp/wisp_fire/")) {
        part("anim")->addChild(wisp);
        wisp->setScale(2);
        wisp->play("idle", true);
    }
}

void PopupUserGuide::start(int contentId, UserGuideController::Steps steps, TutorialManager::Done done)
{
    const auto replaced = std::exchange(done_, std::move(done));
    contentId_ = contentId;
    steps_ = std::move(steps);
    step_ = 0;
    // Otherwise the timer of the replaced guide's trial would pass a step of the new one.
    stopAction(kTrialTag);
    nextStep();
    replaced(TutorialManager::kNotShown);
}

void PopupUserGuide::onExit()
{
    PopupInterface::onExit();
    hold_.release();
    // finish() has already taken done_, so kNotShown reaches a caller whose guide was closed in
    // another way.
    if (isClosing()) std::exchange(done_, {})(TutorialManager::kNotShown);  // no callback if the scene has ended
}

// --- Steps

/// A player who tries something may continue for a moment.
void PopupUserGuide::tapped()
{
    if (!isOpened() || isClosing() || hasAction(kTrialTag)) return;
    if (!isTrial(steps_[step_])) return passStep();
    // The step passes after 2.5 seconds, but the tagged action lasts 3.1, and tapped() ignores
    // touches as long as it runs.
    runAction(sequence({wait(kTrialSeconds), call([this] { passStep(); }), wait(kUntilFingerRests)}), kTrialTag);
}

void PopupUserGuide::passStep()
{
    // The event carries the index of the step just passed, and step_ already points to the next
    // when it is sent. With three steps the step events carry 0, 1 and 2, and the finish event 3.
    const UserGuideController::Progress progress{contentId_, int(step_++)};
    Events::send(UserGuideController::kStepEvent, &progress);
    nextStep();
}

void PopupUserGuide::nextStep()
{
    if (step_ >= steps_.size()) {
        const UserGuideController::Progress progress{contentId_, int(step_)};
        Events::send(UserGuideController::kFinishEvent, &progress);
        return finish();
    }
    if (auto* hint = findOnField<UITutorialTapComponent>("UITutorialTapComponent")) hint->stop();  // from the previous step
    const Step& step = steps_[step_];
    // The hold pauses the fight, so it is let go for a trial and taken again by the next ordinary
    // step.
    isTrial(step) ? hold_.release() : hold_.take();
    const bool isWhole = !hasRect(step);
    // This layer covers the cases where a touch anywhere continues: remarks, and steps without a
    // rectangle that aren't trials.
    showPart("layout_next", step.type == Step::Remark || (isWhole && !isTrial(step)));
    showPart("img_finger", step.type != Step::Remark && !isWhole);
    showPart("btn_skip", step.type == Step::Skippable);
    frame(step);
    showHint(step);
    if (isTrial(step)) UITutorialTapComponent::tapForAMoment();
}

void PopupUserGuide::finish()
{
    if (isClosing()) return;
    // The callback is moved out before closing, or onExit() would report kNotShown as well.
    TutorialManager::getInstance()->rewardTutorial(contentId_, std::exchange(done_, {}));
    closeNow();
}

void PopupUserGuide::frame(const Step& step)
{
    const Size screen = getContentSize();
    const bool isWhole = !hasRect(step) && !isTrial(step);
    // For the rectangle {100, 200, 300, 150} on a 720 by 1280 screen, the centre lies at (250,
    // 275), the bottom band is 200 high, the top one 930, the left one 100 wide and the right one
    // 320.
    const auto [x, y, width, height] = isWhole ? Rect{Vec2{}, screen} : isTrial(step) ? kField : step.rect;
    center_->setContentSize({width, height});
    center_->setPosition(x + width / 2, y + height / 2);
    center_->setBackgroundOn(isWhole);
    center_->setBackgroundPicture(isWhole ? Custom::kBlankPicture : "res/dev/ui/common/base/img/img_guide_light.png");
    center_->setBackgroundSlices({});
    part("img_finger")->setPosition(x + width / 2 + 10, y + height / 2 - 10);

    part("layout_bottom")->setContentSize({screen.width, y});
    part("layout_top")->setContentSize({screen.width, screen.height - height - y});
    part("layout_left")->setContentSize({x, height});
    part("layout_right")->setContentSize({screen.width - x - width, height});
    for (const char* side : {"layout_left", "layout_right"}) part(side)->setPositionY(y);
}

void PopupUserGuide::showHint(const Step& step)
{
    Node* hint = part("layout_anim");
    hint->setVisible(!step.text.empty());
    part<Text>("lbl_tips")->setString(step.text.empty() ? "" : text(step.text));

    // The hint goes below the rectangle if it fits. With a hint 200 high, a rectangle at y 300
    // puts it at 20; at y 200 the result is -80, so it moves above, to 430 for a rectangle 150
    // high.
    const float below = step.rect.y - hint->getContentSize().height - kHintGap;
    if (!hasRect(step)) return hint->setPositionY(isTrial(step) ? kHintAboveFightY : kHintY);
    hint->setPositionY(below < 0 ? step.rect.y + step.rect.height + kHintGap : below);
}

void PopupUserGuide::pingLayoutCenter()
{
    if (step_ >= steps_.size() || steps_[step_].type != Step::Insistent) return;
    center_->runAction(sequence({scaleTo(0.1f, 1.1f), scaleTo(0.1f, 1)}));
}
