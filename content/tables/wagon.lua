-- The wagon's grades, and the items that grant time on a function buff.

-- Each grade doubles the wagon's gold, in ten build-ups.
local stepSeconds, buildUps, grades, firstGold = 5, 10, 40, 3
local woodSpentForGold = curve{{3, 200}, {5, 750}, {40, 12000}, {250, 1.2e5}, {1000, 6.5e5}, {6000, 1.5e7}, {1e5, 1.5e9}, {1e6, 6e10}, {1e12, 1e18}}

row("tb_wagon_info", {Id = 1, GoldGenSec = stepSeconds})
for grade = 1, grades do
    local gold = firstGold * 2 ^ (grade - 1)
    local wood = woodSpentForGold(2 * gold) - woodSpentForGold(gold)
    row("tb_wagon_level", {
        Id = grade, Grade = grade, ReqBuildUp = grade == 1 and 0 or buildUps,
        GenSecLimit = 3600 * math.min(1 + grade, 10),
        BasicValue = big(gold * stepSeconds), BuildUpValue = big(gold * stepSeconds * 0.8 / buildUps),
        Cost = big(wood / (buildUps * (buildUps + 1) / 2))})
end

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
