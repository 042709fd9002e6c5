#pragma once

#include "tools/common/Output.h"
#include "tools/picturec/Recipe.h"

#include <string>
#include <vector>

/// Packs the pictures into one and lists their places in a property list, unless both are there already.
void writeSheet(tools::Output& output, const std::filesystem::path& folder, const std::string& name, std::vector<const Recipe*> pictures);
