#pragma once

#include "engine/core/Json.h"
#include "foundation/Singleton.h"
#include "scenes/download/CDNObject.h"
#include "scenes/download/CDNVersionChecker.h"

/// Brings the game's downloaded content up to date. README.md in this folder explains how.
class CDNController : public Singleton<CDNController> {
public:
    void setContainer(engine::Node* container);  ///< starts over; the work ends with this node, which holds the download objects
    void start();                                ///< also after a failure: files that have arrived aren't downloaded again

    const DownloadStatus& getStatus() const { return status_; }
    engine::Callback<void()> onChange;  ///< set it after the container

    /// The server's answer about published content. It has an effect only after start(): nothing changes while the game is running.
    void handle10013(const engine::json::Value& data);
    const std::string& getVersionInfo() const { return versionInfo_; }

    void initVersionMap();  ///< makes the next start download everything again

private:
    void createObjects();
    void removeObjects();
    bool discardStale();
    void noteChange(const CDNObject& object);
    void askServer();
    void checked(DownloadFault fault, std::vector<PackVersion> missing);
    void installNext();
    void finish();
    void fail(DownloadFault fault);
    void setStep(DownloadStatus::Step step);

    engine::Weak<engine::Node> container_;
    std::map<std::string, engine::Weak<CDNObject>> objects_;  // by pack
    engine::Weak<CDNVersionChecker> checker_;
    std::string versionInfo_;
    std::vector<PackVersion> missing_;
    DownloadStatus status_;
    bool isAnswered_ = false;
    bool hasNewFiles_ = false;
    bool needsRestart_ = false;
};
