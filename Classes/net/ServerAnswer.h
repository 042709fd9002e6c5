#pragma once

#include "engine/core/Callback.h"
#include "items/data/OwedRewards.h"

/// What a request passes to its sender: the result code, to which it converts, and rewards for the sender to show in its own way.
struct ServerAnswer {
    ServerAnswer(int code = 0, OwedRewards rewards = {}) : code(code), rewards(std::move(rewards)) {}
    operator int() const { return code; }

    int code;  ///< 0 is success
    OwedRewards rewards;
};

using AnswerCallback = engine::Callback<void(const ServerAnswer&)>;
