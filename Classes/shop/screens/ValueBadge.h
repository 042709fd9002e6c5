#pragma once

#include "ui/Screen.h"

/// The badge that says how many times its price something is worth. Null, and no badge, for a value of 0.
engine::Sprite* addValueBadge(engine::Node* parent, const std::string& value, const ui::Place& place, bool isSoldOut = false);
