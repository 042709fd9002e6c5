/*
 * Shows the heroes and a provisional resource bar while the real stage screen is not there yet.
 * show() puts the heroes on the game layer and this node on the menu layer; init() loads the
 * layout, and update() keeps filling its labels with the current values.
 */
#pragma once

#include "items/data/UserResourceManager.h"
#include "net/V2HttpSession.h"
#include "scenes/Scenery.h"
#include "ui/Screen.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"

/// Stands in for the stage's background, resource bar and side menu. Goes, with its layout, when those are built.
class StageStandIn : public engine::Node, private ui::Parts {
public:
    static void show()
    {
        Scenery::addHeroes(UIController::getInstance()->getGameUI());
        ui::add(UIController::getInstance()->getMenuUI(), engine::make<StageStandIn>(), UIPoint::TopCenter, UIOrder::Stage);
    }

    bool init() override
    {
        setContentSize(loadLayout("res/dev/csb/scene/stage_stand_in.csb", this)->getContentSize());
        // Blank until the first update, so the layout's own texts do not appear.
        for (const char* label : {"lbl_nickname", "lbl_gold", "lbl_ruby"}) writeText(label, {});
        onTap("btn_option", [] { PopupCreator::createPopup("PopupOption"); });
        startUpdates();
        return true;
    }

    void update(float) override
    {
        // Read anew each time, so values that arrive late show up without any notification.
        const auto* owned = UserResourceManager::getInstance();
        part<engine::Text>("lbl_nickname")->setString(GameServer::V2HttpSession::getInstance()->getNickname());
        part<engine::Text>("lbl_gold")->setString(owned->getUserResCnt(ItemId::Gold, ItemCategory::Gold, FloatsInteger()).toString());
        part<engine::Text>("lbl_ruby")->setString(engine::toText(owned->getUserResCnt(ItemId::Ruby, ItemCategory::Ruby)));
    }
};
