#pragma once

#include <string_view>

namespace engine {

class SkeletonData;

/// Finds figures by folder and keeps them: every hit in a fight makes a new node.
class SkeletonLibrary {
public:
    static const SkeletonData* load(std::string_view folder);   ///< null for a folder that fails, at once the second time
    static void drop(std::string_view folder);
    static void dropUnused();                                   ///< at a scene change
};

}  // namespace engine
