#pragma once

#include "engine/scene/Node.h"
#include "scenes/download/DownloadManager.h"

#include <map>
#include <vector>

/// Finds out which archives this phone lacks. "version.plist.zip" names the newest version of each pack; from there, the signed version
/// files lead back to the installed one, so that none can be left out, swapped or forged on the way.
class CDNVersionChecker : public engine::Node {
public:
    using Versions = std::map<std::string, int>;                                                 ///< by pack
    using Done = engine::Callback<void(DownloadFault fault, std::vector<PackVersion> missing)>;  ///< the oldest first

    static CDNVersionChecker* create() { return engine::make<CDNVersionChecker>(); }

    /// The mark changes with every publication, so that caches on the way can't answer the request.
    void start(const std::string& mark, Versions installed, Done done);
    void onExit() override { done_ = nullptr; }

private:
    void fetch(const std::string& folder, std::string_view name, engine::Callback<void()> arrived);
    void unpackIndex();
    void readIndex();
    void describeNext();
    void readVersionFile(const std::string& pack, int version);
    std::string folderOf(const std::string& pack, int version) const;
    void finish(DownloadFault fault);

    std::string base_;
    std::string query_;
    Versions installed_;
    Versions toDescribe_;
    std::vector<PackVersion> missing_;
    Done done_;
    std::unique_ptr<engine::Download> download_;
};
