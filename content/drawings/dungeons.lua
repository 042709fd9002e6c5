-- The treasure dungeon's cards, and the banners of the dungeon list.
local gold, ruby, silver, stone = 0xffc93a, 0xe8384f, 0x8fd0f0, 0x6a5a78
local pictures, prizes = {}, {}

local function whole() return box(-width / 2, -height / 2, width / 2, height / 2) end

local function coin(x, y, radius, colour)
    shape(oval(x, y, radius), colour, function()
        rim(oval(x, y, radius * 0.72), dark(colour), 2)
        flat(star(x, y, radius * 0.5, radius * 0.5, 5, 0.45), light(colour, 0.6))
    end)
end

local function heap(colour)
    for _, place in ipairs{{0, 20}, {-20, -2}, {20, -2}, {-38, -24}, {38, -24}, {0, -26}} do coin(place[1], place[2], 22, colour) end
end

function prizes.gold() heap(gold) end
function prizes.coin() coin(-22, -14, 30, silver); coin(16, 6, 38, silver) end

function prizes.key()
    at(0, 0, 1, -35, function()
        shape(poly"-6,14 -6,-52 24,-52 24,-41 6,-41 6,-33 18,-33 18,-22 6,-22 6,14", gold)
        shape(oval(0, 30, 25), gold)
        gem(0, 30, 11, 0x4fb8e8)
    end)
end

function prizes.ruby()
    shape(poly"-28,34 28,34 50,8 0,-46 -50,8", ruby, function()
        flat(poly"-28,34 28,34 18,8 -18,8", light(ruby, 0.4))
        flat(poly"-18,8 18,8 0,-46", light(ruby, 0.15))
        line(poly"-50,8 50,8", dark(ruby), 2)
    end)
end

local function backdrop(colour, x)
    fade(whole(), dark(colour, 0.45), 0x1c1226)
    glow(x, 0, math.max(width, height) * 0.5, colour, 0.7)
end

function pictures.treasure(name)
    backdrop(({gold = 0xf0a030, key = 0x60c070, ruby = 0xd060a0, coin = 0x4f88e8})[name], 0)
    flat(star(0, 0, 74, 74, 12, 0.6), 0xffffff, 0.14)
    prizes[name]()
    rim(whole(), ink, 4)
end

function pictures.back()
    fade(whole(), 0x7a2c3c, 0x3c1630)
    rim(box(-width / 2 + 10, -height / 2 + 10, width / 2 - 10, height / 2 - 10), gold, 2.5)
    rim(star(0, 0, 52, 80, 4, 0.55), gold, 2.5)
    shape(star(0, 0, 28, 40, 4, 0.4), gold)
    rim(whole(), ink, 4)
end

local function chest()
    shape(box(-72, -60, 72, 4), 0x96602f)
    at(0, 22, 0.9, 0, heap, gold)
    shape(box(-72, -60, 72, 0), 0x96602f, function() for x = -54, 54, 108 do flat(box(x - 7, -60, x + 7, 0), gold) end end)
    gem(0, -24, 11, ruby)
end

local function tower()
    for floor = 0, 2 do
        local half, bottom = 56 - 11 * floor, -105 + 54 * floor
        shape(box(-half, bottom, half, bottom + 54), light(stone, 0.1 * floor))
        shape(box(-half - 7, bottom + 46, half + 7, bottom + 56), light(stone, 0.4))
        for x = -18, 18, 36 do flat(box(x - 5, bottom + 14, x + 5, bottom + 34), gold) end
    end
    shape(poly"-40,59 40,59 0,102", ruby)
end

local function elements()
    for i, colour in ipairs{0xff6a3c, 0x6fd060, 0x4fb8f8} do
        local x = ({-80, 80, 0})[i]
        glow(x, -10, 70, colour, 0.6)
        at(x, -14, i == 3 and 1.25 or 1, -x / 8, shape, poly"0,66 30,26 24,-40 0,-58 -24,-40 -30,26", colour, function()
            flat(poly"0,66 -30,26 -24,-40 0,-58 -8,20", light(colour, 0.4))
        end)
    end
end

-- A hall of arches. The boss and the relic dungeon have a monster standing in it.
local banners = {boss = {0xe85a3c}, relic = {0x40c0b0}, treasure = {0xf0b030, chest}, daily = {0x9a6be8, elements}, tower = {0x5a90e8, tower}}
function pictures.banner(name)
    local colour, draw = table.unpack(banners[name])
    within(whole(), function()
        backdrop(colour, 90)
        for x = -400, 400, 140 do
            fade(box(x - 14, -height / 2, x + 14, height / 2), dark(colour, 0.7), 0x140c1c, 0.6, 0.8)
            flat(poly{{x - 70, 105}, {x + 70, 105}, {x + 34, 88}, {x + 14, 56}, {x - 14, 56}, {x - 34, 88}}, dark(colour, 0.75), 0.7)
        end
        fade(box(-width / 2, -height / 2, width / 2, -70), dark(colour, 0.65), 0x140c1c)
        if draw then at(90, 0, 1, 0, draw) end
    end)
end

return pictures
