/*
 * Ends a cut scene as soon as it has entered: onEnter() runs an action that calls closeBack(),
 * which takes the layer off the menu and then reports to m_endHandler. The handler has to be set
 * before the layer is added.
 */
#pragma once

#include "data/ContentData.h"
#include "engine/action/Actions.h"
#include "engine/core/Pending.h"
#include "engine/scene/Scene.h"
#include "ui/UIController.h"
#include "ui/popups/InterfacePopup.h"

namespace DB::Struct {
struct CartoonData;
}

/// Plays a cut scene: a cartoon, or the prologue of a content.
class LayerStillCut : public engine::Layer, public InterfacePopup {
public:
    static LayerStillCut* create() { return engine::make<LayerStillCut>(); }

    void onEnter() override
    {
        PENDING("the cut scene; it ends at once");
        runAction(engine::call([this] { closeBack(true); }));
    }
    void closeBack(bool) override
    {
        UIController::getInstance()->removeMenuUI(this);
        // The member is emptied before the call, so a second closeBack() can't report the same end
        // twice.
        std::exchange(m_endHandler, {})(this);
    }

    DB::Struct::CartoonData* m_cartoonData = nullptr;
    DB::Struct::ContentData* m_contentData = nullptr;
    engine::Callback<void(LayerStillCut*)> m_endHandler;
};
