#pragma once

#include "foundation/UIComponentBase.h"
#include "menu/resources/ResourceCounters.h"

/// The bar of currencies at the top of the play screen.
class UIResourceComponent : public UIComponentBase {
public:
    static UIResourceComponent* create() { return engine::make<UIResourceComponent>(); }

    void setTouchEnabled(bool enabled);
    void updateAllUI();
    void updateContainerUserRes();  ///< replaces the counters, from the player's saved list

    void onAdd() override;

protected:
    void createUI() override;

private:
    engine::Node* bar_ = nullptr;
    ResourceCounters counters_;
};
