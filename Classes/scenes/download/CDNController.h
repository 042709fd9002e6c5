#pragma once

#include "engine/core/Json.h"
#include "foundation/Singleton.h"
#include "scenes/download/CDNObject.h"
#include "scenes/download/CDNVersionChecker.h"

/// Brings the game's downloaded content up to date. README.md in this folder tells the whole way.
class CDNController : public Singleton<CDNController> {
public:
    void setContainer(engine::Node* container);  ///< begins afresh; the work ends with this node, which holds the download objects
    void start();                                ///< also after a failure: what has arrived is not fetched again

    const DownloadStatus& getStatus() const { return status_; }
    engine::Callback<void()> onChange;  ///< set it after the container

    /// The server tells what it has published. That is followed up only after start(): nothing changes under a running game.
    void handle10013(const engine::json::Value& data);
    const std::string& getVersionInfo() const { return versionInfo_; }

    void initVersionMap();  ///< makes the next start fetch everything anew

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
