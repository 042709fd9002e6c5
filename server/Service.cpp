#include "server/Service.h"

#include <strings.h>

#include <charconv>
#include <fstream>

namespace server {

std::string Request::header(std::string_view name) const
{
    for (const std::string& line : headers) {
        if (line.find(':') != name.size() || strncasecmp(line.c_str(), name.data(), name.size()) != 0) continue;
        return line.substr(std::min(line.find_first_not_of(' ', name.size() + 1), line.size()));
    }
    return {};
}

std::string Request::origin() const
{
    const auto scheme = address.find("://");
    return address.starts_with('/') || scheme == std::string::npos ? "" : address.substr(0, address.find('/', scheme + 3));
}

std::string Request::target() const { return address.substr(origin().size()); }

Reply fileReply(const Request& request, const std::string& file)
{
    std::ifstream source(file, std::ios::binary | std::ios::ate);
    const auto length = std::streamoff(source.tellg());
    if (length < 0) return {404, "no such file"};
    const auto size = std::size_t(length);
    const auto part = [&](std::size_t first, std::size_t count) {
        std::string bytes(count, '\0');
        source.seekg(std::streamoff(first)).read(bytes.data(), std::streamsize(count));
        return bytes;
    };

    constexpr std::string_view kUnit = "bytes=";
    const std::string range = request.header("Range");
    const char* end = range.data() + range.size();
    std::size_t first = 0;
    const auto read = std::from_chars(range.starts_with(kUnit) ? range.data() + kUnit.size() : end, end, first);
    if (read.ec != std::errc() || *read.ptr != '-') return {200, part(0, size), {"Accept-Ranges: bytes"}};

    std::size_t last = size;
    std::from_chars(read.ptr + 1, end, last);
    if (first >= size || last < first) return {416, "", {"Content-Range: bytes */" + std::to_string(size)}};
    last = std::min(last, size - 1);
    return {206,
            part(first, last - first + 1),
            {"Content-Range: bytes " + std::to_string(first) + "-" + std::to_string(last) + "/" + std::to_string(size)}};
}

}  // namespace server
