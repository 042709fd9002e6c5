#pragma once

#include "net/ServerAnswer.h"

#include <vector>

/// Sends its request, and leaves the rewards in the answer to the sender.
using Claim = engine::Callback<void(AnswerCallback)>;

/// Makes the claims one after another, under the waiting overlay and up to the first refusal, and shows all their rewards together. `done`
/// gets 0, or -1 if there was nothing to claim, a claim was refused, or another run is under way.
void claimAll(std::vector<Claim> claims, bool showCollectBuffs, engine::Callback<void(int code)> done);
