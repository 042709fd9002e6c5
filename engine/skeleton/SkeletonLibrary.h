#pragma once

#include "engine/core/Object.h"
#include "engine/skeleton/SkeletonData.h"

#include <memory>
#include <string_view>

namespace engine {

class Texture;

/// What one folder holds: the figure, and its pictures from the moment they are first drawn.
class SkeletonFolder {
public:
    SkeletonFolder(std::string path, SkeletonData data);
    ~SkeletonFolder();

    const SkeletonData& getData() const { return data_; }
    Texture* getTexture(int page);  ///< null for a missing picture

private:
    std::string path_;
    SkeletonData data_;
    std::vector<std::optional<Hold<Texture>>> textures_;
};

/// Finds figures by folder and keeps them: every hit in a fight makes a new node.
class SkeletonLibrary {
public:
    static std::shared_ptr<SkeletonFolder> load(std::string_view folder);  ///< null for a folder that fails, at once the second time
    static void drop(std::string_view folder);                             ///< nodes that live keep theirs
    static void dropUnused();                                              ///< at a scene change
};

}  // namespace engine
