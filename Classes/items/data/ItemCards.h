#pragma once

#include "engine/core/Payload.h"
#include "ui/widgets/CardFace.h"

#include <optional>

/// A table row gives its basic grade; the player's item its own, and the rest from its row. The badge shows the class that may wear it.
std::optional<CardFace> describeEquipmentCard(const engine::Payload& record, bool isTableRow);
