#pragma once

#include "engine/core/Geometry.h"
#include "foundation/UIComponentBase.h"
#include "items/data/UserResDelegate.h"
#include "menu/UIMenuDelegate.h"
#include "menu/UINoticeDelegate.h"
#include "wagon/WagonController.h"

class CustomUI;

/// The stage's wagon button. It has a red dot while the wagon is at least half full or the player has the wood for its next step.
class UIWagonComponent : public UIComponentBase,
                         public WagonDelegate,
                         public UserResDelegate,
                         public UINoticeDelegate,
                         public UIMenuDelegate {
public:
    static UIWagonComponent* create() { return engine::make<UIWagonComponent>(); }

    void setPosition(engine::Vec2 bottomRight);
    void setVisible(bool visible);
    void loadWagon();                         ///< asks the server for it again
    void updateADDGold(FloatsInteger total);  ///< shows how much this is above the last known gold

    void onAdd() override;
    void onRemove() override;

protected:
    void createUI() override;

private:
    void wagonUpdate(FloatsInteger gold) override;
    void update(int, int, int, int, bool) override {}
    void update(int itemId, int, FloatsInteger, FloatsInteger, bool) override;
    void updateItem(int, int) override {}
    using UIComponentBase::update;
    void onState(UINoticeState state) override;
    void onMenuState(UIMenuState state) override;

    void updateNotice();

    CustomUI* button_ = nullptr;
    engine::Node* lock_ = nullptr;
    FloatsInteger gold_;
};
