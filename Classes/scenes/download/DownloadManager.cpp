#include "scenes/download/DownloadManager.h"

#include "engine/core/Log.h"
#include "engine/storage/Files.h"
#include "engine/storage/Pack.h"

using namespace engine;

std::string DownloadManager::workFolder() { return Files::writablePath() + "downloads/"; }

DownloadFault DownloadManager::faultOf(Download::Result result)
{
    switch (result) {
        case Download::Result::Done:
            return DownloadFault::None;
        case Download::Result::DiskFull:
            return DownloadFault::Storage;
        case Download::Result::Damaged:
            return DownloadFault::Damaged;
        default:
            return DownloadFault::Network;
    }
}

// The name depends on the content, so that the beginning of one archive is never continued with another.
std::string DownloadManager::path() const { return workFolder() + archive_.checksum + ".zip"; }

void DownloadManager::install(const PackVersion& archive, const std::string& folder)
{
    archive_ = archive;
    folder_ = folder;
    received_ = 0;
    Files::exists(path()) ? verify() : fetch();
}

void DownloadManager::fetch()
{
    download_ = Download::start(archive_.address, path(), true);
    download_->onProgress = [this](std::int64_t received, std::int64_t total) {
        if (std::max(received, total) > archive_.size) return finish(DownloadFault::Damaged);
        received_ = std::max(received_, received);
        onProgress(received);
    };
    download_->onEnd = [this, before = received_](Download::Result result) { fetched(result, before); };
}

void DownloadManager::fetched(Download::Result result, std::int64_t receivedBefore)
{
    if (result == Download::Result::Done) return verify();
    // While each try gets further, a bad connection is no reason to ask the player.
    if (result == Download::Result::Network && received_ > receivedBefore) return fetch();
    download_.reset();
    onEnd(faultOf(result));
}

void DownloadManager::verify()
{
    onProgress(archive_.size);
    onArrived();
    const auto verified = [this](bool matches) { matches ? unpack() : finish(DownloadFault::Damaged); };
    Pack::verify(path(), archive_.checksum, ifAlive(this, verified));
}

void DownloadManager::unpack()
{
    const auto unpacked = [this](Pack::Result result) {
        // The archive is kept: it is correct, and the player may only need to free some space.
        if (result == Pack::Result::NotWritten) return onEnd(DownloadFault::Storage);
        finish(result == Pack::Result::Installed ? DownloadFault::None : DownloadFault::Refused);
    };
    Pack::install(path(), folder_, ifAlive(this, unpacked));
}

/// Also deletes the archive, which is no longer needed.
void DownloadManager::finish(DownloadFault fault)
{
    if (fault == DownloadFault::Damaged) log::warn("%s is not the archive that was published", archive_.address);
    download_.reset();
    Download::discard(path());
    onEnd(fault);
}
