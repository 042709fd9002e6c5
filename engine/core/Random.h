#pragma once

#include <cstddef>
#include <cstdint>
#include <random>

namespace engine {

/// The random generator: a seed gives the same game everywhere.
class Random {
public:
    Random();  ///< seeded by chance
    explicit Random(std::uint32_t seed) : twister_(seed) {}

    void seed(std::uint32_t seed) { twister_.seed(seed); }
    int integer(int low, int high);     ///< both ends included; low when high is below it
    float real(float low, float high);  ///< never reaches high
    float fraction();                   ///< from 0, never 1

    /// A pointer to an element, or null for an empty list.
    template <class List>
    auto pick(List& list) -> decltype(&*list.begin())
    {
        if (list.begin() == list.end()) return nullptr;
        return &*(list.begin() + std::ptrdiff_t(integer(0, int(list.size()) - 1)));
    }

private:
    std::mt19937 twister_;
};

/// What the game draws from, on the main thread.
Random& sharedRandom();

}  // namespace engine
