#include "battle/stage/StageController.h"

#include "app/Reset.h"

namespace {

const ResetAtRestart reset(Reset::Managers, [] { StageController::getInstance()->dailyReset(); });

}  // namespace
