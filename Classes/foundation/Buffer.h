#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace Korvo {

/// Bytes that are written at the end and read from the front. Used by Stream.
class IBuffer {
public:
    virtual ~IBuffer() = default;

    virtual void writeRaw(const char* source, std::size_t count) = 0;
    virtual void readRaw(char* target, std::size_t count) = 0;  ///< zeros after the last unread byte
    virtual std::size_t size() const = 0;                       ///< of the unread bytes
    virtual const char* data() const = 0;
    virtual void eraseNBytes(std::size_t count) = 0;  ///< skips them
    virtual void clear() = 0;
    virtual void setContent(const char* source, std::size_t count) = 0;
    virtual void writeHeader(const char* source, std::size_t count) = 0;  ///< in front of everything, as if already read
    virtual std::string debug(unsigned char bytesPerLine) const = 0;      ///< "0a ff"; 0 means a single line
};

class Buffer : public IBuffer {
public:
    explicit Buffer(std::string_view content = {}) : bytes_(content.begin(), content.end()) {}
    Buffer(const char* source, std::size_t count) : bytes_(source, source + count) {}

    void writeRaw(const char* source, std::size_t count) override;
    void readRaw(char* target, std::size_t count) override;
    std::size_t size() const override { return bytes_.size() - position_; }
    const char* data() const override { return bytes_.data() + position_; }
    void eraseNBytes(std::size_t count) override;
    void clear() override;
    void setContent(const char* source, std::size_t count) override;
    void writeHeader(const char* source, std::size_t count) override;
    std::string debug(unsigned char bytesPerLine) const override;

    std::string_view storage() const { return {bytes_.data(), bytes_.size()}; }  ///< including the headers

private:
    std::vector<char> bytes_;
    std::size_t position_ = 0;
};

}  // namespace Korvo
