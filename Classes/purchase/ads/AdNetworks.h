#pragma once

#include "engine/core/Pending.h"

// Calls into the host's wrappers of the two ad networks.

struct AdMobController {
    static void init() { PENDING("the host's wrapper"); }
    static void load() { PENDING("the host's wrapper"); }
};

struct UnityAdsController {
    static void init() { PENDING("the host's wrapper"); }
    static void load() { PENDING("the host's wrapper"); }
};
