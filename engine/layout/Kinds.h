#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Geometry.h"
#include "engine/layout/layout_generated.h"

#include <string_view>

namespace engine {
class Node;
}

namespace engine::layout {

using Reader = Callback<Node*(const NodeData&)>;

/// What makes nodes of a kind, by the name that stands in the file or another one for it. Empty for an unknown kind.
Reader findKind(std::string_view name);

/// Gives a node the fields that the file holds for it, and leaves the others alone. The room is its parent's size.
void apply(const NodeData& data, Node& node, Size room);

inline std::string_view text(const flatbuffers::String* text)
{
    return text ? std::string_view(text->c_str(), text->size()) : std::string_view();
}

}  // namespace engine::layout
