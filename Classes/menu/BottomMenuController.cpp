#include "menu/BottomMenuController.h"

#include "app/Reset.h"

namespace {

const ResetAtRestart reset(Reset::Managers, [] { BottomMenuController::getInstance()->dailyReset(); });

}  // namespace
