#pragma once

#include "ui/Screen.h"

/// The badge that says how many times its price something is worth. There is none, and this gives null, for a value of 0.
engine::Sprite* addValueBadge(engine::Node* parent, const std::string& value, const ui::Place& place, bool isSoldOut = false);
