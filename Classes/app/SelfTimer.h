#pragma once

#include "engine/core/Callback.h"

/// Runs a function after a delay, in a frame of its own. It belongs to nobody and can't be called back.
class SelfTimer {
public:
    void setTimeout(engine::Callback<void()> f, int milliseconds);
    void stop() {}
};
