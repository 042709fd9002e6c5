/*
 * Keeps all bytes in one vector, with position_ marking where the unread part begins. Reading
 * moves that mark forward, and the bytes before it are dropped once they make up at least half of
 * the vector. A header is put in front of everything and moves the mark along, so the unread part
 * stays the same.
 */
#include "foundation/Buffer.h"

#include "engine/core/Format.h"

#include <algorithm>

namespace Korvo {

void Buffer::writeRaw(const char* source, std::size_t count) { bytes_.insert(bytes_.end(), source, source + count); }

void Buffer::readRaw(char* target, std::size_t count)
{
    const auto available = std::min(count, size());
    std::fill(std::copy_n(data(), available, target), target + count, '\0');
    eraseNBytes(available);
}

void Buffer::eraseNBytes(std::size_t count)
{
    // Limited to size(), so that position_ can't pass the end and size() can't wrap around. With
    // 10 bytes, skipping 4 only moves the mark; skipping 1 more brings it to 5, and the vector
    // shrinks to the 5 unread bytes.
    position_ += std::min(count, size());
    if (position_ < bytes_.size() / 2) return;  // the unread rest is moved only when it is the smaller part
    bytes_.erase(bytes_.begin(), bytes_.begin() + std::ptrdiff_t(position_));
    position_ = 0;
}

void Buffer::clear()
{
    bytes_.clear();
    position_ = 0;
}

void Buffer::setContent(const char* source, std::size_t count)
{
    clear();
    writeRaw(source, count);
}

void Buffer::writeHeader(const char* source, std::size_t count)
{
    bytes_.insert(bytes_.begin(), source, source + count);
    position_ += count;
}

std::string Buffer::debug(unsigned char bytesPerLine) const
{
    std::string text;
    for (std::size_t i = 0; i < size(); ++i) {
        if (i > 0) text += bytesPerLine && i % bytesPerLine == 0 ? '\n' : ' ';
        text += engine::format("%02x", static_cast<unsigned char>(data()[i]));
    }
    return text;
}

}  // namespace Korvo
