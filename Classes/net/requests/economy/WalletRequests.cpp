/*
 * Asks the server whether the player has wallet records, and can send it a store's receipt as a
 * new one. The first request only sets a flag in ItemBuyManager; the second turns the sender's
 * parameters into a JSON body.
 */
#include "engine/core/Format.h"
#include "engine/core/JsonText.h"
#include "foundation/VMHelper.h"
#include "net/Answers.h"
#include "net/V2Factory.h"
#include "net/V2HttpData.h"
#include "shop/data/ItemBuyManager.h"

using namespace engine;

namespace GameServer {
namespace {

class V2GetWalletRecord : public V2HttpData {
public:
    V2GetWalletRecord() : V2HttpData(Get, "api/User/Wallets/{PlayerId}") {}

protected:
    // One record is enough, and its contents aren't read. The flag is only ever set here, so an
    // empty list leaves it as it was.
    int onParseResponseList(const json::Value& list) override
    {
        if (!list.Empty()) ItemBuyManager::getInstance()->hasPurchased = true;
        return 0;
    }
};

/// Reports a store's receipt. The game reports purchases by their orders instead.
class V2SetWalletRecord : public V2HttpData {
public:
    V2SetWalletRecord() : V2HttpData(Post, "api/User/Wallets/Record/{PlayerId}?userKey={UserKey}&purchaseTime={purchaseTime:text}") {}

protected:
    // The sender's names differ from the server's, as with orderID and OrderId. kNoText is the
    // fallback for the texts, and the shop's number is sent as text too.
    std::string body(const ValueMap& parameters) override
    {
        const auto read = [&](const char* name) { return VMHelper::getString(parameters, name, kNoText); };
        return json::object({{"OrderId", read("orderID")},
                             {"ProductId", read("productID")},
                             {"PurchaseToken", read("purchaseToken")},
                             {"Receipt", read("receipt")},
                             {"PayLoad", read("payload")},
                             {"ShopId", toText(VMHelper::getInt(parameters, "shopID"))}});
    }
    int onParseResponseObject(const json::Value& object) override { return checkObject(object); }
};

const RequestFamily family = {
    kind<V2GetWalletRecord>(V2Type::GetWalletRecord),
    kind<V2SetWalletRecord>(V2Type::SetWalletRecord),
};

}  // namespace
}  // namespace GameServer
