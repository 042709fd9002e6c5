#include "battle/stage/BattleController.h"

#include "app/Reset.h"

#include <algorithm>

using namespace Battle;

namespace {

const ResetAtRestart resetAtRestart(Reset::Managers, [] { BattleController::getInstance()->dailyReset(); });

}  // namespace

void BattleController::addDelegate(ResultDelegate* delegate)
{
    if (delegate && std::ranges::count(delegates_, delegate) == 0) delegates_.push_back(delegate);
}

bool BattleController::onResult(ResultType type, float delay, bool stopFirst)
{
    const auto listening = delegates_;  // one may remove itself or others
    for (auto* delegate : listening) {
        if (std::ranges::count(delegates_, delegate) == 0) continue;
        type == ResultType::Exit ? delegate->exit(stopFirst) : delegate->result(type == ResultType::Win, delay);
    }
    return !listening.empty();
}
