/*
 * Declares the story player for guides, configured through its setters and m_playKind before it
 * enters the scene. From then on a small state machine, fed by story events and taps, drives it
 * until the end callback runs.
 */
#pragma once

#include "data/ContentData.h"
#include "tutorial/story/StoryPlayer.h"

/// Plays a tutorial or a tip as a story told by the wisp, over the screen that it explains.
class TutorialAnimation : public StoryPlayer {
public:
    // A Tutorial sends log events and shows a blinking icon; a Tip does neither.
    enum PlayKind : int { Tutorial = 1, Tip = 2 };

    static TutorialAnimation* create() { return engine::make<TutorialAnimation>(); }
    void onEnter() override;

    // Set before it enters.
    void setData(DB::Struct::GuideContentData* record);
    bool getEnabledSkip() const { return enabledSkip_; }
    void setEnabledSkip(bool enabled) { enabledSkip_ = enabled; }
    const engine::Callback<void()>& getCallbackHandler() const { return ended_; }
    void setCallbackHandler(engine::Callback<void()> ended) { ended_ = std::move(ended); }

    PlayKind m_playKind = Tutorial;

private:
    // Paused means stopped within a piece, so a tap resumes it; Waiting means a tap starts the
    // next piece or closes after the last.
    enum class State { Created, Playing, Paused, Waiting };

    void onStoryEvent(const engine::SkeletonEvent& event) override;
    void onPieceComplete() override { showNext(); }
    void skip() override;
    void tellEnd() override;

    void createButton();
    void loadWispAnimation();
    void nextAnimation();
    void placeWisp(const std::string& piece);
    void showNext();
    void pauseAnim();
    void askForTap(std::string_view icon);
    void tapped();

    // Not owned; skip() still reads it, so it must outlive the playback.
    DB::Struct::GuideContentData* record_ = nullptr;
    engine::Callback<void()> ended_;
    // Read once, when the buttons are created on entering.
    bool enabledSkip_ = true;
    State state_ = State::Created;

    engine::Widget* nextButton_ = nullptr;
    engine::Sprite* icon_ = nullptr;
    engine::Skeleton* wisp_ = nullptr;
};
