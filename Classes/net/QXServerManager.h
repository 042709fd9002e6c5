#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Value.h"
#include "foundation/Manager.h"

#include <string>

class QXHttpData;
enum class QXType : int;

/// What the boot scenes and the requests tell each other about the game server.
enum ServerState : int {
    ServerMaintenance = 0,
    ServerNormal = 1,
    ServerUpdateNeeded = 2,
    ServerEmergency = 3,
    ServerRestart = 4,
    ServerUserBlocked = 5,
    ServerSessionMismatch = 10002,
};

/// The servers' addresses and state, and what the client reports about itself. The configured addresses and the device's data are read at
/// the first use.
class QXServerManager : public Manager<QXServerManager> {
public:
    void init();  ///< resets everything to its default
    void dailyReset() { init(); }

    int serverState = ServerNormal;
    int versionCheckState = 0;  ///< 0 not checked, 1 update recommended, 2 update required, -1 up to date and admitted during maintenance
    void setServerState(ServerState state);  ///< does nothing while the state is being tested

    /// Accepts a new address of the game server: an encrypted one, or a plain one if the configuration allows it, because the session key
    /// will be sent there.
    bool acceptGameURL(const std::string& address);

    /// Sends a request to the gate server (GateRequests.cpp). Null for a kind without a class.
    QXHttpData* send(QXType type, const engine::ValueMap& parameters = {}, engine::Callback<void(int code)> done = {});

    // The servers' addresses.
    std::string getGameURL() const { return settings_.gameUrl; }  ///< without a slash at the end
    void setGameURL(std::string value) { settings_.gameUrl = std::move(value); }
    std::string getGateURL() const { return settings_.gateUrl; }
    void setGateURL(std::string value) { settings_.gateUrl = std::move(value); }
    std::string getUpdateURL() const { return settings_.updateUrl; }
    void setUpdateURL(std::string value) { settings_.updateUrl = std::move(value); }
    std::string getSNSURL() const { return settings_.snsUrl; }
    void setSNSURL(std::string value) { settings_.snsUrl = std::move(value); }
    std::string getCommunityURL() const { return settings_.communityUrl; }
    void setCommunityURL(std::string value) { settings_.communityUrl = std::move(value); }

    // What the game-service step finds out about this server and this version.
    bool getIsMaster() const { return settings_.isMaster; }
    void setIsMaster(bool value) { settings_.isMaster = value; }
    int getIDX() const { return settings_.index; }
    void setIDX(int value) { settings_.index = value; }
    std::string getServerCode() const { return settings_.serverCode; }
    void setServerCode(std::string value) { settings_.serverCode = std::move(value); }
    bool getIgnoreStateTest() const { return settings_.ignoreStateTest; }  ///< if true, serverState can't be changed
    void setIgnoreStateTest(bool value) { settings_.ignoreStateTest = value; }
    int getRecommandState() const { return settings_.recommandState; }
    void setRecommandState(int value) { settings_.recommandState = value; }
    std::string getRecomGameVersion() const { return settings_.recomGameVersion; }
    void setRecomGameVersion(std::string value) { settings_.recomGameVersion = std::move(value); }
    std::string getLimitGameVersion() const { return settings_.limitGameVersion; }
    void setLimitGameVersion(std::string value) { settings_.limitGameVersion = std::move(value); }
    std::string getCouponVersion() const { return settings_.couponVersion; }
    void setCouponVersion(std::string value) { settings_.couponVersion = std::move(value); }

    // Texts for notices and for the maintenance screen.
    std::string getNoticeTitle() const { return settings_.noticeTitle; }
    void setNoticeTitle(std::string value) { settings_.noticeTitle = std::move(value); }
    std::string getNoticeMessage() const { return settings_.noticeMessage; }
    void setNoticeMessage(std::string value) { settings_.noticeMessage = std::move(value); }
    std::string getStopLink() const { return settings_.stopLink; }
    void setStopLink(std::string value) { settings_.stopLink = std::move(value); }
    std::string getStopTitle() const { return settings_.stopTitle; }
    void setStopTitle(std::string value) { settings_.stopTitle = std::move(value); }
    std::string getStopMessage() const { return settings_.stopMessage; }
    void setStopMessage(std::string value) { settings_.stopMessage = std::move(value); }

    // What the client reports about itself.
    std::string getClientKey() const { return settings_.clientKey; }
    void setClientKey(std::string value) { settings_.clientKey = std::move(value); }
    std::string getGameVersion() const { return settings_.gameVersion; }
    void setGameVersion(std::string value) { settings_.gameVersion = std::move(value); }
    int getBuildType() const { return settings_.buildType; }
    void setBuildType(int value) { settings_.buildType = value; }
    std::string getProvider() const { return settings_.provider; }
    void setProvider(std::string value) { settings_.provider = std::move(value); }
    std::string getNetworkType() const { return settings_.networkType; }
    void setNetworkType(std::string value) { settings_.networkType = std::move(value); }
    std::string getNetworkId() const { return settings_.networkId; }
    void setNetworkId(std::string value) { settings_.networkId = std::move(value); }
    std::string getDeviceId() const { return settings_.deviceId; }
    void setDeviceId(std::string value) { settings_.deviceId = std::move(value); }
    std::string getDeviceModel() const { return settings_.deviceModel; }
    void setDeviceModel(std::string value) { settings_.deviceModel = std::move(value); }
    std::string getDeviceSystemVersion() const { return settings_.deviceSystemVersion; }
    void setDeviceSystemVersion(std::string value) { settings_.deviceSystemVersion = std::move(value); }
    int getDeviceMemory() const { return settings_.deviceMemory; }
    void setDeviceMemory(int value) { settings_.deviceMemory = value; }

    static std::string getProvider(int store);
    static std::string getNetworkType(int network);
    static std::string getLocaleStr(int language);  ///< a language's English name

private:
    struct Settings {
        std::string gameUrl;
        std::string gateUrl;
        std::string updateUrl;
        std::string snsUrl;
        std::string communityUrl;
        bool isMaster = true;
        int index = 0;
        std::string serverCode;
        bool ignoreStateTest = false;
        int recommandState = 1;
        std::string recomGameVersion = "1.10.1000";
        std::string limitGameVersion = "1.10.1000";
        std::string couponVersion = "1.10.1000";
        std::string noticeTitle = "None";
        std::string noticeMessage = "None";
        std::string stopLink = "None";
        std::string stopTitle = "None";
        std::string stopMessage = "None";
        std::string clientKey;
        std::string gameVersion;
        int buildType = 1;
        std::string provider = "googleplay";
        std::string networkType = "None";
        std::string networkId = "None";
        std::string deviceId;
        std::string deviceModel;
        std::string deviceSystemVersion;
        int deviceMemory = 0;
    };

    Settings settings_;
};
