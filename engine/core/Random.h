#pragma once

#include <cstddef>
#include <cstdint>
#include <random>

namespace engine {

/// The random generator. The same seed gives the same game on every device.
class Random {
public:
    Random();  ///< with a random seed
    explicit Random(std::uint32_t seed) : twister_(seed) {}

    void seed(std::uint32_t seed) { twister_.seed(seed); }
    int integer(int low, int high);     ///< including both limits; returns low if high is smaller
    float real(float low, float high);  ///< never reaches high
    float fraction();                   ///< at least 0, below 1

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

/// The game's generator, for the main thread.
Random& sharedRandom();

}  // namespace engine
