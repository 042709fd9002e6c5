#include "engine/core/Object.h"
