#pragma once

#include "engine/core/Value.h"

#include <string_view>

namespace engine {

/// Property lists as maps. Missing, damaged or no dictionary: an empty map.
class PropertyList {
public:
    static ValueMap read(std::string_view name);
    static ValueMap parse(std::string_view content);
    static bool write(std::string_view path, const ValueMap& map);
};

}  // namespace engine
