-- The treasure games: their places, each 720 x 1280, and their targets and tools. All are centred on the origin.
local gold, ruby, steel, wood, white = 0xf6bb35, 0xe8304f, 0xb4bfcc, 0x96602f, 0xf8f6f0
local pictures = {}

local function coin(x, y, size, colour)
    shape(oval(x, y, size), colour, function() rim(oval(x, y, size * 0.66), dark(colour, 0.3), size * 0.14) end)
    shine(x + size * 0.35, y + size * 0.4, size * 0.22, size * 0.14)
end

local function jewel(size, colour)
    at(0, 0, size / 50, 0, function()
        edge = 2.6 * math.min(1.6, 50 / size)
        shape(poly"-28,34 28,34 50,8 0,-48 -50,8", colour, function()
            flat(poly"-28,34 -18,8 -50,8", 0xffffff, 0.25); flat(poly"-18,8 0,34 18,8", 0xffffff, 0.45)
            flat(poly"28,34 50,8 18,8", 0xffffff, 0.55); flat(poly"-50,8 -18,8 0,-48", ink, 0.25)
            flat(poly"18,8 50,8 0,-48", 0xffffff, 0.18)
        end)
        edge = 2.6
    end)
end

local function bricks(left, bottom, right, top, colour, wide, high, seed)
    local luck = chance(seed)
    within(box(left, bottom, right, top), function()
        flat(box(left, bottom, right, top), dark(colour, 0.6))
        for course = 0, (top - bottom) // high do
            for x = left - course % 2 * wide / 2, right, wide do
                local y, tone = bottom + course * high, dark(colour, luck(0, 0.22))
                fade(box(x + 2, y + 2, x + wide - 2, y + high - 2), light(tone, 0.08), tone)
            end
        end
    end)
end

-- Flagstones that run towards a wall whose foot is at `top`.
local function paving(top, colour)
    fade(box(-360, -640, 360, top), dark(colour, 0.35), colour)
    for x = -6, 6 do line({{x * 70, top}, {x * 170, -640}}, ink, 3, 0.3) end
    for step = 1, 8 do
        local y = top - (top + 640) * (step / 8) ^ 1.5
        line({{-360, y}, {360, y}}, ink, 3, 0.3)
    end
    fade(box(-360, top - 70, 360, top), ink, ink, 0.5, 0)
end

local function dusk()
    fade(box(-360, 330, 360, 640), ink, ink, 0.85, 0)
    fade(box(-360, -640, 360, -420), ink, ink, 0, 0.7)
end

local function pillar(x, bottom, top, colour)
    shape(box(x - 36, bottom, x + 36, top), colour, function()
        for groove = -18, 18, 18 do line({{x + groove, bottom}, {x + groove, top}}, ink, 3, 0.25) end
    end)
    shape(box(x - 48, bottom - 14, x + 48, bottom + 26), light(colour, 0.1))
end

local function heap(x, y, size, seed)
    local luck = chance(seed)
    at(x, y, size, 0, function()
        shape("-130,0! -80,42 -20,92 30,84 84,40 130,0! 0,-18", gold)
        for _ = 1, 26 do
            local across = luck(-105, 105)
            coin(across, luck(-8, 84 - math.abs(across) * 0.72), 11, gold)
        end
        at(luck(-40, 40), 44, 1, 18, jewel, 20, seed % 2 == 0 and ruby or 0x45b8f0)
    end)
end

local places = {}

function places.gold()
    bricks(-360, 60, 360, 640, 0x7a5a48, 96, 48, 1)
    paving(60, 0x8c6a4c)
    flat(poly"-110,60 110,60 250,-640 -250,-640", 0x9c2434)
    both(function() line("96,60 226,-640", gold, 6, 0.9) end)
    for side = -1, 1, 2 do
        pillar(side * 300, 60, 640, 0x9a8474)
        heap(side * 270, 10, 1, 3 + side)
        heap(side * 340, -250, 1.1, 8 + side * 3)
        heap(side * 290, -560, 1.5, 5 + side * 2)
    end
end

function places.key()
    local luck = chance(4)
    fade(box(-360, -640, 360, 640), 0x141440, 0x6a4a9c)
    for _ = 1, 70 do flat(star(luck(-360, 360), luck(-200, 640), 5, 5, 4, 0.35), 0xffffff, luck(0.3, 0.9)) end
    glow(-210, 10, 200, 0xfff2c0, 0.4)
    flat(oval(-210, 10, 66), 0xfff2c8)
    for _, crater in ipairs{{-230, 30, 14}, {-186, -8, 18}, {-226, -24, 8}} do flat(oval(table.unpack(crater)), 0xe8d6a4) end
    for i = 1, 9 do flat(puff(i * 95 - 470, luck(-260, -130), 130, 46), 0xb8a0e0, 0.22) end
    for side = -1, 1, 2 do
        shape(poly{{side * 110, -250}, {side * 170, -110}, {side * 230, -250}}, 0x8c2c4c)
        bricks(side * 170 - 48, -440, side * 170 + 48, -250, 0x54507c, 48, 32, 7)
        at(side * 170, 0, 1, 0, shape, sym"0,-284 12,-298 12,-330!", gold)
    end
    for x = -360, 340, 80 do shape(box(x + 8, -440, x + 56, -386), 0x686494) end
    bricks(-360, -640, 360, -416, 0x686494, 80, 40, 2)
end

function places.ruby()
    local luck = chance(9)
    fade(box(-360, 40, 360, 640), 0x241430, 0x4a2c4c)
    for _ = 1, 46 do shape(star(luck(-380, 380), luck(80, 640), luck(50, 90), luck(36, 56), 3, 0.9), dark(0x5c4060, luck(0, 0.45))) end
    fade(box(-360, -640, 360, 70), 0x3c2838, 0x6c4c50)
    for _ = 1, 40 do shape(puff(luck(-360, 360), luck(-620, 30), luck(8, 20), luck(5, 10), 3), 0x80666c) end
    for side = -1, 1, 2 do
        rod({{side * 300, 50}, {side * 300, 430}}, 36, wood)
        for _, nest in ipairs{{255, 30, 1.3}, {330, -230, 1.7}, {280, -560, 2.2}} do
            glow(side * nest[1], nest[2] + 50, 110 * nest[3], ruby, 0.4)
            for turn = -1, 1 do crystal(side * nest[1] - turn * 18, nest[2], nest[3] * (1.2 - 0.35 * math.abs(turn)), turn * 30, ruby) end
        end
    end
    rod("-360,430 360,430", 40, wood)
    shape(oval(0, -290, 215, 62), 0x4c3c50)
    shape(oval(0, -268, 200, 54), 0x8a7888)
end

-- The lanes meet at 0,240.
function places.kcoin()
    local luck = chance(6)
    fade(box(-360, -640, 360, 640), 0x3f7a44, 0x244c3c)
    for _ = 1, 130 do
        local x, y = luck(-360, 360), luck(-640, 640)
        line({{x - 5, y + 10}, {x, y, true}, {x + 6, y + 12}}, 0x78b45c, 2.5, 0.5)
    end
    for _, lane in ipairs{{-360, 180, 360, 300}, {-60, -100, 60, 640}} do
        rim(box(table.unpack(lane)), ink, 8, 0.5)
    end
    bricks(-360, 180, 360, 300, 0xb8a488, 60, 40, 3)
    bricks(-60, -100, 60, 640, 0xb8a488, 60, 40, 5)
    shape(oval(0, 240, 172), 0xc8b494, function() rim(oval(0, 240, 112), ink, 3, 0.25); flat(star(0, 240, 100, 100, 4, 0.3), ink, 0.12) end)
    rim(oval(0, 240, 160), gold, 7)
    for _, tree in ipairs{{-290, 440}, {-190, 560}, {280, 430}, {310, 580}, {-280, 20}, {290, 30}, {-330, -230}, {330, -300}} do
        flat(oval(tree[1], tree[2] - 44, 70, 22), ink, 0.3)
        shape(puff(tree[1], tree[2], 70, 56), 0x3c8c48, function()
            for berry = -1, 1 do gem(tree[1] + berry * 30, tree[2] + berry % 2 * 20 - 6, 6, ruby) end
        end)
    end
end

function pictures.place(name)
    places[name]()
    dusk()
end

-- The gate stands on the origin; its right leaf turns at the post.
local doorway = "0,250 80,222 115,140 115,0!"
function pictures.arch()
    shape(sym"0,284 102,248 146,148 146,-4!", 0x8a8494, function()
        for turn = -80, 80, 32 do at(0, 130, 1, turn, line, "0,100 0,200", ink, 3, 0.5) end
    end)
    fade(sym(doorway), 0xffb43c, 0xfff4c0)
end

function pictures.leaf()
    joint(115, 0)
    shape("0,250! 80,222 115,140 115,0! 0,0!", wood, function()
        for x = 29, 100, 29 do line({{x, 0}, {x, 250}}, ink, 2.5, 0.4) end
        for y = 50, 170, 120 do shape(box(0, y, 115, y + 18), 0x5c6070) end
    end)
    rim(oval(24, 112, 13), ink, 9); rim(oval(24, 112, 13), gold, 5)
end

function pictures.difficulty(count)
    for i = 1, tonumber(count) do shape(star((i - (count + 1) / 2) * 36, 0, 17, 17, 5, 0.5), gold) end
end

function pictures.torch() shape(poly"-5,-56 5,-56 9,-12 20,4 -20,4 -9,-12", 0x5c6070) end
function pictures.fire() at(0, 0, 0.7, 0, flame, 0xff6a20, 0xffd840) end

-- Targets.

local function face(y, size)
    at(0, y, size, 0, both, function()
        shape(oval(15, 0, 10, 11), white)
        flat(oval(13, -1, 4.5, 5.5), ink); flat(oval(14.5, 1.5, 1.6), 0xffffff)
        line("27,15 7,9", ink, 4)
    end)
end

function pictures.sack()
    shape(poly"-16,84 -36,116 -12,108 0,120 14,108 36,116 16,84", 0xd8a860)
    coin(-12, 118, 11, gold); coin(12, 121, 11, gold)
    shape(sym"0,92 22,86 50,54 54,18 30,0 0,-2", 0xd8a860, function() shape(box(24, 12, 46, 32), 0xb07840) end)
    rod("-22,86 0,82 22,86", 7, 0xb02c3c)
    face(52, 1)
    shape("-20,32! 20,32! 10,16 -10,16", 0x6e1a2c, function() flat(box(-9, 24, 0, 33), gold) end)
end

function pictures.coin(metal) coin(0, 0, 15, metal == "silver" and 0xd4dce8 or gold) end
function pictures.ruby(size) jewel(tonumber(size), ruby) end
function pictures.chip() shape(poly"-14,-6 -6,13 12,9 15,-7 0,-14", 0x94889c) end

-- It flies to the left, bow first.
function pictures.key()
    shape(poly"-8,8 58,8 58,-28 46,-28 46,-16 38,-16 38,-28 26,-28 26,-8 -8,-8", gold)
    shape(oval(-28, 0, 32), gold, function() rim(oval(-28, 0, 25), 0xfff0a0, 3) end)
    at(-31, 0, 1, 0, face, 2, 0.8)
end

function pictures.wing()
    joint(4, 10)
    shape("4,10! -2,44 24,74 62,80! 48,62! 62,54! 42,42! 50,30! 26,22", white, function() line("8,18 16,46 40,66", 0x9ab4e0, 3) end)
end

-- A masked thief, around its middle.
function pictures.thief()
    shape(oval(24, 18, 24, 22), 0xd8a860)
    both(function()
        shape(oval(15, -33, 13, 7), 0x3c2c54)
        shape(spike(18, 20, 30, 52, 18), 0x8a62c8)
    end)
    shape(oval(0, 0, 35, 33), 0x8a62c8, function()
        flat(oval(0, -24, 20, 14), 0xd8c4f4)
        flat(box(-40, -5, 40, 17), 0x2c2040)
    end)
    face(6, 0.8)
    coin(0, -22, 11, 0xd4dce8)
end

-- Five stones, each of which shows more of what is inside.
local stoneOutline = "-150,-110! -178,-20! -140,84! -50,146! 62,138! 150,70! 180,-30! 144,-112! 0,-132!"
function pictures.stone(number)
    number = tonumber(number)
    local luck = chance(number)
    edge = 4
    shape(stoneOutline, ({0x94909c, 0x8c8098, 0x806c90, 0x70547c, 0x603c64})[number], function()
        flat(poly"-50,146 62,138 150,70 60,40 -60,62 -140,84", 0xffffff, 0.16)
        flat(poly"-178,-20 -140,84 -60,62 -84,-50 -150,-110", ink, 0.16)
        flat(poly"-84,-50 70,-60 144,-112 0,-132 -150,-110", ink, 0.24)
        glow(0, 0, 60 + 30 * number, ruby, 0.14 * number)
    end)
    for i = 1, 1 + 2 * number do
        local angle, reach = i * 2.4 + number, i == 1 and 0 or luck(0.55, 1)
        at(125 * reach * math.cos(angle), 90 * reach * math.sin(angle), 1, luck(-40, 40), jewel, i == 1 and 16 + 9 * number or luck(13, 22), ruby)
    end
end

function pictures.cracks(count)
    local luck = chance(11)
    within(stoneOutline, function()
        for i = 1, 2 * tonumber(count) do
            local crack, angle = {{20, 40, true}}, i * 2.4
            for step = 1, 6 do
                local turn, reach = angle + luck(-0.3, 0.3), step * (16 + 5 * count)
                crack[step + 1] = {20 + reach * math.cos(turn), 40 + reach * math.sin(turn), true}
            end
            line(crack, ink, 7); line(crack, 0xff7890, 2.4)
        end
    end)
end

-- Icons for what the games count.
function pictures.target(name)
    local x, y, size, picture = table.unpack(({gold = {0, -45, 0.68, "sack"}, key = {0, 0, 0.74, "key"},
                                               ruby = {0, 0, 0.25, "stone"}, coin = {-4, -6, 0.95, "thief"}})[name])
    at(x, y, size, 0, pictures[picture], 3)
end

-- Tools. The hammer's face is at the origin.
function pictures.hammer()
    joint(210, 50)
    rod("30,50 220,50", 18, wood)
    rod("160,50 220,50", 22, 0xb02c3c)
    shape(poly"-34,0 34,0 42,12 42,92 34,104 -34,104 -42,92 -42,12", steel, function()
        shape(box(-44, 38, 44, 66), gold)
        shine(22, 84, 9, 5)
    end)
    gem(0, 52, 9, ruby)
end

function pictures.crosshair()
    for _, pen in ipairs{{ink, 11}, {0xff5a5a, 6}} do
        rim(oval(0, 0, 52), pen[1], pen[2])
        for turn = 0, 270, 90 do at(0, 0, 1, turn, line, "0,32 0,64", pen[1], pen[2]) end
    end
    gem(0, 0, 4, 0xff5a5a)
end

function pictures.pad()
    flat(oval(0, 0, 156), ink, 0.45)
    for turn = 0, 270, 90 do
        at(0, 0, 1, turn, function()
            shape(poly"0,16 -50,62 -50,132 -36,146 36,146 50,132 50,62", 0x7a4c2c)
            shape(poly"0,128 30,84 -30,84", gold)
        end)
    end
end

-- The tower: a hall for each element, a floor seen from outside with the states of its door, and the sky behind the list.
local tones = {fire = 0xff6a30, water = 0x48a8ff, nature = 0x68d858}
function pictures.hall(element)
    local tone = tones[element]
    bricks(-360, 0, 360, 640, mix(0x686480, tone, 0.12), 96, 48, 8)
    paving(0, mix(0x84809a, tone, 0.1))
    at(0, -200, 1, 0, function()
        rim(oval(0, 0, 320, 120), tone, 6, 0.35)
        rim(star(0, 0, 300, 112, 6, 0.58), tone, 4, 0.25)
    end)
    for x = -240, 240, 240 do
        at(x, 110, 1, 0, function()
            glow(0, 110, 190, tone, 0.35)
            shape(sym"0,270! 50,214 66,150 66,-10!", 0x9a94a8)
            fade(sym"0,246! 38,200 50,146 50,6!", light(tone, 0.1), light(tone, 0.8))
            line("0,246 0,6", ink, 5); line("-50,140 50,140", ink, 5); line("-50,70 50,70", ink, 5)
        end)
    end
    for x = -360, 360, 240 do pillar(x, 0, 640, 0x9a94a8) end
    dusk()
end

function pictures.floor()
    within(box(-205, -78, 205, 78), function()
        bricks(-176, -78, 176, 78, 0x9a92a4, 58, 26, 12)
        flat(box(-176, -78, -130, 78), ink, 0.22); flat(box(150, -78, 176, 78), ink, 0.12)
        both(function() line("176,-78 176,78", ink, 4) end)
        shape(sym"0,34 36,20 50,-14 50,-70!", 0x6c6478)
        shape(box(-190, -76, 190, -60), 0xb8b0bc)
    end)
end

function pictures.door(state)
    local opening = sym"0,22 27,11 38,-16 38,-60!"
    if state == "open" then return fade(opening, 0xffb43c, 0xfff4c0) end
    if state == "closed" then
        return shape(opening, dark(wood, 0.25), function()
            for x = -19, 19, 19 do line({{x, -60}, {x, 22}}, ink, 2, 0.5) end
            rod("-38,-6 38,-42", 5, steel); rod("-38,-42 38,-6", 5, steel)
            gem(0, -24, 8, gold)
        end)
    end
    fade(opening, 0x1c1430, 0x40305c)
    rod("-12,-58 -12,56", 4, wood)
    shape("-10,56! 14,58 42,50! 30,40! 42,26! 14,32 -10,30!", 0x48b048)
end

function pictures.sky()
    local luck = chance(2)
    fade(box(-330, -310, 330, 310), 0x1c1c4c, 0x7c5490)
    for _ = 1, 50 do flat(star(luck(-330, 330), luck(-120, 310), 4, 4, 4, 0.35), 0xffffff, luck(0.3, 0.9)) end
    for i = 1, 9 do flat(puff(i * 80 - 400, luck(-310, -190), 110, 44), 0xe0c8f0, 0.2) end
end

return pictures
