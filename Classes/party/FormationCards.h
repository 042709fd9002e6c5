#pragma once

#include "engine/core/Pending.h"
#include "ui/widgets/CardFace.h"

inline std::optional<CardFace> describeFormationCard([[maybe_unused]] const engine::Payload& group)
{
    PENDING("the formation table");
    return {};
}

inline void showFormationInfo([[maybe_unused]] int groupId) { PENDING("the information popup of a formation group"); }
