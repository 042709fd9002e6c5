#pragma once

#include "engine/net/Download.h"
#include "scenes/download/DownloadStatus.h"

#include <memory>
#include <string>

/// One published archive, as its signed version file describes it.
struct PackVersion {
    std::string pack;  ///< "Resources" or "libs/" and the processor
    int version = 0;
    std::string address;
    std::int64_t size = 0;
    std::string checksum;
};

/// Downloads one archive and installs it, but only if it is exactly the signed one.
/// The part that has arrived is kept for the next try, even after a kill.
class DownloadManager : public engine::Object {
public:
    static DownloadManager* create() { return engine::make<DownloadManager>(); }
    bool init() { return true; }

    void install(const PackVersion& archive, const std::string& folder);

    engine::Callback<void(std::int64_t received)> onProgress;
    engine::Callback<void()> onArrived;
    engine::Callback<void(DownloadFault)> onEnd;

    static std::string workFolder();  ///< contains everything that isn't installed yet; ends in "/"
    static DownloadFault faultOf(engine::Download::Result result);

private:
    std::string path() const;
    void fetch();
    void fetched(engine::Download::Result result, std::int64_t receivedBefore);
    void verify();
    void unpack();
    void finish(DownloadFault fault);

    PackVersion archive_;
    std::string folder_;
    std::int64_t received_ = 0;
    std::unique_ptr<engine::Download> download_;
};
