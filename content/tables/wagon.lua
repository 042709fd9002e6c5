-- The items that grant time on a function buff. The wagon's grades stand in growth.lua.

local buffItems = {
    -- type, level, minutes, name, icon
    {1, 2, 30, "buff_speed_2", "speed_02"},
    {1, 3, 30, "buff_speed_3", "speed_03"},
    {2, 1, 30, "buff_tap_1", "tap_01"},
    {2, 2, 30, "buff_tap_2", "tap_02"},
    {3, 1, 60, "buff_gold_1", "gold"},
    {10, 1, 60, "buff_wood_1", "wood"},
    {2, 3, 30, "buff_tap_3", "tap_03"},
}
for number, item in ipairs(buffItems) do
    local id, icon = 30130000 + number, "res/dev/ui/common/icon/img/icon_function_" .. item[5] .. ".png"
    row("tb_item_function", {Id = id, FunctionType = item[1], FunctionLevel = item[2], DurationTime = item[3]})
    row("vw_item", {Id = id, ItemCategory = 3012, Grade = 2, Name = item[4], Type = "item_type_buff", Icon = icon, InboxIcon = icon, DetailsText = item[4]})
end
