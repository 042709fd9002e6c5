#pragma once

#include "engine/core/Callback.h"

namespace engine {
class Skeleton;
struct SkeletonEvent;
}  // namespace engine

namespace ui {

using FigureListener = engine::Callback<void(const engine::SkeletonEvent&)>;

/// For a figure's onEvent(): what is named "sound" is played while the figure is seen, everything else goes to the listener.
FigureListener playSoundsOf(const engine::Skeleton* figure, FigureListener others = {});

}  // namespace ui
