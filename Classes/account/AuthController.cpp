/*
 * Keeps the account's identity in memory and its login kind in the preferences, and passes
 * requests to log in or out on to the phone. The constructor subscribes to the token reply, which
 * goes to HostLogin, and to "AuthFail", which goes to the callback set by onAuthFail().
 */
#include "account/AuthController.h"

#include "account/login/HostLogin.h"
#include "app/DeviceInfo.h"
#include "app/PlayerPrefs.h"
#include "engine/core/Format.h"
#include "engine/host/Host.h"
#include "scenes/KorvoSceneController.h"

using namespace engine;

namespace {

constexpr std::string_view kAuthTypeKey = "local.svae.user.auth.type";  // misspelt, but already stored on players' devices

// The parameters of the phone's "loginSDK".
constexpr int kGuestLogin = 1;
constexpr int kServiceLogin = 2;

}  // namespace

AuthController::AuthController()
{
    failListener_ = Events::listen("AuthFail", [this](const Payload&) { authFailed_(-1); });
    // The event's name ends with the command's number, here "rec.http.msg.list10003".
    tokenListener_ = Events::listen(format("rec.http.msg.list%d", HostLogin::kTokenCommand),
                                    [](const Payload& list) { HostLogin::onLoginTokenReply(list.text()); });
}

void AuthController::logIn()
{
    // With an empty uid, getSDKUid() gives the device's id until a new account is stored.
    getInstance()->setSDKUid({});
    getInstance()->setSDKToken({});
    Host::call(Host::Activity, "loginSDK", kServiceLogin);
}

void AuthController::loginGuest() { Host::call(Host::Activity, "loginSDK", kGuestLogin); }

void AuthController::logOut()
{
    Host::call(Host::Activity, "loginoutSDK");
    getInstance()->backLogin();
}

void AuthController::backLogin()
{
    setAuthType(SignedOut);
    PlayerPrefs::getInstance()->resetAllData();
    KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Restart);
}

// Gives NoLogin (0) as long as no kind has been stored.
int AuthController::getAuthType() const { return PlayerPrefs::getInstance()->getForKey(kAuthTypeKey, int(NoLogin)); }

void AuthController::setAuthType(int type) { PlayerPrefs::getInstance()->setForKey(kAuthTypeKey, type); }

std::string AuthController::getSDKUid() const { return uid_.empty() ? DeviceInfo::getUUID() : uid_; }
