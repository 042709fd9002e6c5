#pragma once

#include "engine/core/Object.h"
#include "engine/skeleton/SkeletonData.h"

#include <memory>
#include <string_view>

namespace engine {

class Texture;

/// The content of a folder: the figure, and its pictures, which are loaded when they are first drawn.
class SkeletonFolder {
public:
    SkeletonFolder(std::string path, SkeletonData data);
    ~SkeletonFolder();

    const SkeletonData& getData() const { return data_; }
    Texture* getTexture(int page);  ///< null if the picture is missing

private:
    std::string path_;
    SkeletonData data_;
    std::vector<std::optional<Hold<Texture>>> textures_;
};

/// Loads figures by folder and keeps them, because every hit in a fight creates a new node.
class SkeletonLibrary {
public:
    static std::shared_ptr<SkeletonFolder> load(std::string_view folder);  ///< null if it fails; the second time without trying again
    static void drop(std::string_view folder);                             ///< existing nodes keep it
    static void dropUnused();                                              ///< called at a scene change
};

}  // namespace engine
