#pragma once

#include "engine/core/Value.h"

#include <string>

namespace DB::Struct::Shop {
struct Product;
}

namespace Shop {

/// What a buyer requests.
struct Purchase {
    int id = 0;
    int buyType = 0;
    int buyTypeCode = 0;
    int contentType = 0;
    int priceCategory = 0;  ///< of the currency used: tickets may replace the product's own price
    int payType = 0;        ///< 2 for tickets, otherwise 0
    int boxType = 0;
    int adType = 0;            ///< of the ad that pays for it
    std::string orderId = {};  ///< the order that was paid with real money

    static Purchase of(const DB::Struct::Shop::Product& product);

    // For its request, and for the shop's operations by name.
    static Purchase fromMap(const engine::ValueMap& map);
    engine::ValueMap toMap() const;
};

}  // namespace Shop
