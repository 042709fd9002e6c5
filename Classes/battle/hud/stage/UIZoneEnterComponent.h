#pragma once

#include "foundation/UIComponentBase.h"

/// The title that greets the player in a zone: an animation in the land's colours, over which its number and its name cross.
class UIZoneEnterComponent : public UIComponentBase {
public:
    void playAnimation();  ///< it goes by itself

    void onAdd() override;

protected:
    void createUI() override {}
};
