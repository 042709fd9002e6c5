#pragma once

#include "engine/scene/Node.h"
#include "scenes/download/DownloadManager.h"

#include <optional>

/// One kind of pack on this phone: where it is installed, and its installed version, which is stored in the local "version.plist".
class CDNObject : public engine::Node {
public:
    enum class Kind { Resources, Native };

    static CDNObject* create(Kind kind) { return engine::make<CDNObject>(kind); }
    bool init(Kind kind);
    static void recover();  ///< at the start, before any downloaded file is read: undoes an installation that was interrupted by a kill

    std::string getPack() const;  ///< its name on the server: "Resources", "libs/arm64-v8a"
    bool isNative() const { return kind_ == Kind::Native; }

    /// Empty if the installed files can't be updated: they belong to another release of the app, or their record is damaged.
    std::optional<int> getLocalVersion() const;
    bool setLocalVersion(std::string_view version);
    bool hasFiles() const;
    bool discard();  ///< returns to the files shipped with the app

    /// The version counts only when all its files are in place.
    void install(const PackVersion& archive, engine::Callback<void(DownloadFault)> done);
    DownloadManager* getDownloads() const { return downloads_; }
    void onExit() override;  ///< from now on, nothing is reported

private:
    std::string folder() const;

    Kind kind_ = Kind::Resources;
    engine::Hold<DownloadManager> downloads_;
};
