#pragma once

#include "foundation/UIComponentBase.h"

/// The title shown on entering a zone: an animation in the land's colours, with the zone's number and name passing across it.
class UIZoneEnterComponent : public UIComponentBase {
public:
    void playAnimation();  ///< it disappears by itself

    void onAdd() override;

protected:
    void createUI() override {}
};
