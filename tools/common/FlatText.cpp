#include "tools/common/FlatText.h"

#include <flatbuffers/idl.h>
#include <flatbuffers/reflection.h>

#include <stdexcept>

namespace tools {

namespace {

flatbuffers::IDLOptions options()
{
    flatbuffers::IDLOptions options;
    options.indent_step = 2;
    return options;
}

}  // namespace

std::string FlatText::toBytes(const std::string& source, const std::string& file) const
{
    flatbuffers::Parser parser(options());
    parser.Deserialize(schema_.data(), schema_.size());
    if (!parser.Parse(source.c_str(), nullptr, file.c_str())) throw std::runtime_error(parser.error_);
    const auto& built = parser.builder_;
    return std::string(reinterpret_cast<const char*>(built.GetBufferPointer()), built.GetSize());
}

std::string FlatText::toText(const std::string& bytes, const std::string& file) const
{
    flatbuffers::Parser parser(options());
    parser.Deserialize(schema_.data(), schema_.size());
    const reflection::Schema& schema = *reflection::GetSchema(schema_.data());
    const auto* data = reinterpret_cast<const std::uint8_t*>(bytes.data());
    const bool isOurs = bytes.size() >= 8 && flatbuffers::BufferHasIdentifier(data, parser.file_identifier_.c_str());
    if (!isOurs || !flatbuffers::Verify(schema, *schema.root_table(), data, bytes.size()))
        throw std::runtime_error(file + ": another format, or damaged");
    std::string text;
#if FLATBUFFERS_VERSION_MAJOR < 23
    flatbuffers::GenerateText(parser, data, &text);
#else
    flatbuffers::GenText(parser, data, &text);
#endif
    return text;
}

}  // namespace tools
