/*
 * Plays the part of a phone's store without taking money. A payment is written to a file, reported
 * to the game after a delay, and erased when the game says that it has finished the product.
 * Orders that are still open survive a restart, and are reported again when the game asks for
 * them. The current answer and the set of reported orders are shared by all handlers, and
 * install() resets both.
 */
#include "desktop/Store.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/host/Host.h"
#include "engine/scene/Timing.h"
#include "engine/storage/Files.h"
#include "purchase/IAPConverter.h"
#include "server/Content.h"
#include "server/Shop.h"
#include "ui/SimpleNotification.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <fstream>
#include <set>

using namespace engine;

namespace desktop::Store {
namespace {

constexpr double kSoon = 0.3, kLate = 10;

std::string currentAnswer;
std::set<std::string> named;  // orders that have been reported to the game

struct Order {
    std::string id;
    std::string product;
};

std::string file() { return Files::writablePath() + "store.txt"; }

// Reads pairs separated by white space, oldest first, so ids and products must not contain any. A
// missing file means no orders, and an incomplete pair at the end is ignored.
std::vector<Order> openOrders()
{
    std::vector<Order> orders;
    std::ifstream lines(file());
    for (Order order; lines >> order.id >> order.product;) orders.push_back(order);
    return orders;
}

void keep(const std::vector<Order>& orders)
{
    std::string lines;
    for (const Order& order : orders) lines += order.id + " " + order.product + "\n";
    Files::write(file(), lines);
}

void name(const std::string& id)
{
    // Inserted before the game is told, so that finish() finds the order even if the game answers
    // within the call.
    named.insert(id);
    IAPConverter::hostPurchaseComplete(id);
}

void pay(const std::string& request)
{
    // Cancelled and failed payments return before an order is recorded, so nothing is left to
    // report later.
    if (currentAnswer == "cancel") return after(kSoon, &IAPConverter::hostPurchaseCancel);
    if (currentAnswer == "fail") return after(kSoon, &IAPConverter::hostPurchaseFail);

    const json::Document payment = json::parse(request);
    auto orders = openOrders();
    const Order& order = orders.emplace_back(Order{json::getText(payment, "cpOrderNo"), json::getText(payment, "productId")});
    // Saved before the delay: if the program ends in the meantime, the order is still in the file
    // and tellOpenOrders() can report it.
    keep(orders);
    log::info("the test store pays order %s, and takes no money", order.id);
    SimpleNotification::showNotiPosY("Test store: no money is taken", 0.9f);
    // The id is copied, because `orders` no longer exists when the timer ends.
    after(currentAnswer == "late" ? kLate : kSoon, [id = order.id] { name(id); });
}

/// The game only names the product, so it can't mean an order that hasn't been reported to it.
void finish(const std::string& product)
{
    auto orders = openOrders();
    // New orders are appended, so the first match is the oldest. If two orders have the same
    // product and only the second has been reported, the second is erased.
    const auto oldest =
        std::ranges::find_if(orders, [&](const Order& order) { return order.product == product && named.contains(order.id); });
    if (oldest == orders.end()) return;
    orders.erase(oldest);
    keep(orders);
}

void tellOpenOrders(const std::string&)
{
    // All orders count as unreported again, until their own post names them. Until then, finish()
    // leaves them alone.
    named.clear();
    for (const Order& order : openOrders()) {
        post([order] {
            IAPConverter::hostItemBuyByProductCode(order.product);
            name(order.id);
        });
    }
}

void namePrices()
{
    constexpr double kRate = 1.35;
    for (const char* table : {"tb_shop_normal", "tb_shop_special", "tb_shop_contract"}) {
        for (const server::Json& product : server::contentRows(table)) {
            // The rounding is to whole hundredths: a Price of 1000 becomes 1350, then 13.50, and
            // is passed on as "S$ 13.50" and as 13500000 millionths.
            const double price = std::round(double(product.numberAt("Price")) * kRate) / 100;
            if (product.numberAt("PriceCategory") == server::kRealMoney)
                IAPConverter::hostAddProductData(product.get("ProductCode").string(), "", format("S$ %.2f", price), "",
                                                 toText(std::int64_t(price * 1e6)), "SGD");
        }
    }
}

}  // namespace

void install(LocalHost& phone)
{
    const auto serve = [&](std::string_view type, std::string_view method, void (*function)(const std::string&)) {
        phone.set(type, method, [function](const HostArguments& arguments) -> LocalHost::Result {
            // A call without arguments passes an empty text; a first argument that isn't a string
            // throws.
            function(arguments.empty() ? "" : std::get<std::string>(arguments[0]));
            return {};
        });
    };
    serve(Host::Activity, "pay", pay);
    serve(Host::Billing, "completeRestore", finish);
    serve(Host::Billing, "purchaseAsync", tellOpenOrders);
    setAnswer("complete");
    named.clear();
}

bool isAnswer(std::string_view answer)
{
    // "prices" is accepted as a word here, although it doesn't decide how a payment ends.
    constexpr std::array kAnswers = {"complete", "cancel", "fail", "late", "prices"};
    return std::ranges::count(kAnswers, answer) > 0;
}

void setAnswer(std::string_view answer)
{
    // Naming prices leaves the current answer as it was. Words aren't checked here, and pay()
    // would treat an unknown one like "complete", so callers should ask isAnswer() first.
    if (answer == "prices")
        namePrices();
    else
        currentAnswer = answer;
}

}  // namespace desktop::Store
