/*
 * Passes raw bytes straight to the buffer, while numbers, including the lengths of texts, first go
 * through the stream's byte order. Reading must therefore use the same order and the same sequence
 * of types as writing.
 */
#include "foundation/Stream.h"

#include <cstdint>

namespace Korvo {

Stream& Stream::writeRaw(const char* source, std::size_t count)
{
    buffer_.writeRaw(source, count);
    return *this;
}

Stream& Stream::readRaw(char* target, std::size_t count)
{
    buffer_.readRaw(target, count);
    return *this;
}

Stream& Stream::writeHeader(const char* source, std::size_t count)
{
    buffer_.writeHeader(source, count);
    return *this;
}

Stream& Stream::close()
{
    char bytes[sizeof(std::uint64_t)];
    // The size is taken before the header is written, so it does not count its own eight bytes.
    toBytes(std::uint64_t(buffer_.size()), bytes);
    return writeHeader(bytes, sizeof bytes);
}

Stream& operator<<(Stream& stream, std::string_view text)
{
    // "abc" is stored as the length 4, then its three letters and the zero.
    const std::string record(text.substr(0, text.find('\0')));
    return (stream << std::uint32_t(record.size() + 1)).writeRaw(record.c_str(), record.size() + 1);
}

Stream& operator>>(Stream& stream, std::string& text)
{
    std::uint32_t length = 0;
    stream >> length;
    text.resize(std::min<std::size_t>(length, stream.buffer_.size()));  // in case the length is damaged
    stream.readRaw(text.data(), text.size());
    // Without a zero, find() gives npos and min() keeps the whole text.
    text.resize(std::min(text.find('\0'), text.size()));
    return stream;
}

Stream& operator>>(Stream& stream, std::unique_ptr<char[]>& text)
{
    std::string content;
    stream >> content;
    // make_unique fills the array with zeros, so the extra byte ends the text.
    text = std::make_unique<char[]>(content.size() + 1);
    std::copy(content.begin(), content.end(), text.get());
    return stream;
}

}  // namespace Korvo
