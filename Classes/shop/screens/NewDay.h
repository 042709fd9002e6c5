#pragma once

#include "engine/core/Callback.h"

namespace engine {
class Node;
}

/// For a screen that stays open over the server's midnight: the shop's lists come anew, and then `show` runs.
/// It waits for a purchase to end and for a product's popup to close. Call it once for a screen.
void onNewShopDay(engine::Node* screen, engine::Callback<void()> show);
