#include "net/GateRequests.h"

#include "app/EventLogManager.h"
#include "app/LanguageManager.h"
#include "engine/core/Format.h"
#include "engine/net/Http.h"
#include "net/ErrorHelper.h"
#include "net/QXServerManager.h"
#include "purchase/QXInAppPurchase.h"

using namespace engine;

int QXHttpData::onParseResponseObject(const json::Value&) { return 0; }

void QXHttpData::send(const HttpRequest& request, Callback<void(const HttpAnswer&)> done)
{
    HttpClient::sendInTurn(request, std::move(done));
}

void QXHttpData::handleAnswer(const HttpAnswer& answer)
{
    constexpr int kFine = 200;
    const json::Document document = json::parse(answer.body);
    int code = json::getInt(document, "status", common::JsonParserError);
    if (code == kFine) code = 0;
    const json::Value& response = json::member(document, "response");
    if (!response.IsNull()) code = onParseResponseObject(response);
    if (code != common::Silent) report(code);
}

HttpRequest QXUserCheck::build(const ValueMap&)
{
    const auto* server = QXServerManager::getInstance();
    const std::pair<const char*, std::string> values[] = {
        {"client_key", server->getClientKey()},
        {"network_type", server->getNetworkType()},
        {"network_uid", server->getNetworkId()},
        {"provider", server->getProvider()},
        {"device_uid", server->getDeviceId()},
        {"extra1", server->getDeviceModel()},
        {"extra2", server->getDeviceSystemVersion()},
        {"extra3", toText(server->getDeviceMemory())},
        {"extra4", "none"},
        {"extra5", "0"},
        {"version", server->getGameVersion()},
        {"locale", QXServerManager::getLocaleStr(LanguageManager::getInstance()->getLanguage())},
        {"server_idx", toText(server->getIDX())},
        {"build_type", toText(server->getBuildType())},
    };
    HttpRequest request;
    request.tag = typeName();
    request.address = server->getGameURL() + "/user/check";
    char separator = '?';
    for (const auto& [name, value] : values) {
        request.address.append(1, std::exchange(separator, '&')).append(name).append(1, '=').append(urlEncode(value));
    }
    EventLogManager::getInstance()->send("start_duskgate_user_check");
    return request;
}

QXHttpData* QXServerFactory::create(QXType type)
{
    switch (type) {
        case QXType::UserCheck:
            return new QXUserCheck;
        case QXType::InAppPurchase:
            return new QXInAppPurchase;
    }
    return nullptr;
}

QXHttpData* QXServerManager::send(QXType type, const ValueMap& parameters, Callback<void(int)> done)
{
    QXHttpData* request = QXServerFactory::create(type);
    if (!request) return nullptr;
    request->setResponseCallback(std::move(done));
    request->requestData(parameters);
    return request;
}
