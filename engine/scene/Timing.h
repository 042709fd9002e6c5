#pragma once

#include "engine/core/Callback.h"

#include <memory>

namespace engine {

class Node;

/// Runs f on the main thread in the next frame. Can be called from any thread; keeps the order of the calls.
void post(Callback<void()> f);

/// Runs f once, in the first frame at or after that time, even if the scene changes.
void after(double seconds, Callback<void()> f);

/// Runs f whenever a game ends, to stop its work on other threads. Another game may follow in the same process.
void atEnd(void (*f)());

/// A member that calls a function after each full period, until it is destroyed.
class Timer {
public:
    Timer();
    ~Timer();
    Timer(const Timer&) = delete;
    Timer& operator=(const Timer&) = delete;

    void start(float seconds, Callback<void(float)> f);
    void start(Node* node, float seconds, Callback<void(float)> f);  ///< runs only while the node is on the scene
    void stop();
    bool isRunning() const;

    struct State;

private:
    std::shared_ptr<State> state_;
};

}  // namespace engine
