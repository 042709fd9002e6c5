#pragma once

#include <cstdint>
#include <vector>

/// For BigInteger: the exact product of two long numbers, each in digits of base 100,000,000, lowest first.
std::vector<std::uint32_t> fftMultiply(const std::vector<std::uint32_t>& a, const std::vector<std::uint32_t>& b);
