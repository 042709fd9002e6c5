#pragma once

#include "engine/ui/Layout.h"

/// A black screen with a text field, for trying the device's keyboard. A tap beside the field closes it.
class InputStringTest : public engine::Layout {
public:
    void onEnter() override;
};
