#pragma once

#include "engine/scene/Node.h"
#include "scenes/download/DownloadManager.h"

#include <optional>

/// One kind of pack on this phone: where it is installed, and up to which version. The versions stand in the local "version.plist".
class CDNObject : public engine::Node {
public:
    enum class Kind { Resources, Native };

    static CDNObject* create(Kind kind) { return engine::make<CDNObject>(kind); }
    bool init(Kind kind);
    static void recover();  ///< at the start, before any downloaded file is read: takes back a pack that a kill has left half installed

    std::string getPack() const;  ///< its name on the server: "Resources", "libs/arm64-v8a"
    bool isNative() const { return kind_ == Kind::Native; }

    /// Nothing when what is installed can't be built on: it belongs to another release of the app, or its record is damaged.
    std::optional<int> getLocalVersion() const;
    bool setLocalVersion(std::string_view version);
    bool hasFiles() const;
    bool discard();  ///< back to what the app was shipped with

    /// The version counts only once all of its files are in place.
    void install(const PackVersion& archive, engine::Callback<void(DownloadFault)> done);
    DownloadManager* getDownloads() const { return downloads_; }
    void onExit() override;  ///< nothing is reported from here on

private:
    std::string folder() const;

    Kind kind_ = Kind::Resources;
    engine::Hold<DownloadManager> downloads_;
};
