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
    -- id, type, level, minutes, name, icon
    {30130001, 1, 2, 30, "buff_speed_2", "speed_02"},
    {30130002, 1, 3, 30, "buff_speed_3", "speed_03"},
    {30130003, 2, 1, 30, "buff_tap_1", "tap_01"},
    {30130004, 2, 2, 30, "buff_tap_2", "tap_02"},
    {30130005, 3, 1, 60, "buff_gold_1", "gold"},
    {30130006, 10, 1, 60, "buff_wood_1", "wood"},
    {30130007, 2, 3, 30, "buff_tap_3", "tap_03"},
}
for _, item in ipairs(buffItems) do
    local id, kind, level, minutes, name, picture = table.unpack(item)
    local icon = "res/dev/ui/common/icon/img/icon_function_" .. picture .. ".png"
    row("tb_item_function", {Id = id, FunctionType = kind, FunctionLevel = level, DurationTime = minutes})
    row("vw_item", {Id = id, ItemCategory = 3012, Grade = 2, Name = name, Type = "item_type_buff", Icon = icon, InboxIcon = icon, DetailsText = name})
end
