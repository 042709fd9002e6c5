#pragma once

#include "engine/skeleton/Skeleton.h"

/// The figure is named after its folder, and plays its sounds. Never null: if the folder can't be loaded, the figure does nothing.
engine::Skeleton* addFigure(engine::Node* parent, std::string_view folder, engine::Vec2 position = {}, std::string_view skin = "default");
