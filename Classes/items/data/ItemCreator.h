#pragma once

#include "engine/core/Json.h"
#include "engine/core/Pending.h"

#include <string>

/// Gives the player a reward of any kind.
class ItemCreator {
public:
    static void createItem(int /*category*/, int /*itemId*/, const std::string& /*quantity*/, int /*recordId*/)
    {
        PENDING("the player's items");
    }
    static void createItemByJsonArr(const engine::json::Value& /*rewards*/) { PENDING("the player's items"); }
};
