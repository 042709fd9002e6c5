/*
 * Shows a formation group as a card or in a popup.
 */
#pragma once

#include "ui/widgets/CardFace.h"

std::optional<CardFace> describeFormationCard(const engine::Payload& group);
void showFormationInfo(int groupId);
