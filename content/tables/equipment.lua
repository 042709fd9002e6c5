-- Equipment: four types for each of three classes, in eight grades. A level costs one copy and nothing else.
local Weapon, Armour, Helmet, Ring = 1, 2, 3, 4
local Attack, Health, CriticalChance, CriticalDamage, SkillSpeed, SkillDamage, Drain, Healing, CriticalResistance, Reduction =
    101, 102, 104, 105, 106, 107, 111, 112, 113, 114
local TypeStone, RefiningStone, StarStone = 30410100, 30410201, 30410301

-- What a full set at level 1 adds to attack, and to health. At its highest level, a piece has 85 % of what its next grade gives.
local grades = {
    -- set     levels  the zone where players usually have it
    {800,      3,      1},
    {2500,     4,      10},
    {7000,     5,      25},
    {20000,    5,      50},
    {50000,    5,      100},
    {110000,   5,      165},
    {240000,   5,      400},
    {500000,   5,      800},
    {1000000},
}

-- Each type's share of the set, and its effects: from which grade on, and how much for each further grade.
local types = {
    [Weapon] = {attack = 0.5, health = 0.1, effects = {{CriticalDamage, 3, 500}, {Drain, 6, 100}}},
    [Armour] = {attack = 0.1, health = 0.5, effects = {{Reduction, 3, 150}, {CriticalResistance, 6, 300}}},
    [Helmet] = {attack = 0.1, health = 0.3, effects = {{Healing, 3, 400}, {SkillSpeed, 6, 300}}},
    [Ring]   = {attack = 0.3, health = 0.1, effects = {{CriticalChance, 3, 150}, {SkillDamage, 6, 800}}},
}

local function stats(type, grade)
    local set, levels = grades[grade][1], grades[grade][2]
    local function growing(stat, share)
        local step = nice((0.85 * grades[grade + 1][1] - set) * share / (levels - 1))
        return {stat, rate = round(set * share) - step, ratePerLevel = step}
    end
    local list = {growing(Attack, types[type].attack), growing(Health, types[type].health)}
    for _, effect in ipairs(types[type].effects) do
        if grade >= effect[2] then list[#list + 1] = {effect[1], rate = effect[3] * (grade - effect[2] + 1), display = 2} end
    end
    return statGroup(200000 + 10 * type + grade, list)
end

local function piece(type, class, grade, grouping)
    local id = world.equipmentId(type, class, grade)
    local name, details = "item_" .. id, ("equipment_%d_%d_info"):format(type, grade)
    local icon = ("res/dev/ui/item/equipment/icon_%d%d%d.png"):format(type, class, grade)
    row("tb_item_equipment", {Id = id, EquipmentType = type, ReqClass = class, BasicGrade = grade, SortNum = id % 10000, OwnedStatId = 0,
                              NextEquipmentId = grade < 8 and id + 1 or 0, Name = name, Icon = icon, DetailsText = details,
                              InboxIcon = ("res/dev/ui/item/equipment/card_%d%d%d.png"):format(type, class, grade),
                              CombatRate = 1})
    row("tb_item_equipment_stat", {Id = id, EquipmentId = id, Grade = grade, StatGroupGrouping = grouping})
    row("vw_item", {Id = id, ItemCategory = 3021, Grade = grade, Name = name, Type = "item_type_equipment", Icon = icon, InboxIcon = icon,
                    DetailsText = details})
end

for type = Weapon, Ring do
    for grade = 1, 8 do
        local grouping, levels, first = stats(type, grade), grades[grade][2], 1000 * type + 100 * grade
        for class = Tanker, Ranger do piece(type, class, grade, grouping) end
        for level = 2, levels do
            row("tb_item_equipment_buildup", {Id = first + level, EquipmentType = type, Grade = grade, BuildUp = level, Maximum = levels,
                                              ItemCategory = 3992, CostItemId = 30100002, Quantity = 0})
        end
        for n, yield in ipairs({{TypeStone + type, grade + 1}, {RefiningStone, grade}, {StarStone, grade - 4}}) do
            if yield[2] > 0 then
                row("tb_item_equipment_extract", {Id = first + n, EquipmentType = type, Grade = grade, ItemCategory = 3013,
                                                  ItemId = yield[1], Quantity = yield[2]})
            end
        end
    end
end

for grade = 2, 8 do
    local costs = {{3013, RefiningStone, 5 << (grade - 2)}, {3992, 30100002, world.gold(grades[grade][3], 1)}, {3013, StarStone, 5 * (grade - 5)}}
    for n, cost in ipairs(costs) do
        if cost[3] > 0 then
            row("tb_item_equipment_upgrade", {Id = 10 * grade + n, Grade = grade, ReqBuildUp = grades[grade - 1][2], ItemCategory = cost[1],
                                              CostItemId = cost[2], Quantity = cost[3]})
        end
    end
end
