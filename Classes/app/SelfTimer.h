#pragma once

#include "engine/core/Callback.h"

/// Runs a function after a delay, in a separate frame. It belongs to nobody and can't be cancelled.
class SelfTimer {
public:
    void setTimeout(engine::Callback<void()> f, int milliseconds);
    void stop() {}
};
