#pragma once

#include "engine/layout/layout_bfbs_generated.h"
#include "tools/common/FlatText.h"

#include <string>

/// The layout file that the build would make from this source.
inline std::string layoutFile(const std::string& source)
{
    return tools::FlatText::of<engine::layout::LayoutDataBinarySchema>().toBytes(source, "layout");
}
