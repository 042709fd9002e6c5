#pragma once

#include <string>
#include <string_view>

/// The first digits of a whole number with their unit, always rounded down: "1234567" gives "1.23M".
/// Units are K, M, B, T, then aa to ez. Up to three digits stay as they are.
std::string shortAmount(std::string_view digits);
