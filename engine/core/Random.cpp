#include "engine/core/Random.h"

#include <cmath>

namespace engine {

Random::Random() : twister_(std::random_device{}()) {}

int Random::integer(int low, int high)
{
    if (high <= low) return low;
    const auto count = std::uint64_t(std::int64_t(high) - low + 1);
    // The upper half of the product is the result; the few draws that would favour some numbers are repeated.
    const auto surplus = (std::uint64_t(1) << 32) % count;
    for (;;) {
        const auto product = std::uint64_t(std::uint32_t(twister_())) * count;
        if ((product & 0xFFFFFFFF) >= surplus) return int(low + std::int64_t(product >> 32));
    }
}

float Random::real(float low, float high)
{
    if (!(high > low)) return low;
    const double share = double(std::uint32_t(twister_())) / 4294967296.0;
    const float value = float(low + (double(high) - low) * share);
    return value < high ? value : std::nextafter(high, low);
}

float Random::fraction() { return float(std::uint32_t(twister_()) >> 8) / 16777216.f; }

Random& sharedRandom()
{
    static Random& random = *new Random;
    return random;
}

}  // namespace engine
