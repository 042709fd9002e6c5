#pragma once

#include <string_view>

/// Whether the name is that of a popup or component still to come: asking for it gives nothing, and is no mistake.
bool isUnbuilt(std::string_view className);
