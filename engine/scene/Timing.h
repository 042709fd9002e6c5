#pragma once

#include "engine/core/Callback.h"

#include <memory>

namespace engine {

class Node;

/// Runs f on the main thread in the next frame; works from any thread. First come, first served.
void post(Callback<void()> f);

/// Runs f once, in the first frame at or after that time. Belongs to no scene and survives changes.
void after(double seconds, Callback<void()> f);

/// Runs f whenever a game ends, for what works for it elsewhere: another game may follow in the same process.
void atEnd(void (*f)());

/// A member that calls again and again after each full period. The destructor stops it.
class Timer {
public:
    Timer();
    ~Timer();
    Timer(const Timer&) = delete;
    Timer& operator=(const Timer&) = delete;

    void start(float seconds, Callback<void(float)> f);
    void start(Node* node, float seconds, Callback<void(float)> f);  ///< counts only while the node is on the scene
    void stop();
    bool isRunning() const;

    struct State;

private:
    std::shared_ptr<State> state_;
};

}  // namespace engine
