-- The blacksmith. A craft gives one piece of any type and class, in one of the level's four grades, and one point of experience.
-- Levels raise the grades and improve the odds by turns. Players read the odds in texts/descript/smith.csv.
local odds = {{7000, 2500, 400, 100}, {4500, 4000, 1300, 200}}
local metals = {"iron", "bronze", "silver", "gold", "crystal"}
local craftsToNextLevel = {10, 20, 30, 50, 80, 150, 300, 600, 1200, 2400}

row("tb_craft_info", {Id = 1, CraftType = 1})
row("tb_craft_ticket", {Id = 1, CraftType = 1, TicketItemId = 33320101})

for level, crafts in ipairs(craftsToNextLevel) do
    local lowest, name = (level + 1) // 2, "craft_level_" .. level
    local own = {Id = level, CraftType = 1, Level = level, Exp = 1, Name = name, Skin = metals[lowest], DetailsText = name .. "_info"}
    for tier, rate in ipairs(odds[2 - level % 2]) do
        own["Level" .. tier .. "Grade"], own["Level" .. tier .. "Rate"] = lowest + tier - 1, rate
    end
    row("tb_craft_level", own)
    row("tb_craft_upgrade", {Id = level, CraftType = 1, Level = level, MaxExp = crafts})

    for type = 1, 4 do
        row("tb_craft_cost", {Id = 10 * level + type, CraftType = 1, Level = level, ItemCategory = 3013, ItemId = 30410100 + type,
                              Quantity = lowest + 2, SeperateType = 0})
    end
    row("tb_craft_cost", {Id = 10 * level + 5, CraftType = 1, Level = level, ItemCategory = 3993, ItemId = 30100003,
                          Quantity = 10 + 10 * lowest, SeperateType = 1})
end
