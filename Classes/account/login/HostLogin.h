#pragma once

#include <string>
#include <string_view>

/// Called on the main thread with what the phone's login service reports.
/// Every success stores the identity in the AuthController and sends the event "start.login".
class HostLogin {
public:
    static void onLoginSdkSucc(const std::string& uid, const std::string& token, int authType);
    static void onLoginSdkErr();
    static void onSdkSwitchAccount();
    static void onBindAccountSucc(const std::string& uid, int authType);

    /// Makes the game server exchange a one-time code for the account's identity.
    static void getLoginToken(const std::string& appId, const std::string& code);
    static void onLoginTokenReply(std::string_view commands);  ///< a reply without an identity is ignored
    static constexpr int kTokenCommand = 10003;
};
