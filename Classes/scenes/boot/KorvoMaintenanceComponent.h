#pragma once

#include "engine/scene/Component.h"

/// Tells the player what the server's state means, and offers what can be done about it.
class KorvoMaintenanceComponent : public engine::Component {
public:
    void onAdd() override;
};
