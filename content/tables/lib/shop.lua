-- Products. A row says how the product looks, for the game, and what its terms are, which the server announces and enforces.
--
--     shop.special{Id = 31200001, name = "keys", picture = "keys", ContentType = 4, price = shop.rubies(50), goods = {{shop.Key, 10}}}
--
-- `name` determines the text keys shop_NAME (db), shop_NAME_info and, for a column, shop_NAME_text (descript); any column can be set directly.

shop = {
    Gold = {3992, 30100002}, Ruby = {3993, 30100003}, Key = {3994, 30100004}, LevelStone = {3995, 30100005},
    KCoin = {3997, 30100007}, Wood = {3998, 30100008}, RelicStone = {3042, 30420101}, Honor = {3016, 33501002},
    HeroTicket = {3015, 33310101}, RareTicket = {3015, 33310201}, CraftTicket = {3015, 33320101}, Mileage = {3015, 33330101},
    Daily = 2, Weekly = 3, Monthly = 4,
}

-- Prices: shop.money(499) is $4.99.
function shop.costs(item, count) return {PriceCategory = item[1], PriceItemId = item[2], Price = count} end
function shop.rubies(count) return shop.costs(shop.Ruby, count) end
function shop.money(hundredths) return {PriceCategory = 3991, Price = hundredths} end
function shop.ad(adType) return {PriceCategory = 3996, PriceItemId = 30100006, RewardType = adType} end
shop.free = shop.rubies(0)

function shop.picture(name) return "menu/shop/product/" .. name .. ".png" end

-- What a product can have besides columns. Misspelt words become columns, too, and so the build finds them.
local words = {name = true, picture = true, price = true, item = true, goods = true, gift = true, days = true}

-- Later lists of columns override earlier ones. `item` is what one product gives: {category, id}.
function shop.row(table, defaults, product)
    local columns = {}
    for _, list in ipairs{defaults, product.price or {}, product} do
        for column, value in pairs(list) do
            if not words[column] then columns[column] = type(value) == "table" and "{}" or value end
        end
    end
    if product.item then columns.ItemCategory, columns.ShopItemId = product.item[1], product.item[2] end
    if columns.PriceCategory == 3991 then columns.ProductCode = columns.ProductCode or "product_" .. product.Id end
    row(table, columns)
end

local function add(table, buyType, own, product)
    local key = product.name and "shop_" .. product.name
    local picture = product.picture and shop.picture(product.picture) or ""
    local defaults = {
        BuyType = buyType, BuyTypeCode = buyType, Sorting = product.Id % 1000, DisplayType = 1, DisplayGroup = product.Id, IconType = 0,
        Icon = "", ProductIconRes = picture, PurchaseIconRes = "", GroupName = "", PurchaseName = "", Value = "0", EventName = "", PriceCategory = "",
        ProductName = key or "", ProductText = key and (product.DisplayType or 1) > 1 and key .. "_text" or "", DetailsText = key and key .. "_info" or "",
    }
    for column, value in pairs(own) do defaults[column] = value end
    shop.row(table, defaults, product)
end

-- Rows of tb_package_group: {item, quantity, Rate in a box}.
function shop.package(grouping, goods)
    for i, each in ipairs(goods) do
        row("tb_package_group", {Id = grouping * 10 + i, GroupingId = grouping, ItemCategory = each[1][1], PackageItemId = each[1][2],
                                 Quantity = each[2], QuantityText = "", Rate = each[3] or 0})
    end
    return grouping
end

-- One item, without a limit.
function shop.normal(product)
    add("tb_shop_normal", 1, {PurchaseGroup = product.Id, QuantityText = "shop_quantity"}, product)
end

-- A package of `goods`, which can be bought SellCount times in each period of its ResetType.
function shop.special(product)
    add("tb_shop_special", 3, {PurchaseGroup = product.Id, BuyGroup = product.Id, SellCount = 1, ReqZone = 0,
                               PackageGrouping = shop.package(product.Id, product.goods or {})}, product)
end

-- The stones of the hero with the same id.
function shop.heroStones(product)
    add("tb_shop_stone_hero", 7, {ContentType = 10, ItemCategory = 1017, ShopItemId = product.Id, ListNo = product.Id % 1000, Bonus = 0}, product)
end

-- Gives its item at once, and `gift` = {item, quantity} on each of `days`.
function shop.contract(product)
    local id, gift = product.Id, product.gift
    add("tb_shop_contract", 6, {ContentType = 11, RewardType = 0, ProductText = "shop_" .. product.name .. "_text",
                                QuantityText = "shop_" .. product.name .. "_now"}, product)
    row("tb_shop_contract_part", {Id = id, Code = id, ResetType = shop.Daily, ClaimMax = product.days, BonusInfo = "shop_" .. product.name .. "_bonus"})
    row("tb_shop_contract_gift", {Id = id, PartId = id, ItemCategory = gift[1][1], ItemId = gift[1][2], Quantity = gift[2]})
end
