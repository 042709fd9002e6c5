#pragma once

#include "foundation/UIComponentBase.h"

/// The play screen's bottom interface: the menu buttons, or the portraits of the party.
class UIBottomMenuComponent : public UIComponentBase {
public:
    static UIBottomMenuComponent* create() { return engine::make<UIBottomMenuComponent>(); }

    void setEnableBuff(bool on);             ///< the buffs above the portraits
    void setEnabledBottomHeroAnim(bool on);  ///< the portraits' level-up animation
    void reloadStageUIPosition();            ///< places the rest of the stage interface around the bar that is shown

    void onAdd() override;

protected:
    void createUI() override;
};
