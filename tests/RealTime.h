#pragma once

#include "tests/EngineTest.h"

#include <chrono>
#include <thread>

/// Runs frames until other threads or processes have reached a certain state. False if that takes more than half a minute of real time.
inline bool waitUntil(const std::function<bool()>& reached)
{
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    while (!reached()) {
        if (std::chrono::steady_clock::now() > deadline) return false;
        EngineTest::frames();
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    return true;
}
