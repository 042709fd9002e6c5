#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Json.h"

/// Reads numbers from the files of guides and tips: a missing value or one of another type is 0.
namespace guide {

inline float numberAt(const engine::json::Value& list, std::size_t place)
{
    const auto items = engine::json::items(list);
    return place < items.size() && items[place].IsNumber() ? items[place].GetFloat() : 0;
}

inline engine::Rect rectOf(const engine::json::Value& list)
{
    return {engine::Vec2{numberAt(list, 0), numberAt(list, 1)}, engine::Size{numberAt(list, 2), numberAt(list, 3)}};
}

}  // namespace guide
