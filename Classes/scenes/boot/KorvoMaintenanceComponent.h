#pragma once

#include "engine/scene/Component.h"

/// Explains the server's state to the player, and offers what can be done about it.
class KorvoMaintenanceComponent : public engine::Component {
public:
    void onAdd() override;
};
