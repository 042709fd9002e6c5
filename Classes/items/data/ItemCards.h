#pragma once

#include "engine/core/Payload.h"
#include "ui/widgets/CardFace.h"

#include <optional>

/// A table row is shown with its basic grade, the player's item with its own. The badge shows the class that may wear it.
std::optional<CardFace> describeEquipmentCard(const engine::Payload& record, bool isTableRow);
