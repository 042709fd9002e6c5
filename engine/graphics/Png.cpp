#include "engine/graphics/Png.h"

#include <libdeflate.h>

#include <algorithm>
#include <bit>
#include <cstring>
#include <memory>

namespace engine::png {

namespace {

using Bytes = std::span<const std::uint8_t>;

constexpr std::uint8_t kStart[] = {0x89, 'P', 'N', 'G', '\r', '\n', 0x1A, '\n', 0, 0, 0, 13, 'I', 'H', 'D', 'R'};
constexpr std::uint8_t kPlainRgba[] = {8, 6, 0, 0, 0};  // depth, colours, compression, filters, interlacing
constexpr std::size_t kFirstChunk = 8, kWidthAt = 16, kHeightAt = 20, kKindAt = 24;
constexpr std::size_t kChunkFrame = 12;  // length and name before the content, and a checksum after it
constexpr std::size_t kBestCompression = 1032;
constexpr std::size_t kPixel = 4;

enum Filter { None, Left, Above, Mean, Nearest };

unsigned bigEndian(const std::uint8_t* bytes)
{
    return unsigned(bytes[0]) << 24 | unsigned(bytes[1]) << 16 | unsigned(bytes[2]) << 8 | bytes[3];
}

std::vector<std::uint8_t> compressedRows(Bytes file)
{
    std::vector<std::uint8_t> joined;
    joined.reserve(file.size());
    for (Bytes rest = file.subspan(kFirstChunk); rest.size() >= kChunkFrame;) {
        const std::size_t length = bigEndian(rest.data());
        if (length > rest.size() - kChunkFrame) return {};
        if (std::memcmp(&rest[4], "IDAT", 4) == 0) joined.insert(joined.end(), &rest[8], &rest[8] + length);
        rest = rest.subspan(kChunkFrame + length);
    }
    return joined;
}

/// False unless the data is complete and has exactly that size.
bool inflate(Bytes compressed, std::size_t size, std::vector<std::uint8_t>& plain)
{
    if (compressed.size() <= size / kBestCompression) return false;
    if (size > plain.capacity()) plain = std::vector<std::uint8_t>();
    plain.resize(size);
    const std::unique_ptr<libdeflate_decompressor, decltype(&libdeflate_free_decompressor)> inflater(libdeflate_alloc_decompressor(),
                                                                                                     libdeflate_free_decompressor);
    return inflater && libdeflate_zlib_decompress(inflater.get(), compressed.data(), compressed.size(), plain.data(), size, nullptr) == 0;
}

int nearest(int left, int above, int corner)
{
    const int toLeft = std::abs(above - corner), toAbove = std::abs(left - corner), toCorner = std::abs(left + above - 2 * corner);
    return toLeft <= toAbove && toLeft <= toCorner ? left : toAbove <= toCorner ? above : corner;
}

/// Decodes a row, which is stored as the difference from a prediction based on earlier pixels. False if the filter is unknown.
bool unfilter(int filter, std::span<std::uint8_t> row, const std::uint8_t* above)
{
    const auto add = [&](auto guess) {
        for (std::size_t i = 0; i < kPixel; ++i) row[i] += guess(0, above[i], 0);
        for (std::size_t i = kPixel; i < row.size(); ++i) row[i] += guess(row[i - kPixel], above[i], above[i - kPixel]);
    };
    if (filter == Left) add([](int left, int, int) { return left; });
    if (filter == Above) add([](int, int up, int) { return up; });
    if (filter == Mean) add([](int left, int up, int) { return (left + up) / 2; });
    if (filter == Nearest) add(nearest);
    return filter <= Nearest;
}

}  // namespace

std::optional<Image> readSize(Bytes file)
{
    if (file.size() <= 45 || !std::ranges::equal(kStart, file.first(sizeof kStart))) return {};
    const bool isWhole = std::memcmp(&file[file.size() - 8], "IEND", 4) == 0;
    const unsigned width = bigEndian(&file[kWidthAt]), height = bigEndian(&file[kHeightAt]);
    if (!isWhole || std::min(width, height) == 0 || std::max(width, height) > kLargestSide) return Image();
    return Image{int(width), int(height), {}};
}

std::optional<Image> read(Bytes file, std::vector<std::uint8_t> room)
{
    auto image = readSize(file);
    if (!image || image->width == 0) return image;
    if (!std::ranges::equal(kPlainRgba, file.subspan(kKindAt, sizeof kPlainRgba))) return {};

    // Each stored row begins with its filter. Those bytes are removed in place, so that the pixels are in memory only once.
    const std::size_t length = std::size_t(image->width) * kPixel, rows = image->height;
    auto& pixels = image->pixels = std::move(room);
    if (!inflate(compressedRows(file), (length + 1) * rows, pixels)) return Image();
    std::vector<std::uint8_t> row(length), above(length);
    for (std::size_t y = 0; y < rows; ++y) {
        const std::uint8_t* stored = &pixels[y * (length + 1)];
        std::memcpy(row.data(), stored + 1, length);
        if (!unfilter(stored[0], row, above.data())) return Image();
        multiplyByAlpha(row, &pixels[y * length]);
        row.swap(above);
    }
    pixels.resize(length * rows);
    return image;
}

void multiplyByAlpha(Bytes plain, std::uint8_t* multiplied)
{
    // Two channels in each multiplication, and no branch: the compiler does several pixels at once.
    static_assert(std::endian::native == std::endian::little);
    constexpr std::uint32_t kPair = 0x00FF00FF, kHalves = 0x00800080, kOpaque = 0x00FF0000;
    for (std::size_t i = 0; i < plain.size() / kPixel; ++i) {
        std::uint32_t pixel;
        std::memcpy(&pixel, &plain[i * kPixel], kPixel);
        const auto scaled = [alpha = pixel >> 24](std::uint32_t pair) {
            const std::uint32_t product = pair * alpha + kHalves;
            return (product + (product >> 8 & kPair)) >> 8 & kPair;
        };
        pixel = scaled(pixel & kPair) | scaled((pixel >> 8 & 0xFF) | kOpaque) << 8;
        std::memcpy(multiplied + i * kPixel, &pixel, kPixel);
    }
}

}  // namespace engine::png
