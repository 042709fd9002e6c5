#pragma once

#include "engine/core/Pending.h"
#include "app/DeviceInfo.h"
#include "foundation/Singleton.h"

#include <string>

/// Who is signed in with the phone's login service.
class AuthController : public Singleton<AuthController> {
public:
    std::string getSDKUid() const { PENDING("the login service"); return DeviceInfo::getUUID(); }   ///< the device's id when nobody signed in
    std::string getSDKToken() const { PENDING("the login service"); return {}; }
    std::string getDeviceId() const { PENDING("the login service"); return {}; }
    std::string getAppId() const { PENDING("the login service"); return {}; }
    int getAuthType() const { PENDING("the login service"); return 0; }
    void setIsCreateUser(bool created) { createUser_ = created; }   ///< the account is new since this start
    bool getIsCreateUser() const { return createUser_; }

private:
    bool createUser_ = false;
};
