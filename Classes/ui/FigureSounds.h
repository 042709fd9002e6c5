#pragma once

#include "engine/core/Callback.h"

namespace engine {
class Skeleton;
struct SkeletonEvent;
}  // namespace engine

namespace ui {

using FigureListener = engine::Callback<void(const engine::SkeletonEvent&)>;

/// For a figure's onEvent(): plays events named "sound" while the figure is visible, and passes all others to the listener.
FigureListener playSoundsOf(const engine::Skeleton* figure, FigureListener others = {});

}  // namespace ui
