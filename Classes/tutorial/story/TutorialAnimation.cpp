/*
 * Plays a guide story in which each piece ends by waiting for a tap. onEnter() loads the record's
 * skeleton and the wisp, and nextAnimation() starts a piece and places the wisp on it. Events and
 * the piece's end change state_, and tapped() reads that state to resume, go on or close.
 */
#include "tutorial/story/TutorialAnimation.h"

#include "engine/action/Actions.h"
#include "tutorial/TutorialManager.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

constexpr std::string_view kWispKey = "TutorialAnimWisp";

}  // namespace

void TutorialAnimation::setData(DB::Struct::GuideContentData* record)
{
    // A null record is ignored, so one set earlier stays in use.
    if (record) record_ = record;
}

void TutorialAnimation::onEnter()
{
    StoryPlayer::onEnter();
    if (record_) loadStory(record_->AnimRes, record_->TextRes);
    // Pieces exist only if a record was loaded, so record_ can be used freely after this line.
    // Closing here happens before the button and the wisp exist, which is why tellEnd() checks
    // both.
    if (!hasPieces()) return close();

    createButton();
    loadWispAnimation();
    playBGM(record_->BGMRes);
    if (m_playKind == Tutorial) TutorialManager::sendTutorialEventLog(record_->ContentId, TutorialManager::Trigger);
    after(kFirstPieceDelay, [this] { nextAnimation(); });
}

void TutorialAnimation::createButton()
{
    nextButton_ = ui::addBox(this, getContentSize(), {.order = UIOrder::Topmost - 1, .name = "btn_story_next"});
    nextButton_->setVisible(false);
    ui::onTap(nextButton_, [this] { tapped(); }, {.sound = ui::Sound::None});
    icon_ = ui::addPicture(nextButton_, kFinger, {.at = ui::atShare({0.95f, 0.285f}, {1, 0})});  // on the plate with the text
    icon_->setVisible(m_playKind == Tutorial);
    createSkipButton()->setVisible(enabledSkip_);
}

void TutorialAnimation::loadWispAnimation()
{
    wisp_ = loadAnimation("res/local/spine/wisp/wisp_fire/", kWispKey);
    if (!wisp_) return;
    wisp_->setScale(2);
    wisp_->setVisible(false);
    animCompleteCallback(kWispKey, [this](const std::string& animation, const Playback&) {
        // The wisp talks once and then falls back to its endless idle animation.
        if (animation == "chat") wisp_->play("idle", true);
    });
}

void TutorialAnimation::nextAnimation()
{
    state_ = State::Playing;
    placeWisp(playNextPiece().animation);
}

/// In the piece "scene_2" it is on the bone "wisp_2".
void TutorialAnimation::placeWisp(const std::string& piece)
{
    const auto words = fields(piece, '_');
    // If the name doesn't fit or the bone is missing, the wisp stays as the previous piece left
    // it.
    if (!wisp_ || words.size() < 2 || words[0] != "scene" || !getStory()->hasBone("wisp_" + words[1])) return;
    const BonePose bone = getStory()->getBone("wisp_" + words[1]);
    // Bone positions count from the centre: with a width of 700 and a bone at x = -100, the wisp
    // stands at 250.
    wisp_->setPosition(getContentSize().width / 2 + bone.x, getContentSize().height / 2 + bone.y);
    wisp_->setVisible(true);
}

void TutorialAnimation::onStoryEvent(const SkeletonEvent& event)
{
    if (event.name == "open_text") createSpineText(event);
    // Closes all open texts, whichever key the event carries.
    if (event.name == "close_text") clearSpineText();
    if (event.name == "chat" && wisp_ && state_ != State::Waiting) wisp_->play("chat", false);
    if (event.name == "next") showNext();
    if (event.name == "pause" || event.name == "puase") pauseAnim();  // both spellings occur in stories
}

void TutorialAnimation::showNext()
{
    // The "next" event and the end of the piece both lead here; the second one finds the state
    // already Waiting.
    if (std::exchange(state_, State::Waiting) == State::Waiting) return;
    askForTap(hasPieces() ? kFinger : "res/dev/ui/common/icon/img/icon_exit.png");
}

void TutorialAnimation::pauseAnim()
{
    if (state_ != State::Playing) return;
    state_ = State::Paused;
    getStory()->pause();
    askForTap(kFinger);
}

void TutorialAnimation::askForTap(std::string_view icon)
{
    nextButton_->setVisible(true);
    icon_->setPicture(icon);
    icon_->stopActions();
    // A tip keeps its icon hidden, and blinking would switch it on.
    if (m_playKind == Tutorial) icon_->runAction(repeatForever(blink(1, 1)));
}

void TutorialAnimation::tapped()
{
    // Has to be worked out before state_ is overwritten below. It picks the sound here, since the
    // button was given none of its own.
    const bool isLast = state_ == State::Waiting && !hasPieces();
    ui::play(isLast ? ui::Sound::Skip : ui::Sound::PopupOpen);
    nextButton_->setVisible(false);
    getStory()->resume();
    // After a pause the tap only resumes the same piece, so its texts stay open.
    if (std::exchange(state_, State::Playing) == State::Paused) return;
    if (isLast) return close();
    clearSpineText();
    nextAnimation();
}

void TutorialAnimation::skip()
{
    if (isClosed()) return;
    if (m_playKind == Tutorial) TutorialManager::sendTutorialEventLog(record_->ContentId, TutorialManager::Skip);
    close();
}

void TutorialAnimation::tellEnd()
{
    if (nextButton_) nextButton_->setVisible(false);
    // close() fades the story's skeleton only, so the wisp gets its own fade of the same length.
    if (wisp_) wisp_->runAction(fadeOut(kFadeSeconds));
    std::exchange(ended_, {})();
}
