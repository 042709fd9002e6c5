#pragma once

#include "ui/popups/InterfacePopup.h"
#include "ui/widgets/UIAnimPanel.h"

#include <deque>
#include <map>

class CustomUI;

/// Plays the animations of a skeleton as the pieces of a story, with music and with the texts opened by its events.
/// It covers the menu layer and takes every touch. If the scene changes, its callback doesn't run.
class StoryPlayer : public UIAnimPanel, public InterfacePopup {
public:
    static constexpr int kLanguageInUse = -1;

    bool init() override;
    void onExit() override;
    void closeBack(bool) override { skip(); }

    int m_language = kLanguageInUse;

protected:
    static constexpr float kFirstPieceDelay = 0.5f;
    static constexpr float kFadeSeconds = 0.3f;  // at its end
    static constexpr std::string_view kFinger = "res/dev/ui/common/icon/img/icon_finger.png";

    virtual void onStoryEvent(const engine::SkeletonEvent& event) = 0;
    virtual void onPieceComplete() = 0;
    virtual void skip() = 0;
    virtual void tellEnd() = 0;

    void loadStory(std::string_view folder, std::string textTable);
    engine::Skeleton* getStory() const { return story_; }  ///< null if it didn't load
    bool hasPieces() const { return !pieces_.empty(); }
    engine::Playback playNextPiece();

    CustomUI* createSkipButton();
    void after(float seconds, engine::Callback<void()> step);  ///< does nothing if it has closed by then
    static void playBGM(const std::string& name);

    void createSpineText(const engine::SkeletonEvent& event);
    void deleteSpineText(const std::string& key);
    void clearSpineText();

    void close();  ///< only once
    bool isClosed() const { return closed_; }

private:
    static void stopBGM();

    engine::Skeleton* story_ = nullptr;
    std::string textTable_;
    std::deque<std::string> pieces_;              // still to play
    std::map<std::string, engine::Node*> texts_;  // by key
    CustomUI* skipButton_ = nullptr;
    bool closed_ = false;
};
