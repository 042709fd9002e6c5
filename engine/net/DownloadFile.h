#pragma once

#include "engine/net/Download.h"

#include <optional>
#include <string_view>

namespace engine::net {

/// A download's side on the disk: grows beside its target and takes the target's place when it is whole.
class DownloadFile {
public:
    DownloadFile(const std::string& target, bool resume);
    ~DownloadFile();  ///< what is unfinished stays only if it can be resumed
    DownloadFile(const DownloadFile&) = delete;
    DownloadFile& operator=(const DownloadFile&) = delete;

    std::string rangeHeader() const;  ///< asks for what is missing; empty when that is everything
    bool startAnew();                 ///< false when nothing had been kept

    /// For an answer that succeeds, before its first byte. False here or in write: finish() says why.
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
