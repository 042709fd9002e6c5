/*
 * Turns the login reports of the phone into the state of the AuthController and the event that
 * starts the login. A one-time code takes a longer way: getLoginToken() sends it to the game
 * server, the AuthController's subscription passes the reply to onLoginTokenReply(), and from
 * there it continues like a direct success.
 */
#include "account/login/HostLogin.h"

#include "account/AuthController.h"
#include "app/DeviceInfo.h"
#include "app/EventLogManager.h"
#include "app/GameEvents.h"
#include "battle/stage/PlayMode.h"
#include "engine/core/JsonText.h"
#include "engine/core/Log.h"
#include "engine/host/Host.h"
#include "net/V2ErlHttp.h"
#include "net/V2SM.h"
#include "scenes/KorvoSceneController.h"

using namespace engine;

namespace {

// The event comes last, so that its receivers find the new identity already stored.
void startLogin(const std::string& uid, int authType)
{
    AuthController::getInstance()->setSDKUid(uid);
    AuthController::getInstance()->setAuthType(authType);
    Events::send(event::kStartLogin);
}

}  // namespace

void HostLogin::onLoginSdkSucc(const std::string& uid, const std::string& token, int authType)
{
    // Has to precede startLogin(), which sends the event.
    AuthController::getInstance()->setSDKToken(token);
    startLogin(uid, authType);
}

void HostLogin::onLoginSdkErr() { logDeed("act_login_failed", {{"login", AuthController::getInstance()->getAuthType()}}); }

void HostLogin::onSdkSwitchAccount()
{
    // Reports the stage's earnings now, because the preferences that contain them will belong to the next account.
    if (KorvoSceneController::getInstance()->IsPlayScene()) PlayMode::endPlayStage([](int) {});
    AuthController::getInstance()->backLogin();
}

void HostLogin::onBindAccountSucc(const std::string& uid, int authType)
{
    const auto* auth = AuthController::getInstance();
    // A report of the account already in use starts nothing. A new uid does, and so does a new
    // kind with the same uid. While nobody is logged in, the comparison is with the device's id.
    if (uid != auth->getSDKUid() || authType != auth->getAuthType()) startLogin(uid, authType);
}

void HostLogin::getLoginToken(const std::string& appId, const std::string& code)
{
    V2SM::getInstance()->sendCommand(kTokenCommand,
                                     json::object({{"AppId", appId}, {"AuthCode", code}, {"DeviceId", DeviceInfo::getUUID()}}));
    AuthController::getInstance()->setAppId(appId);
}

void HostLogin::onLoginTokenReply(std::string_view commands)
{
    const json::Document list = json::parse(commands);
    const json::Value& data = GameServer::V2ErlHttp::firstData(list);
    const std::string unionId = json::getText(data, "UnionId");
    // Tests the type of the token too, so a missing or numeric one is refused before anything is
    // stored.
    if (unionId.empty() || !json::member(data, "AccessToken").IsString()) return log::warn("the login token's reply has no identity");

    const std::string token = json::getText(data, "AccessToken");
    onLoginSdkSucc(unionId, token, AuthController::LoginToken);
    Host::call(Host::Activity, "dealWithLoginSucc", unionId, token);
}
