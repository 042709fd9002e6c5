-- The pace of the game, and what follows from it. WORLD.md tells the story.
world = {}

Fire, Water, Nature = 1, 2, 3
Tanker, Melee, Ranger = 1, 2, 3

-- What a player who pays nothing has on reaching a zone. Strength is that of the monsters, against those of zone 1.
local pace = {
    -- zone  strength  gold/s  wood/s
    {1,      1,        3,      2},
    {3,      2.6,      5,      3},
    {10,     14,       40,     12},
    {20,     70,       250,    50},
    {30,     210,      1000,   150},
    {50,     1200,     6000,   800},
    {100,    14000,    1e5,    1e4},
    {165,    90000,    1e6,    8e4},
    {1000,   1e7,      1e12,   1e10},
}

local function paceColumn(column)
    local points = {}
    for i, stop in ipairs(pace) do points[i] = {stop[1], stop[column]} end
    return curve(points)
end

world.strength = paceColumn(2)
world.goldPerSecond = paceColumn(3)
world.woodPerSecond = paceColumn(4)

-- As rewards: what the wagon, or the stage, gives in some minutes.
function world.gold(zone, minutes) return nice(world.goldPerSecond(zone) * 60 * minutes) end
function world.wood(zone, minutes) return nice(world.woodPerSecond(zone) * 60 * minutes) end

function world.equipmentId(type, class, grade) return 30310000 + 1000 * type + 100 * class + grade end

world.heroIds = {10100301, 10100302, 10100303, 10100304, 10100305, 10100306, 10100401, 10100402, 10100403,
                 10100501, 10100502, 10100503, 10100504, 10100505}
