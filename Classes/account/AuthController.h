#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Events.h"
#include "foundation/Manager.h"

#include <string>

/// Who is signed in with the phone's login service. The phone answers logIn() through HostLogin,
/// which ends in the event "start.login"; UserLogin then takes the identity to the game server.
class AuthController : public Manager<AuthController> {
public:
    /// The phone may report other kinds than these.
    enum AuthType : int { NoLogin = 0, LoginToken = 4, SignedOut = 99 };

    static void logIn();
    static void logOut();  ///< of the phone's service as well
    void backLogin();      ///< forgets the account and restarts the game

    void loginGuest();
    void logoutGuest() { setAuthType(NoLogin); }

    int getAuthType() const;  ///< lasts over restarts
    void setAuthType(int type);

    static std::string getUserID() { return getInstance()->getSDKUid(); }
    std::string getSDKUid() const;  ///< the device's id when nobody signed in
    void setSDKUid(std::string uid) { uid_ = std::move(uid); }
    std::string getSDKToken() const { return token_; }  ///< secret: never into a log
    void setSDKToken(std::string token) { token_ = std::move(token); }
    std::string getAppId() const { return appId_; }
    void setAppId(std::string id) { appId_ = std::move(id); }
    std::string getDeviceId() const { return deviceId_; }
    void setDeviceId(std::string id) { deviceId_ = std::move(id); }
    bool getIsCreateUser() const { return createUser_; }  ///< the account is new since this start
    void setIsCreateUser(bool created) { createUser_ = created; }

    void onAuthFail(engine::Callback<void(int)> failed) { authFailed_ = std::move(failed); }  ///< hears the event "AuthFail"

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
