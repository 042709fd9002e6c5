#include "battle/hud/BossFight.h"

BossFight BossFight::getCurrent() { return {}; }
