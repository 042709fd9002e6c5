#include "account/AuthController.h"
#include "app/EventLogManager.h"
#include "app/PlayerPrefs.h"
#include "app/TimeManager.h"
#include "battle/stage/StageController.h"
#include "data/FindData.h"
#include "engine/core/JsonText.h"
#include "foundation/VMHelper.h"
#include "items/data/KorvoItemController.h"
#include "items/data/UserResourceManager.h"
#include "net/Answers.h"
#include "net/V2Factory.h"
#include "net/V2HttpSession.h"
#include "purchase/InAppReview.h"

#include <algorithm>

using namespace engine;

namespace GameServer {

/// Opens a session for the account that the phone's login service reports. Code 3: the server has no such player yet.
class V2UserSession : public V2HttpData {
public:
    V2UserSession() : V2HttpData(Post, "api/User/Infos/Session/{Platform}/{AccountId}") {}

protected:
    std::string body(const ValueMap&) override
    {
        return json::object({{"sessionType", "null"}, {"idToken", AuthController::getInstance()->getSDKToken()}});
    }

    bool isComplete(const json::Value&, const json::Value& list) const override
    {
        const auto values = json::items(list);
        return values.size() >= 3 && values[0].IsInt64() && values[1].IsString();
    }

    int onParseResponseList(const json::Value& list) override
    {
        const auto values = json::items(list);
        auto* session = V2HttpSession::getInstance();
        session->setPID(values[0].GetInt64());
        session->setSession(values[1].GetString());
        if (values[2].IsString()) session->setLogoff(values[2].GetString());
        return 0;
    }
};

/// Creates a new player for the account.
class V2UserCreate : public V2HttpData {
public:
    V2UserCreate() : V2HttpData(Post, "api/User/Infos/Create/{Platform}/{AccountId}?userKey={UserKey}&languageId={Language}&appId={AppId}")
    {
    }

protected:
    int onParseResponseObject(const json::Value& object) override
    {
        if (!json::getText(object, "DeviceId").empty()) AuthController::getInstance()->setIsCreateUser(true);
        return 0;
    }
};

/// Logs the player in; the answer has the player's data and purse.
class V2UserLogin : public V2HttpData {
public:
    V2UserLogin() : V2HttpData(Post, "api/User/Infos/Login/{PlayerId}?userKey={UserKey}&device={DeviceId}") {}

protected:
    bool isComplete(const json::Value& object, const json::Value&) const override
    {
        const auto hasText = [&](const char* name) { return !json::getText(object, name).empty(); };
        return hasText("KeyId") && hasText("UserLogin") && hasText("CreatedAt");
    }

    int onParseResponseObject(const json::Value& object) override
    {
        const std::string keyId = json::getText(object, "KeyId");
        setResources(object);
        changeAccount(keyId);
        setSession(object, keyId);
        StageController::getInstance()->setStageAutoMode(json::getInt(object, "IsAutoZone") == 1, false);
        InAppReview::m_isUserReview = json::getInt(object, "Reviewed") == 1;
        logFirstLogin(json::getText(object, "UserLogoff"));
        return 0;
    }

private:
    static void setResources(const json::Value& object)
    {
        auto* resources = UserResourceManager::getInstance();
        if (!amountText(object, "Gold").empty()) resources->initUserRes(ItemCategory::Gold, amount(object, "Gold"));
        resources->initUserRes(ItemCategory::KCoin, amount(object, "KCoin"));
        resources->initUserRes(ItemCategory::Ruby, json::getInt(object, "Ruby"));
        resources->initUserRes(ItemCategory::DungeonKey, json::getInt(object, "KeyCount"));
        resources->initUserRes(ItemCategory::LevelStone, json::getInt(object, "StoneCount"));
        if (!amountText(object, "Wood").empty()) resources->initUserRes(ItemCategory::Wood, amount(object, "Wood"));
        resources->initUserRes(ItemCategory::AdCount, json::getInt(object, "AdsCount"));
        KorvoItemController::getInstance()->setUserArtifactCount(json::getInt(object, "ArtifactCount"));
    }

    /// Progress saved for another account must not be reported for this one.
    static void changeAccount(const std::string& keyId)
    {
        auto* prefs = PlayerPrefs::getInstance();
        if (prefs->getForKey("local.save.keyId", "0") != keyId) prefs->resetAllData();
        prefs->setForKey("local.save.keyId", keyId);
        prefs->setForKey("isTermsAgreed", true);
    }

    static void setSession(const json::Value& object, const std::string& keyId)
    {
        const int logins = json::getInt(object, "LoginCount");
        auto* session = V2HttpSession::getInstance();
        session->setKeyID(keyId);
        session->setUserState(json::getInt(object, "UserState"));
        session->setUserBlock(json::getInt(object, "UserBlock"));
        session->setUserStaff(json::getInt(object, "UserStaff"));
        session->setUserType((std::clamp(logins, 0, 7) + 1) / 2);
        session->setUserCreateAt(json::getText(object, "CreatedAt"));
        session->setLogin(json::getText(object, "UserLogin"));
        session->setLoginCount(logins);
        session->setTermsAgreed(json::getBool(object, "TermsAgreed"));
        session->setWalletSet(json::getBool(object, "WalletSet"));
        session->setGroupId(json::getInt(object, "GroupId"));
        session->setMoney(json::getInt(object, "Money"));
    }

    static void logFirstLogin(const std::string& lastLogoff)
    {
        const auto* time = TimeManager::getInstance();
        if (!time->isResetChecker(ResetType::Daily, time->getTimeStamp(lastLogoff))) return;
        logDeed("act_login_first", {{"login", AuthController::getInstance()->getAuthType()}});
    }
};

/// Takes the player out of anything that the server believes is running.
class V2UserStateRelease : public V2HttpData {
public:
    V2UserStateRelease() : V2HttpData(Post, "api/User/Infos/Release/{PlayerId}?userKey={UserKey}") {}
};

/// Deletes the account.
class V2UserAuthDelete : public V2HttpData {
public:
    V2UserAuthDelete() : V2HttpData(Post, "api/User/Infos/optout/{PlayerId}?userKey={UserKey}") {}

private:
    void onAnswered() override
    {
        if (getResultCode() == 0) V2HttpSession::getInstance()->end();
    }
};

/// The answer to both reading and changing the nickname contains it.
class NicknameRequest : public V2HttpData {
protected:
    using V2HttpData::V2HttpData;

    bool isComplete(const json::Value& object, const json::Value&) const override { return json::member(object, "Nickname").IsString(); }
    int onParseResponseObject(const json::Value& object) override
    {
        return FindData::syncData(DB::UnitData::UserService, "SyncNickname", object);
    }
};

struct V2UserNickName : NicknameRequest {
    V2UserNickName() : NicknameRequest(Get, "api/User/Nicknames/{PlayerId}") {}
    Kind kind() const override { return Kind::Free; }
};

/// Without a "Nickname", nothing is sent.
class V2UserNickNameChange : public NicknameRequest {
public:
    V2UserNickNameChange() : NicknameRequest(Post, "api/User/Nicknames/Change/{PlayerId}?userKey={UserKey}&nickname={Nickname:text}") {}

protected:
    std::string path(const ValueMap& parameters) const override
    {
        return VMHelper::getString(parameters, "Nickname").empty() ? "" : V2HttpData::path(parameters);
    }
};

/// The player has rated the game.
class V2UserReviewed : public V2HttpData {
public:
    V2UserReviewed() : V2HttpData(Post, "api/User/Infos/Reviewed/{PlayerId}?userKey={UserKey}") {}
};

namespace {

const RequestFamily family = {
    kind<V2UserSession>(V2Type::UserSession),
    kind<V2UserCreate>(V2Type::UserCreate),
    kind<V2UserLogin>(V2Type::UserLogin),
    kind<V2UserStateRelease>(V2Type::UserStateRelease),
    kind<V2UserAuthDelete>(V2Type::UserAuthDelete),
    kind<V2UserNickName>(V2Type::UserNickName),
    kind<V2UserNickNameChange>(V2Type::UserNickNameChange),
    kind<V2UserReviewed>(V2Type::UserReviewed),
};

}  // namespace

}  // namespace GameServer
