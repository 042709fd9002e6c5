#pragma once

#include "engine/core/Value.h"

#include <string_view>

namespace engine {

/// Reads property lists as maps. The map is empty if the file is missing, damaged or not a dictionary.
class PropertyList {
public:
    static ValueMap read(std::string_view name);
    static ValueMap parse(std::string_view content);
    static bool write(std::string_view path, const ValueMap& map);
};

}  // namespace engine
