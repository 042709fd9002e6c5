#pragma once

#include "ui/widgets/CardFace.h"

/// A table row gives its basic grade; the player's hero its own, and the rest from its row.
std::optional<CardFace> describeHeroCard(const engine::Payload& record, bool isTableRow);
std::optional<CardFace> describeSkinCard(const engine::Payload& row);
