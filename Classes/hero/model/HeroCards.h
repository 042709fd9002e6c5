#pragma once

#include "ui/widgets/CardFace.h"

/// Takes a table row, or the player's hero, whose card shows its own grade.
std::optional<CardFace> describeHeroCard(const engine::Payload& record, bool isTableRow);
std::optional<CardFace> describeSkinCard(const engine::Payload& row);
