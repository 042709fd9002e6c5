/*
 * Has the collected rewards cleared when the managers are reset.
 */
#include "items/data/RewardItemManager.h"

#include "app/Reset.h"

namespace {

const ResetAtRestart reset(Reset::Managers, [] { RewardItemManager::getInstance()->dailyReset(); });

}  // namespace
