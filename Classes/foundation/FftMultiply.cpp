#include "foundation/FftMultiply.h"

#include <bit>
#include <cmath>
#include <numbers>

namespace {

constexpr std::uint32_t kBase = 10'000;  // small enough for exact sums of products in a double

struct Complex {
    double re = 0;
    double im = 0;

    Complex operator+(Complex o) const { return {re + o.re, im + o.im}; }
    Complex operator-(Complex o) const { return {re - o.re, im - o.im}; }
    Complex operator*(Complex o) const { return {re * o.re - im * o.im, re * o.im + im * o.re}; }
    Complex mirrored() const { return {re, -im}; }
};

using Wave = std::vector<Complex>;

/// The roots of unity for each step of the transform; those for a step of n pairs begin at n.
Wave rootsFor(std::size_t size)
{
    Wave roots(size);
    for (std::size_t pairs = size / 2; pairs > 0; pairs /= 2) {
        for (std::size_t i = 0; i < pairs; ++i) {
            const double angle = std::numbers::pi * double(i) / double(pairs);
            roots[pairs + i] = pairs == size / 2 ? Complex{std::cos(angle), std::sin(angle)} : roots[(pairs + i) * 2];
        }
    }
    return roots;
}

/// Leaves the result in the shuffled order that transformBack() expects.
void transform(Wave& wave, const Wave& roots)
{
    for (std::size_t pairs = wave.size() / 2; pairs > 0; pairs /= 2) {
        for (std::size_t start = 0; start < wave.size(); start += pairs * 2) {
            for (std::size_t i = start; i < start + pairs; ++i) {
                const auto low = wave[i];
                const auto high = wave[i + pairs];
                wave[i] = low + high;
                wave[i + pairs] = (low - high) * roots[pairs + i - start];
            }
        }
    }
}

void transformBack(Wave& wave, const Wave& roots)
{
    for (std::size_t pairs = 1; pairs < wave.size(); pairs *= 2) {
        for (std::size_t start = 0; start < wave.size(); start += pairs * 2) {
            for (std::size_t i = start; i < start + pairs; ++i) {
                const auto low = wave[i];
                const auto high = wave[i + pairs] * roots[pairs + i - start].mirrored();
                wave[i] = low + high;
                wave[i + pairs] = low - high;
            }
        }
    }
}

}  // namespace

std::vector<std::uint32_t> fftMultiply(const std::vector<std::uint32_t>& a, const std::vector<std::uint32_t>& b)
{
    if (a.empty() || b.empty()) return {};

    // One number is the real part, the other the imaginary part: the imaginary part of the square is then twice their product, which saves
    // one transform.
    Wave wave(std::bit_ceil((a.size() + b.size()) * 2));
    for (std::size_t i = 0; i < a.size(); ++i) {
        wave[i * 2].re = a[i] % kBase;
        wave[i * 2 + 1].re = a[i] / kBase;
    }
    for (std::size_t i = 0; i < b.size(); ++i) {
        wave[i * 2].im = b[i] % kBase;
        wave[i * 2 + 1].im = b[i] / kBase;
    }
    const auto roots = rootsFor(wave.size());
    transform(wave, roots);
    for (auto& value : wave) value = value * value;
    transformBack(wave, roots);

    std::vector<std::uint32_t> product(a.size() + b.size());
    const double share = 0.5 / double(wave.size());
    std::uint64_t carry = 0;
    const auto nextDigit = [&](std::size_t i) {
        carry += std::uint64_t(std::llround(wave[i].im * share));
        const auto digit = std::uint32_t(carry % kBase);
        carry /= kBase;
        return digit;
    };
    for (std::size_t i = 0; i < product.size(); ++i) {
        const auto low = nextDigit(i * 2);
        product[i] = low + kBase * nextDigit(i * 2 + 1);
    }
    while (!product.empty() && product.back() == 0) product.pop_back();
    return product;
}
