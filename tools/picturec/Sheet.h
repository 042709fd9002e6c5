#pragma once

#include "tools/common/Output.h"
#include "tools/picturec/Image.h"
#include "tools/picturec/Recipe.h"

#include <functional>
#include <string>
#include <vector>

/// The position of a picture in a sheet, measured from the top left.
struct Place {
    const Recipe* picture;
    int x = 0;
    int y = 0;
};

Surface pack(std::vector<Place>& places, const std::function<Surface(const Recipe&)>& pictureOf);  ///< fills in the places

/// Packs the pictures into a sheet and lists their positions in a property list, unless both are up to date.
void writeSheet(tools::Output& output, const std::filesystem::path& folder, const std::string& name, std::vector<const Recipe*> pictures);
