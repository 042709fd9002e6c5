#pragma once

#include <cstdint>
#include <span>
#include <string>

namespace tools {

/// A file format with readable sources: the text form of FlatBuffers, with comments and without unnecessary quotation marks.
class FlatText {
public:
    /// Takes the schema from its header, "…_bfbs_generated.h".
    template <class Schema>
    static FlatText of()
    {
        return {{Schema::data(), Schema::size()}};
    }

    std::string toBytes(const std::string& source, const std::string& file) const;  ///< throws an error with file and line
    std::string toText(const std::string& bytes, const std::string& file) const;    ///< throws if it is damaged or in another format

private:
    FlatText(std::span<const std::uint8_t> schema) : schema_(schema) {}

    std::span<const std::uint8_t> schema_;
};

}  // namespace tools
