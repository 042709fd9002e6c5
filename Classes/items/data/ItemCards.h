#pragma once

#include "engine/core/Pending.h"
#include "ui/widgets/CardFace.h"

/// A table row gives its basic grade; the player's item its own, and the rest from its row. The badge shows the class that may wear it.
inline std::optional<CardFace> describeEquipmentCard([[maybe_unused]] const engine::Payload& record, [[maybe_unused]] bool isTableRow)
{
    PENDING("the equipment table");
    return {};
}
