#pragma once

#include "engine/core/Json.h"
#include "engine/core/Pending.h"
#include "ui/popups/PopupInterface.h"

/// Shows what the player has just received, and grants it on entering the scene.
class PopupRewardItem : public PopupInterface {
public:
    static PopupRewardItem* create() { return engine::make<PopupRewardItem>(); }

    // One row for each entry whose "Quantity" is neither empty nor "0".
    void setParam(const engine::ValueList&) { PENDING("the reward rows"); }
    void setJsonData(const engine::json::Value&) { PENDING("the reward rows"); }
    bool isEmpty() const { return empty_; }

    void grantRewards() { PENDING("granting the rows"); }  ///< once, however often it is called; also off the scene
    void showCollectStatBuffs() { PENDING("the badges of collection stats"); }

protected:
    void createUI() override { PENDING("the reward slots"); }

private:
    bool empty_ = true;
};
