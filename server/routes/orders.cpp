#include "server/Orders.h"

namespace server {
namespace {

enum OrderStatus : int { Placed = 0, Paid = 1, Granted = 2 };
enum OrderRefusal : int { NotPaid = 7, GrantedBefore = 8 };

}  // namespace

bool spendOrder(Call& call, std::int64_t shopId)
{
    const std::string id = call.text("orderId");
    const Json& order = call.player.get("Orders").get(id);
    const std::int64_t status = order.get("ShopId").number() == shopId ? order.get("Status").number() : Placed;
    if (status != Paid) {
        call.refuse(status == Granted ? GrantedBefore : NotPaid);
        return false;
    }
    call.player["Orders"][id]["Status"] = Granted;
    return true;
}

}  // namespace server
