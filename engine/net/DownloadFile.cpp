#include "engine/net/DownloadFile.h"

#include "engine/core/Format.h"
#include "engine/storage/Files.h"

#include <fcntl.h>
#include <strings.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine::net {
namespace {

constexpr int kPartialContent = 206;
constexpr const char* kUnfinished = ".part";

std::string headerValue(std::string_view headers, std::string_view name)
{
    for (const std::string& line : split(headers, "\r\n")) {
        if (strncasecmp(line.c_str(), name.data(), name.size()) == 0) return line.substr(name.size());
    }
    return {};
}

}  // namespace

DownloadFile::DownloadFile(const std::string& target, bool resume)
    : target_(target.starts_with('/') ? target : Files::writablePath() + target), resume_(resume)
{
    // This also refuses places outside the writable path.
    if (!Files::makeFolder(target_.substr(0, target_.rfind('/') + 1))) {
        fail(Download::Result::DiskFull);
        return;
    }
    unfinished_ = target_ + kUnfinished;
    struct stat status{};
    if (resume_ && stat(unfinished_.c_str(), &status) == 0) size_ = status.st_size;
}

DownloadFile::~DownloadFile()
{
    if (file_ >= 0) close(file_);
    if (!resume_ || fault_ == Download::Result::Damaged) unlink(unfinished_.c_str());
}

std::string DownloadFile::rangeHeader() const { return size_ > 0 ? format("Range: bytes=%s-", toText(size_)) : ""; }

bool DownloadFile::startAnew()
{
    unlink(unfinished_.c_str());
    return std::exchange(size_, 0) > 0;
}

bool DownloadFile::begin(int status, std::string_view headers)
{
    if (fault_) return false;
    if (status == kPartialContent) {
        const auto range = split(headerValue(headers, "Content-Range:"), " -/");  // "bytes 100-199/200"
        if (range.size() != 4 || toInt64(range[1]) != size_) return fail(Download::Result::Damaged);
        total_ = toInt64(range[3]);
    } else {
        size_ = 0;
        total_ = toInt64(headerValue(headers, "Content-Length:"));
    }
    file_ = open(unfinished_.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC | (size_ > 0 ? O_APPEND : O_TRUNC), 0644);
    return file_ >= 0 || fail(Download::Result::DiskFull);
}

bool DownloadFile::write(std::string_view bytes)
{
    while (!fault_ && !bytes.empty()) {
        const ssize_t written = ::write(file_, bytes.data(), bytes.size());
        if (written < 0) return fail(Download::Result::DiskFull);
        size_ += written;
        bytes.remove_prefix(std::size_t(written));
    }
    return !fault_;
}

Download::Result DownloadFile::finish(bool arrivedWhole)
{
    if (fault_) return *fault_;
    if (!arrivedWhole) return Download::Result::Network;
    if (total_ > 0 && size_ != total_) {
        fail(Download::Result::Damaged);
    } else if (fsync(file_) != 0 || rename(unfinished_.c_str(), target_.c_str()) != 0) {
        fail(Download::Result::DiskFull);
    }
    return fault_.value_or(Download::Result::Done);
}

bool DownloadFile::fail(Download::Result why)
{
    fault_ = why;
    return false;
}

}  // namespace engine::net

void engine::Download::discard(const std::string& target)
{
    Files::remove(target);
    Files::remove(target + net::kUnfinished);
}
