-- Items that are only counted. Each has a row in its own table, and one that says how it is shown.
local function item(table, category, kind, id, picture, more)
    local icon = "res/dev/ui/common/icon/img/" .. picture .. ".png"
    local own = {Id = id, ItemCategory = category, Name = "item_" .. id, Icon = icon, InboxIcon = icon, DetailsText = "item_" .. id .. "_info",
                 Etc = "", EquipmentType = 0}
    row("vw_item", {Id = id, ItemCategory = category, Grade = 1, Name = own.Name, Type = kind, Icon = icon, InboxIcon = icon,
                    DetailsText = own.DetailsText})
    for column, value in pairs(more or {}) do own[column] = value end
    row(table, own)
end

for type = 1, 4 do item("tb_item_stone", 3013, "item_type_stone", 30410100 + type, "icon_stone_type_" .. type, {EquipmentType = type, Grade = 1}) end
item("tb_item_stone", 3013, "item_type_stone", 30410201, "icon_stone_refining", {Grade = 2})
item("tb_item_stone", 3013, "item_type_stone", 30410301, "icon_stone_star", {Grade = 3})
item("tb_item_stone", 3013, "item_type_stone", 30410401, "icon_stone_slag", {Grade = 1})
item("tb_item_stone_relic", 3042, "item_type_stone", 30420101, "icon_stone_relic", {Grade = 1})
item("tb_item_goods", 3016, "item_type_resource", 33501001, "icon_goods_formation")
item("tb_item_goods", 3016, "item_type_resource", 33501002, "icon_goods_league")
item("tb_item_gold_collect", 3001, "item_type_usable", 30010001, "icon_gold_bag")
item("tb_item_package", 3002, "item_type_usable", 30020001, "icon_ruby_box")
