-- The lands, their monsters and what a zone gives.

local lands = {
    -- element, boss, monsters: two of its own, a guest, and another from the sixth zone on
    {Nature, "ogre",    {"slime", "boar", "goblin", "wasp"}},
    {Nature, "treant",  {"shroom", "wolf", "wasp", "beetle"}},
    {Water,  "kraken",  {"crab", "jelly", "slime", "frog"}},
    {Fire,   "mummy",   {"scorpion", "cactus", "skeleton", "beetle"}},
    {Nature, "serpent", {"frog", "wasp", "shroom", "jelly"}},
    {Water,  "yeti",    {"snowman", "penguin", "wolf", "bat"}},
    {Water,  "golem",   {"bat", "beetle", "goblin", "eye"}},
    {Nature, "lich",    {"skeleton", "ghost", "bat", "wolf"}, haunted = true},
    {Fire,   "dragon",  {"imp", "ember", "scorpion", "goblin"}},
    {Fire,   "demon",   {"eye", "imp", "ghost", "ember"}},
}
local elements = {slime = Nature, boar = Nature, shroom = Nature, wolf = Water, crab = Water, jelly = Water, scorpion = Fire,
                  cactus = Nature, frog = Water, wasp = Nature, snowman = Water, penguin = Water, bat = Fire, beetle = Nature,
                  skeleton = Fire, ghost = Water, imp = Fire, ember = Fire, eye = Water, goblin = Fire}

for _, names in ipairs{world.monsters, world.bosses} do
    for _, name in ipairs(names) do
        row("tb_mob_new", {Id = world.monsterId(name), Race = 1, AttackType = 2, AttackRange = 9999, Name = "monster_" .. name,
                           Icon = "res/dev/ui/monster/icon_" .. name .. ".png", Motion = "res/local/spine/monster/" .. name .. "/"})
    end
end

-- A shadow is a hero's figure, mirrored and greyed by the game. Unlike a monster, it walks until its foe is in range.
local shadowRanges = {rowan = 135, kage = 215, isolde = 9999}
for _, name in ipairs(world.shadows) do
    row("tb_mob_new", {Id = world.monsterId(name), Race = 1, AttackType = 2, AttackRange = shadowRanges[name], Name = "hero_" .. name,
                       Icon = "res/dev/ui/hero/icon_" .. name .. ".png", Motion = "res/local/spine/hero/" .. name .. "/"})
end

for id in ipairs(lands) do
    row("tb_zone_setting_new_last", {Id = id, AppearType = 1, ZoneName = ("land_%02d"):format(id), BGM = ("BGM.Scene.Stage%02d"):format(id),
                                     Background = ("res/local/sprite/bg_scroll/stage_%02d/whole.png"):format(id), SkinZoneTitle = ("land_%02d"):format(id)})
end

-- Cells 1-3 are in front. In a wave of four or more, the last is an elite; in a haunted land, a hero's shadow.
local waves = {{2, 4, 6}, {1, 3, 5}, {2, 4, 6, 8}, {1, 3, 7, 9}, {1, 3, 7, 9, 5}}

-- Further on, monsters get only 1 % stronger with each zone: a party would be stuck for days at the bosses of one element, and then rush
-- through the lands of the others. So kings of all elements visit each land in turn. There are only two waves before them, not five,
-- because menus pause the fight, and players spend most of a short visit in menus.
local lastOwnKing = 200
local function visitingKing(zone)
    local kings = {}
    for _, name in ipairs(world.monsters) do
        if elements[name] == zone % 3 + 1 then kings[#kings + 1] = name end
    end
    return kings[zone // 3 % #kings + 1]
end

-- Most early parties are built around Aldric's fire. Without this function, they would get stuck in lands of water and rush through nature.
-- Other heroes take over between zones 50 and 150. From there on, monsters get only 2 or 3 % stronger with each zone, while elements change
-- damage by half. So the fewer of the last ten bosses had the same element, the less health a boss has: otherwise parties would rush through
-- one land and be stuck for days in the next. Fire stays weaker, because none of the first four heroes is of water.
local bossElements = {}
local lateHealth = 0.8
local function bossHealth(element, zone)
    if zone > lastOwnKing then return lateHealth end
    local met = 0
    for past = zone - 10, zone - 1 do met = met + (bossElements[past] == element and 1 or 0) end
    local early = ({[Fire] = 0.95, [Water] = 0.8, [Nature] = 1.08})[element]
    local late = (0.8 + 0.04 * met) * (element == Fire and 0.9 or 1)
    return early + (late - early) * math.max(0, math.min(1, (zone - 50) / 100))
end

for zone = 1, 1000 do
    local landId, place = (zone - 1) // 10 % 10 + 1, (zone - 1) % 10 + 1
    local element, boss, inhabitants = table.unpack(lands[landId])
    local kinds = {inhabitants[1], inhabitants[2], inhabitants[place > 5 and 4 or 3]}
    local cells = waves[(zone - 1) % #waves + 1]
    -- A party that can beat the boss must also be able to reach it, so five monsters are together as strong as three.
    local share = {attack = 3 / #cells, health = 3 / #cells}
    local normal = world.monsterStats(zone * 100 + 1, zone, "normal", share)

    local members = {}
    for n, cell in ipairs(cells) do
        local name = kinds[(zone - 1 + (n - 1) // 2) % #kinds + 1]
        members[n] = {name, cell, elements[name], normal}
        if n > 3 and n == #cells then
            members[n][4], members[n].size = world.monsterStats(zone * 100 + 2, zone, "elite", share), 0.85
            if lands[landId].haunted then members[n][1], members[n].size = world.shadows[zone % #world.shadows + 1], 0.7 end
        end
    end
    world.monsterGroup("tb_mob_setting_new_last", zone, members)

    -- Every fifth zone ends with the land's boss, the others with a king of monsters. Bosses have less health than kings, because they rage.
    local king = zone > lastOwnKing and visitingKing(zone) or members[1][1]
    local leader = place % 5 == 0 and {boss, 2, element} or {king, 2, elements[king], size = 1.35, skin = "king"}
    bossElements[zone] = leader[3]
    local rage = place % 5 == 0 and 0.95 or 1
    leader[4] = world.monsterStats(zone * 100 + 3, zone, "boss", {health = rage * bossHealth(leader[3], zone), laterHealth = rage * lateHealth})
    world.monsterGroup("tb_boss_setting_new_last", zone, {leader})

    -- The game adds WaveADRate and WaveHPRate to the monsters' columns once for each wave, and multiplies the sum by the monsters' factor.
    -- Attack grows a little faster than health from wave to wave, by the zone's restraint.
    -- BagGold is the content of a gold bag for a player who has reached this zone. Only the server reads it.
    row("tb_zone_new_last", {Id = zone, Zone = zone, ZoneSettingId = landId, MobSettingId = zone, StageCount = zone > lastOwnKing and 2 or 5, GoldBuffCost = 0,
                             WaveADRate = (world.growing(share.attack * world.restraint(zone), world.waveAttack, zone, 10)),
                             WaveHPRate = (world.growing(14 * share.health, world.waveHealth, zone, 10)),
                             BagGold = big(world.goldPerSecond(zone) * 60 * 30)})
end

-- Category, item and quantity for clearing a zone.
local function reward(zone)
    local place = zone % 10
    if zone == 1 then return 3992, 30100002, 400 end
    if zone == 2 then return 1011, 10100304, 1 end
    if zone == 3 then return 3995, 30100005, 60 end  -- for the skills, which unlock two zones later
    if zone == 4 or place == 0 and zone % 20 ~= 0 then return 3015, 33310101, 1 end
    if place == 0 then return 3993, 30100003, 100 end
    if place == 5 then return 3995, 30100005, nice(math.min(20 + 4 * zone, 1000)) end
    if place == 2 then return 3042, 30420101, nice(math.min(40 + zone, 300)) end
    if place == 7 and zone > 10 then return 3016, 33501001, nice(math.min(20 + zone, 300)) end
    if place == 9 then return 3997, 30100007, nice(math.min(10 * zone, 5000)) end
    if zone == 13 then return 3001, 30010001, 1 end
    if zone % 20 == 18 then return 3002, 30020001, math.min(1 + zone // 50, 3) end
    -- Further on, a Quantity can't hold enough gold to matter.
    if place == 4 or place == 8 or zone > 200 then return 3993, 30100003, math.min(20 + zone // 10 * 5, 60) end
    return 3992, 30100002, world.gold(zone, 3)
end

local function addReward(table, place, zone)
    local category, item, quantity = reward(zone)
    row(table, {Id = place, Zone = place, ItemCategory = category, RewardItemId = item, Quantity = quantity,
                AdReward = category == 1011 and 0 or 1})
end
for zone = 1, 5000 do addReward("tb_zone_reward_static_new_last", zone, zone) end
for place = 1, 100 do addReward("tb_zone_reward_repeatable_new_last", place, 5000 + place) end

-- A drop code is the usual grade of the equipment that drops; one piece in six is a grade better. These are the first zones of each code.
local dropsFrom = {1, 15, 40, 80, 140, 300, 600}
local piecesPerRun = 0.3

for code, first in ipairs(dropsFrom) do
    for zone = first, (dropsFrom[code + 1] or 5001) - 1 do row("tb_zone_drop_code", {ZoneNum = zone, DropCode = code}) end
    local id = code * 100
    for better, share in ipairs{5 / 6, 1 / 6} do
        for type = 1, 4 do
            for class = Tanker, Ranger do
                id = id + 1
                row("tb_drop_info", {Id = id, DropCode = code, ItemCategory = 3021, Quantity = 1,
                                     ItemId = world.equipmentId(type, class, code + better - 1), Rate = round(10000 * piecesPerRun * share / 12)})
            end
        end
    end
end
