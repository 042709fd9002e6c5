#pragma once

#include "data/ContentData.h"
#include "tutorial/story/StoryPlayer.h"

namespace DB::Struct {
struct CartoonData;
}

/// Plays a cut scene: a cartoon or a part of the prologue. A tap starts the next piece, or advances the one that is playing.
class LayerStillCut : public StoryPlayer {
public:
    static LayerStillCut* create() { return engine::make<LayerStillCut>(); }
    void onEnter() override;

    // What to play. Set one before it enters; the cartoon takes precedence.
    DB::Struct::CartoonData* m_cartoonData = nullptr;
    DB::Struct::ContentData* m_contentData = nullptr;

    engine::Callback<void(LayerStillCut*)> m_endHandler;
    bool m_skipped = false;

private:
    void onStoryEvent(const engine::SkeletonEvent& event) override;
    void onPieceComplete() override;
    void skip() override;
    void tellEnd() override { std::exchange(m_endHandler, {})(this); }

    void tapped();
    void showNext();
    void goOn();

    engine::Node* finger_ = nullptr;
    engine::Playback piece_;  // false once it is complete
    float cueStep_ = 0;       // seconds that a tap advances it
    bool waitsForTap_ = false;
    bool isTapKept_ = false;  // the player tapped before the piece had ended
};
