#pragma once

#include <cstdint>
#include <span>
#include <string>

namespace tools {

/// A file format with readable sources: the text form of FlatBuffers, with comments and without needless quotation marks.
class FlatText {
public:
    /// From the header that holds the schema: "…_bfbs_generated.h".
    template <class Schema>
    static FlatText of()
    {
        return {{Schema::data(), Schema::size()}};
    }

    std::string toBytes(const std::string& source, const std::string& file) const;  ///< throws with file, line and what is wrong
    std::string toText(const std::string& bytes, const std::string& file) const;    ///< throws when it is another format, or damaged

private:
    FlatText(std::span<const std::uint8_t> schema) : schema_(schema) {}

    std::span<const std::uint8_t> schema_;
};

}  // namespace tools
