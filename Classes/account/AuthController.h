#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Events.h"
#include "foundation/Manager.h"

#include <string>

/// The account that is logged in with the phone's login service. The phone answers logIn() through HostLogin, which finally sends the event
/// "start.login"; then UserLogin logs this account in at the game server.
class AuthController : public Manager<AuthController> {
public:
    /// The phone may also report other kinds.
    enum AuthType : int { NoLogin = 0, LoginToken = 4, SignedOut = 99 };

    static void logIn();
    static void logOut();  ///< also from the phone's service
    void backLogin();      ///< forgets the account and restarts the game

    void loginGuest();
    void logoutGuest() { setAuthType(NoLogin); }

    int getAuthType() const;  ///< kept at a restart
    void setAuthType(int type);

    static std::string getUserID() { return getInstance()->getSDKUid(); }
    std::string getSDKUid() const;  ///< the device's id if nobody is logged in
    void setSDKUid(std::string uid) { uid_ = std::move(uid); }
    std::string getSDKToken() const { return token_; }  ///< secret: never log it
    void setSDKToken(std::string token) { token_ = std::move(token); }
    std::string getAppId() const { return appId_; }
    void setAppId(std::string id) { appId_ = std::move(id); }
    std::string getDeviceId() const { return deviceId_; }
    void setDeviceId(std::string id) { deviceId_ = std::move(id); }
    bool getIsCreateUser() const { return createUser_; }  ///< the account was created since this start
    void setIsCreateUser(bool created) { createUser_ = created; }

    void onAuthFail(engine::Callback<void(int)> failed) { authFailed_ = std::move(failed); }  ///< called for the event "AuthFail"

    AuthController();

private:
    std::string uid_;
    std::string token_;
    std::string appId_;
    std::string deviceId_;
    bool createUser_ = false;
    engine::Callback<void(int)> authFailed_;

    engine::Subscription failListener_;
    engine::Subscription tokenListener_;
};
