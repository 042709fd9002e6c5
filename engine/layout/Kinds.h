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

/// The function that creates nodes of a kind, by the kind's name in layout files or an older name. Empty for an unknown kind.
Reader findKind(std::string_view name);

/// Applies the fields in the file to a node, and leaves its other properties alone. `room` is the parent's size.
void apply(const NodeData& data, Node& node, Size room);

inline std::string_view text(const flatbuffers::String* text)
{
    return text ? std::string_view(text->c_str(), text->size()) : std::string_view();
}

}  // namespace engine::layout
