/*
 * Stands in the menu as the player of a story and ends at once: the action started in onEnter()
 * leads to closeBack(), which removes the layer and calls the stored callback. TutorialManager
 * sets the kind, data and callback before it adds the layer, because the end follows without
 * further input.
 */
#pragma once

#include "data/ContentData.h"
#include "engine/action/Actions.h"
#include "engine/core/Pending.h"
#include "engine/scene/Scene.h"
#include "ui/UIController.h"
#include "ui/popups/InterfacePopup.h"

/// Plays a tutorial or a tip as a story.
class TutorialAnimation : public engine::Layer, public InterfacePopup {
public:
    enum PlayKind : int { Tutorial = 1, Tip = 2 };

    static TutorialAnimation* create() { return engine::make<TutorialAnimation>(); }

    void setData(DB::Struct::GuideContentData*) { PENDING("the story"); }
    void setEnabledSkip(bool) { PENDING("the skip button"); }
    void setCallbackHandler(engine::Callback<void()> ended) { ended_ = std::move(ended); }

    void onEnter() override
    {
        PENDING("the story; it ends at once");
        runAction(engine::call([this] { closeBack(true); }));
    }
    void closeBack(bool) override
    {
        UIController::getInstance()->removeMenuUI(this);
        // Taking the callback out first keeps a repeated closeBack() from claiming a reward twice.
        std::exchange(ended_, {})();
    }

    PlayKind m_playKind = Tutorial;

private:
    engine::Callback<void()> ended_;
};
