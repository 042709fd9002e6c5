#pragma once

#include "engine/net/Download.h"

#include <optional>
#include <string_view>

namespace engine::net {

/// The file of a download. It grows beside its target, and replaces it when it is complete.
class DownloadFile {
public:
    DownloadFile(const std::string& target, bool resume);
    ~DownloadFile();  ///< deletes an unfinished file, unless it can be resumed
    DownloadFile(const DownloadFile&) = delete;
    DownloadFile& operator=(const DownloadFile&) = delete;

    std::string rangeHeader() const;  ///< requests the missing part; empty if that is everything
    bool startAnew();                 ///< false if nothing had been kept

    /// Called for a successful answer, before its first byte. If this or write() returns false, finish() says why.
    bool begin(int status, std::string_view headers);
    bool write(std::string_view bytes);
    Download::Result finish(bool arrivedWhole);

    std::int64_t received() const { return size_; }
    std::int64_t total() const { return total_; }

private:
    bool fail(Download::Result why);

    std::string target_;
    std::string unfinished_;
    bool resume_;
    int file_ = -1;
    std::int64_t size_ = 0;
    std::int64_t total_ = 0;
    std::optional<Download::Result> fault_;
};

}  // namespace engine::net
