/*
 * Holds one color either as four bytes or as four floats. Bytes widen to floats implicitly, while
 * the way back loses precision and so has to be asked for explicitly. Both forms default to opaque
 * black.
 */
#pragma once

#include <cstdint>

namespace engine {

struct ColorF;

struct Color {
    std::uint8_t r = 0;
    std::uint8_t g = 0;
    std::uint8_t b = 0;
    std::uint8_t a = 255;

    constexpr Color() = default;
    // Does not clamp: the casts keep the low eight bits, so 256 becomes 0 and -1 becomes 255.
    constexpr Color(int r, int g, int b, int a = 255) : r(std::uint8_t(r)), g(std::uint8_t(g)), b(std::uint8_t(b)), a(std::uint8_t(a)) {}
    explicit Color(const ColorF& color);  ///< clamps and rounds to nearest

    constexpr bool operator==(const Color&) const = default;

    // Only declared here, because Color is incomplete until its closing brace; the constexpr
    // definitions follow below.
    static const Color white, black, red, green, blue, yellow, magenta, orange, gray;
};

inline constexpr Color Color::white{255, 255, 255};
inline constexpr Color Color::black{0, 0, 0};
inline constexpr Color Color::red{255, 0, 0};
inline constexpr Color Color::green{0, 255, 0};
inline constexpr Color Color::blue{0, 0, 255};
inline constexpr Color Color::yellow{255, 255, 0};
inline constexpr Color Color::magenta{255, 0, 255};
inline constexpr Color Color::orange{255, 165, 0};
inline constexpr Color Color::gray{128, 128, 128};

/// The same as floats from 0 to 1.
struct ColorF {
    float r = 0;
    float g = 0;
    float b = 0;
    float a = 1;

    ColorF() = default;
    ColorF(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}
    ColorF(Color color) : r(color.r / 255.f), g(color.g / 255.f), b(color.b / 255.f), a(color.a / 255.f) {}

    bool operator==(const ColorF&) const = default;
};

}  // namespace engine
