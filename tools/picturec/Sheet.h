#pragma once

#include "tools/common/Output.h"
#include "tools/picturec/Image.h"
#include "tools/picturec/Recipe.h"

#include <functional>
#include <string>
#include <vector>

/// Where a picture lies in a sheet, from the top left.
struct Place {
    const Recipe* picture;
    int x = 0;
    int y = 0;
};

Surface pack(std::vector<Place>& places, const std::function<Surface(const Recipe&)>& pictureOf);  ///< fills in the places

/// Packs the pictures into one and lists their places in a property list, unless both are there already.
void writeSheet(tools::Output& output, const std::filesystem::path& folder, const std::string& name, std::vector<const Recipe*> pictures);
