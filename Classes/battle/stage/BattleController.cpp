#include "battle/stage/BattleController.h"

#include "app/Reset.h"

using namespace Battle;

namespace {

const ResetAtRestart resetAtRestart(Reset::Managers, [] { BattleController::getInstance()->dailyReset(); });

}  // namespace

void BattleController::addDelegate(ResultDelegate* delegate) { delegates_.add(delegate); }

bool BattleController::onResult(ResultType type, float delay, bool stopFirst)
{
    bool isHeard = false;
    delegates_.tell([&](ResultDelegate& delegate) {
        isHeard = true;
        type == ResultType::Exit ? delegate.exit(stopFirst) : delegate.result(type == ResultType::Win, delay);
    });
    return isHeard;
}
