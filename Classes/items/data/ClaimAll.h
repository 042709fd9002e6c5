#pragma once

#include "net/ServerAnswer.h"

#include <vector>

/// Sends its request, whose answer leaves the rewards to the sender.
using Claim = engine::Callback<void(AnswerCallback)>;

/// Makes the claims one after another, under the waiting overlay and up to the first refusal, and shows as one sum what they have paid.
/// `done` hears 0, or -1 when there was nothing to claim, one was refused, or another run is under way.
void claimAll(std::vector<Claim> claims, bool showCollectBuffs, engine::Callback<void(int code)> done);
