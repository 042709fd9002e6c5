/*
 * Plays a cut scene piece by piece, driven by the player's taps. goOn() starts a piece, an event
 * or the piece's end makes showNext() offer the finger, and a tap then leads to the next piece or,
 * after the last, to close(). The flags waitsForTap_ and isTapKept_ and the playback in piece_
 * decide together what a tap means.
 */
#include "tutorial/story/LayerStillCut.h"

#include "engine/action/Actions.h"
#include "tutorial/story/CartoonDB.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

constexpr float kSkipDelay = 2;

}  // namespace

void LayerStillCut::onEnter()
{
    StoryPlayer::onEnter();
    auto* surface = ui::addBox(this, getContentSize(), {.name = "btn_story_next"});
    ui::onTap(surface, [this] { tapped(); }, {.sound = ui::Sound::None, .lock = false});
    finger_ = ui::addPicture(this, kFinger, {.at = ui::atShare({0.95f, 0.235f}, {1, 0}), .name = "img_story_finger"});
    finger_->setVisible(false);
    auto* skipButton = createSkipButton();
    skipButton->setVisible(false);

    std::string music;
    if (m_cartoonData) {
        loadStory(m_cartoonData->Cartoon, m_cartoonData->CartoonText);
        music = m_cartoonData->BGMRes;
    } else if (m_contentData) {
        loadStory(m_contentData->SpineMotion, m_contentData->DetailsText);
        music = m_contentData->BGMRes;
    }
    // Only the word "none" selects the default track; an empty name reaches playBGM() as it is and
    // gives silence.
    playBGM(music == "none" ? "BGM.Scene.Cartoon01" : music);

    after(kFirstPieceDelay, [this] { goOn(); });
    after(kSkipDelay, [skipButton] { skipButton->setVisible(true); });
}

void LayerStillCut::goOn()
{
    isTapKept_ = false;
    // This is also the way out when nothing was loaded: the first call, half a second after
    // entering, finds no pieces and closes.
    if (!hasPieces()) return close();
    clearSpineText();
    piece_ = playNextPiece();
}

void LayerStillCut::onStoryEvent(const SkeletonEvent& event)
{
    if (event.name == "open_text") createSpineText(event);
    if (event.name == "close_text") deleteSpineText(event.text);
    if (event.name == "next" || event.name == "skip" || event.name == "end") showNext();
    // For a piece of 8 seconds, the number 2500 means 25 percent, so a tap advances it by 2
    // seconds.
    if (event.name == "next_cue") cueStep_ = piece_.length * 0.01f * float(event.number) * 0.01f;  // hundredths of a percent
}

void LayerStillCut::onPieceComplete()
{
    piece_ = {};
    // A tap made after the finger appeared but before the piece ended is honoured here, without
    // asking again.
    isTapKept_ ? goOn() : showNext();
}

void LayerStillCut::showNext()
{
    // Several events and the end of the piece may all arrive here; only the first one starts the
    // finger blinking.
    if (isTapKept_ || std::exchange(waitsForTap_, true)) return;
    finger_->setVisible(true);
    finger_->runAction(repeatForever(blink(1, 1)));
}

void LayerStillCut::tapped()
{
    if (isClosed()) return;
    if (!std::exchange(waitsForTap_, false)) {
        if (piece_) getStory()->advance(cueStep_);
        return;
    }
    finger_->stopActions();
    finger_->setVisible(false);
    isTapKept_ = true;
    // While the piece is still playing, the tap is only remembered, and onPieceComplete() goes on
    // later.
    if (!piece_) goOn();
}

void LayerStillCut::skip()
{
    if (isClosed()) return;
    // Must be set before close(), which calls the end handler at once and passes it this layer.
    m_skipped = true;
    close();
}
