#include "server/Service.h"

#include <strings.h>

#include <charconv>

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

Reply fileReply(const Request& request, std::string content)
{
    constexpr std::string_view kUnit = "bytes=";
    const std::string range = request.header("Range");
    const std::string size = std::to_string(content.size());
    const char* end = range.data() + range.size();
    std::size_t first = 0;
    const auto read = std::from_chars(range.starts_with(kUnit) ? range.data() + kUnit.size() : end, end, first);
    if (read.ec != std::errc() || *read.ptr != '-') return {200, std::move(content), {"Accept-Ranges: bytes"}};

    std::size_t last = content.size();
    std::from_chars(read.ptr + 1, end, last);
    if (first >= content.size() || last < first) return {416, "", {"Content-Range: bytes */" + size}};
    last = std::min(last, content.size() - 1);
    return {206,
            content.substr(first, last - first + 1),
            {"Content-Range: bytes " + std::to_string(first) + "-" + std::to_string(last) + "/" + size}};
}

}  // namespace server
