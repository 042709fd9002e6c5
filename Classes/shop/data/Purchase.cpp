#include "shop/data/Purchase.h"

#include "foundation/VMHelper.h"
#include "shop/data/ShopData.h"

using namespace engine;

namespace Shop {

namespace {

constexpr std::pair<const char*, int Purchase::*> kNumbers[] = {
    {"Id", &Purchase::id},
    {"BuyType", &Purchase::buyType},
    {"BuyTypeCode", &Purchase::buyTypeCode},
    {"ContentType", &Purchase::contentType},
    {"PriceCategory", &Purchase::priceCategory},
    {"PayType", &Purchase::payType},
    {"BoxType", &Purchase::boxType},
    {"IsAdvertise", &Purchase::adType},
};

}  // namespace

Purchase Purchase::of(const DB::Struct::Shop::Product& product)
{
    return {.id = product.Id,
            .buyType = product.BuyType,
            .buyTypeCode = product.BuyTypeCode,
            .contentType = product.ContentType,
            .priceCategory = product.PriceCategory,
            .boxType = product.BuyType == BuyType::Box ? static_cast<const DB::Struct::Shop::ShopBoxData&>(product).BoxType : 0,
            .adType = product.RewardType};
}

Purchase Purchase::fromMap(const ValueMap& map)
{
    Purchase purchase;
    for (const auto& [key, member] : kNumbers) purchase.*member = VMHelper::getInt(map, key, 0);
    return purchase;
}

ValueMap Purchase::toMap() const
{
    ValueMap map;
    for (const auto& [key, member] : kNumbers) map[key] = this->*member;
    if (!orderId.empty()) map.insert({{"isPurchase", true}, {"orderID", orderId}});
    return map;
}

}  // namespace Shop
