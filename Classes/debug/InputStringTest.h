#pragma once

#include "engine/ui/Layout.h"

/// A black screen with a text field, to try the device's keyboard. A tap beside the field takes it away.
class InputStringTest : public engine::Layout {
public:
    void onEnter() override;
};
