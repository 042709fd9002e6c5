#include "app/SelfTimer.h"

#include "engine/scene/Timing.h"

void SelfTimer::setTimeout(engine::Callback<void()> f, int milliseconds) { engine::after(milliseconds / 1000.0, std::move(f)); }
