#include "purchase/QXInAppPurchase.h"

#include "engine/core/Format.h"
#include "engine/core/JsonText.h"
#include "engine/net/Http.h"
#include "foundation/VMHelper.h"
#include "net/QXServerManager.h"
#include "purchase/IAPConverter.h"

using namespace engine;

HttpRequest QXInAppPurchase::build(const ValueMap& parameters)
{
    const auto* server = QXServerManager::getInstance();
    const std::string purchase = json::object(
        {{"receipt", VMHelper::getString(parameters, "receipt")}, {"signature", VMHelper::getString(parameters, "signature")}});

    HttpRequest request;
    request.method = HttpRequest::Method::Post;
    request.tag = typeName();
    request.address = format("%s/inapp/purchase?provider=%s&client_key=%s&device_uid=%s&network_uid=%s", server->getGateURL(),
                             urlEncode(server->getProvider()), urlEncode(server->getClientKey()), urlEncode(server->getDeviceId()),
                             urlEncode(server->getNetworkId()));
    request.headers = {"Content-Type: application/x-www-form-urlencoded"};
    request.body = "data=" + urlEncode(purchase);
    return request;
}
