#pragma once

#include "engine/core/Callback.h"
#include "items/data/OwedRewards.h"

/// What a request tells its sender: the result code, as which it can be read, and rewards that the sender shows in its own way.
struct ServerAnswer {
    ServerAnswer(int code = 0, OwedRewards rewards = {}) : code(code), rewards(std::move(rewards)) {}
    operator int() const { return code; }

    int code;  ///< 0 is success
    OwedRewards rewards;
};

using AnswerCallback = engine::Callback<void(const ServerAnswer&)>;
