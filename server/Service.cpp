#include "server/Service.h"

#include <strings.h>

#include <charconv>
#include <fstream>

namespace server {
namespace {

auto isCalled(std::string_view name)
{
    return [name](const std::string& line) {
        return line.find(':') == name.size() && strncasecmp(line.c_str(), name.data(), name.size()) == 0;
    };
}

}  // namespace

std::string Request::header(std::string_view name) const
{
    const auto line = std::ranges::find_if(headers, isCalled(name));
    return line == headers.end() ? "" : line->substr(std::min(line->find_first_not_of(' ', name.size() + 1), line->size()));
}

int Request::count(std::string_view name) const { return int(std::ranges::count_if(headers, isCalled(name))); }

std::string Request::origin() const
{
    const auto scheme = address.find("://");
    return address.starts_with('/') || scheme == std::string::npos ? "" : address.substr(0, address.find('/', scheme + 3));
}

std::string Request::target() const { return address.substr(origin().size()); }

std::string Reply::piece(std::size_t first, std::size_t most) const
{
    if (!filePart.file) return body.substr(std::min(first, body.size()), most);
    std::string bytes(std::min(most, filePart.size - std::min(first, filePart.size)), '\0');
    filePart.file->seekg(std::streamoff(filePart.first + first)).read(bytes.data(), std::streamsize(bytes.size()));
    bytes.resize(std::size_t(filePart.file->gcount()));
    return bytes;
}

Reply fileReply(const Request& request, const std::string& file)
{
    const auto source = std::make_shared<std::ifstream>(file, std::ios::binary | std::ios::ate);
    const auto length = std::streamoff(source->tellg());
    if (length < 0) return {404, "no such file"};
    const auto size = std::size_t(length);

    constexpr std::string_view kUnit = "bytes=";
    const std::string range = request.header("Range");
    const char* end = range.data() + range.size();
    std::size_t first = 0;
    const auto read = std::from_chars(range.starts_with(kUnit) ? range.data() + kUnit.size() : end, end, first);
    if (read.ec != std::errc() || *read.ptr != '-') return {.headers = {"Accept-Ranges: bytes"}, .filePart = {source, 0, size}};

    std::size_t last = size;
    std::from_chars(read.ptr + 1, end, last);
    if (first >= size || last < first) return {416, "", {"Content-Range: bytes */" + std::to_string(size)}};
    last = std::min(last, size - 1);
    return {.status = 206,
            .headers = {"Content-Range: bytes " + std::to_string(first) + "-" + std::to_string(last) + "/" + std::to_string(size)},
            .filePart = {source, first, last - first + 1}};
}

}  // namespace server
