#pragma once

#include "foundation/Buffer.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <memory>
#include <type_traits>

namespace Korvo {

enum Endian : int { LITTLE = 0, BIG = 1 };

/// Writes numbers and texts to a buffer and reads them back, in a fixed byte order. Nothing uses it yet.
class Stream {
public:
    explicit Stream(IBuffer& buffer, Endian order = globalEndian) : buffer_(buffer), order_(order) {}

    static Endian getGlobalEndian() { return globalEndian; }
    static void setGlobalEndian(Endian order) { globalEndian = order; }  ///< for streams created from now on
    Endian getLocalEndian() const { return order_; }

    Stream& writeRaw(const char* source, std::size_t count);
    Stream& readRaw(char* target, std::size_t count);
    Stream& writeHeader(const char* source, std::size_t count);
    Stream& close();  ///< writes the size of the content in front of it

    template <class T>
        requires std::is_arithmetic_v<T>
    friend Stream& operator<<(Stream& stream, T number)
    {
        char bytes[sizeof(T)];
        stream.toBytes(number, bytes);
        return stream.writeRaw(bytes, sizeof bytes);
    }
    template <class T>
        requires std::is_arithmetic_v<T>
    friend Stream& operator>>(Stream& stream, T& number)
    {
        char bytes[sizeof(T)];
        stream.readRaw(bytes, sizeof bytes);
        if constexpr (std::is_same_v<T, bool>) {
            number = bytes[0] != 0;
        } else {
            stream.arrange(bytes, sizeof bytes);
            std::memcpy(&number, bytes, sizeof bytes);
        }
        return stream;
    }

    /// A text ends at its first zero. It is written with its length and the zero.
    friend Stream& operator<<(Stream& stream, std::string_view text);
    friend Stream& operator>>(Stream& stream, std::string& text);
    friend Stream& operator>>(Stream& stream, std::unique_ptr<char[]>& text);

private:
    template <class T>
    void toBytes(T number, char* bytes) const
    {
        std::memcpy(bytes, &number, sizeof number);
        arrange(bytes, sizeof number);
    }
    void arrange(char* bytes, std::size_t count) const
    {
        if ((order_ == LITTLE) != (std::endian::native == std::endian::little)) std::reverse(bytes, bytes + count);
    }

    static inline Endian globalEndian = BIG;

    IBuffer& buffer_;
    Endian order_;
};

}  // namespace Korvo
