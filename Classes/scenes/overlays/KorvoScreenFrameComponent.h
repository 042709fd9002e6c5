#pragma once

#include "engine/scene/Component.h"

/// Covers what a longer or wider screen shows around the play area.
class KorvoScreenFrameComponent : public engine::Component {
public:
    void onAdd() override;
};
