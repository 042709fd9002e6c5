#pragma once

#include "engine/core/Pending.h"
#include "ui/widgets/CardFace.h"

/// A table row gives its basic grade; the player's hero its own, and the rest from its row.
inline std::optional<CardFace> describeHeroCard([[maybe_unused]] const engine::Payload& record, [[maybe_unused]] bool isTableRow)
{
    PENDING("the hero table");
    return {};
}

inline std::optional<CardFace> describeSkinCard([[maybe_unused]] const engine::Payload& row)
{
    PENDING("the skin table");
    return {};
}
