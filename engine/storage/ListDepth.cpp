/*
 * Checks a property list before the library reads it, without building any values. Text is scanned
 * for the tags of arrays and dictionaries; a binary list is walked from its top object, along the
 * same references that the library would follow. Content that is merely damaged may pass, because
 * only nesting, the number of objects and zeros in texts are judged here.
 */
#include "engine/storage/ListDepth.h"

#include <cstdint>

namespace engine {

namespace {

constexpr int kDeepest = 200;
constexpr int kMostItems = 2'000'000;

bool isReadableText(std::string_view text)
{
    if (text.find('\0') != std::string_view::npos) return false;
    int depth = 0;
    for (std::size_t at = text.find('<'); at != std::string_view::npos; at = text.find('<', at + 1)) {
        // Six letters are enough for "/array", the longest beginning that is compared.
        const auto tag = text.substr(at + 1, 6);
        if (tag.starts_with("array") || tag.starts_with("dict")) {
            const std::size_t end = text.find('>', at);
            // An element such as "<dict/>" has no end tag, so counting it would raise the depth
            // for good.
            const bool isEmpty = end != std::string_view::npos && text[end - 1] == '/';
            if (!isEmpty && ++depth > kDeepest) return false;
        } else if (tag.starts_with("/array") || tag.starts_with("/dict")) {
            --depth;
        }
    }
    return true;
}

/// Reads a binary list in the same way as the library.
class BinaryWalk {
public:
    explicit BinaryWalk(std::string_view bytes) : bytes_(bytes)
    {
        // The last 32 bytes describe the rest. The caller has made sure of at least 40 bytes,
        // without which this subtraction could wrap around.
        const std::size_t trailer = bytes.size() - 32;
        offsetSize_ = number(trailer + 6, 1);
        referenceSize_ = number(trailer + 7, 1);
        objects_ = number(trailer + 8, 8);
        top_ = number(trailer + 16, 8);
        offsets_ = number(trailer + 24, 8);
    }

    bool isReadable() { return visit(top_, 0); }

private:
    // Reads up to 8 bytes with the highest first, so 01 02 gives 258. A place outside the content
    // gives 0, and since it is compared first, the subtraction after it can't wrap around.
    std::uint64_t number(std::uint64_t at, std::uint64_t size) const
    {
        if (at > bytes_.size() || size > 8 || size > bytes_.size() - at) return 0;
        std::uint64_t number = 0;
        for (const char byte : bytes_.substr(at, size)) number = number << 8 | std::uint8_t(byte);
        return number;
    }

    /// For a text with two bytes per letter.
    bool holdsZero(std::uint64_t at, std::uint64_t letters) const
    {
        for (; letters > 0 && at < bytes_.size(); --letters, at += 2)
            if (number(at, 2) == 0) return true;
        return false;
    }

    // False means that a limit was exceeded or a text holds a zero. An object is counted again at
    // each reference to it, because the library copies it each time, and a list that contains
    // itself ends at the depth limit.
    bool visit(std::uint64_t object, int depth)
    {
        if (depth > kDeepest || ++items_ > kMostItems) return false;
        if (object >= objects_ || object >= bytes_.size()) return true;  // the library refuses this itself
        std::uint64_t at = number(offsets_ + object * offsetSize_, offsetSize_);
        const auto marker = number(at++, 1);
        // The upper four bits are the kind and the lower four the count: 0xD3 is a dictionary with
        // 3 pairs, for which 6 references are followed.
        const auto kind = marker >> 4;
        if (kind != 0x6 && kind != 0xA && kind != 0xC && kind != 0xD) return true;

        std::uint64_t count = marker & 15;
        // A count of 15 means that the real one follows: first a byte whose lower four bits give
        // its size as a power of two, then the number. With 0x11 in that byte, it has 2 bytes.
        if (count == 15) {
            const auto size = std::uint64_t(1) << (number(at++, 1) & 15);
            count = number(at, size);
            at += size;
        }
        if (kind == 0x6) return !holdsZero(at, count);
        if (kind == 0xD) count *= 2;  // keys, then values
        // A false, huge count ends with the content. If the reference size is 0, the place doesn't
        // advance, and the limit for items ends the loop.
        for (; count > 0 && at < bytes_.size(); --count, at += referenceSize_) {
            if (!visit(number(at, referenceSize_), depth + 1)) return false;
        }
        return true;
    }

    std::string_view bytes_;
    std::uint64_t offsetSize_, referenceSize_, objects_, top_, offsets_;
    int items_ = 0;
};

}  // namespace

bool isReadableList(std::string_view content)
{
    if (!content.starts_with("bplist")) return isReadableText(content);
    return content.size() >= 40 && BinaryWalk(content).isReadable();
}

}  // namespace engine
