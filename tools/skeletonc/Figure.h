#pragma once

#include "tools/picturec/Recipe.h"

#include <filesystem>
#include <map>
#include <string>
#include <vector>

struct Pair {
    double x = 0;
    double y = 0;
};

struct Bone {
    std::string name;
    std::string parent;
    Pair position;
    double rotation = 0;
    Pair scale = {1, 1};
};

/// A slot on a bone of the same name.
struct Part {
    std::string name;
    Pair pivot;    ///< position of the bone, from the middle of the picture
    Pair stretch;  ///< the displayed size; 0 means that of the picture
    double alpha = 1;
    bool light = false;
    bool isLayer = false;  ///< its drawing determines its position and joint
    std::size_t pictures = 0;
};

/// A picture of a part in one skin.
struct Look {
    std::size_t part = 0;
    std::size_t picture = 0;
    std::string region;
    Pair shift;  ///< from a layer's joint to its middle
};

struct Key {
    double share = 0;  ///< fraction of the animation's length
    double value = 0;
    bool held = false;
};

struct Event {
    double share = 0;
    std::string name;
    int number = 0;
    double real = 0;
    std::string text;
};

struct Animation {
    std::string name;
    double length = 0;
    std::map<std::pair<std::string, std::string>, std::vector<Key>> curves;  ///< by target and property
    std::vector<Event> events;
};

/// A skeleton, as described by its recipe.
struct Figure {
    std::string folder;
    std::string place;  ///< file and line, for error messages
    Pair size;
    std::vector<Bone> bones;
    std::vector<Part> parts;
    std::vector<Recipe> regions;
    std::map<std::string, std::vector<Look>> skins;
    std::vector<Animation> animations;
    std::filesystem::path writtenOut;  ///< a file in the full text form, which replaces everything except the regions

    std::string toText() const;  ///< in the full text form
};

/// The skeletons in all recipe files below the folder. Throws errors with file and line.
std::vector<Figure> readFigures(const std::filesystem::path& folder);
