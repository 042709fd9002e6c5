#pragma once

#include "tests/EngineTest.h"

#include <chrono>
#include <thread>

/// Runs frames until work on other threads or beyond a socket has come so far. False when that takes half a minute of real time.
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
