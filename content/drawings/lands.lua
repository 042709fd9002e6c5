-- The ten lands, each in four layers that repeat seamlessly to both sides. The sky and the distance are aligned with the top of the
-- screen, the ground and the foreground with its bottom. Feet are between 320 and 560, and the horizon is at 640.

local horizon = 640
local random

-- Draws a thing a second time on the other side if it sticks out on one.
local function place(x, y, size, draw, ...)
    for shift = -width, width, width do
        if x + shift > -260 * size and x + shift < width + 260 * size then at(x + shift, y, size, 0, draw, ...) end
    end
end

-- Spreads things along the layer, at slightly irregular distances; the lower ones are in front.
local function scatter(count, low, high, small, large, draw, ...)
    local things = {}
    for i = 1, count do things[i] = {(i + random(-0.42, 0.42)) * width / count % width, random(low, high), random(small, large)} end
    table.sort(things, function(a, b) return a[2] > b[2] end)
    for _, thing in ipairs(things) do place(thing[1], thing[2], thing[3], draw, ...) end
end

local function ridge(y, swing, count, bottom, isJagged)
    local heights, points = {}, {}
    for i = 0, count - 1 do heights[i] = y + swing * (i % 2 == 0 and random(0.3, 1) or random(-0.7, 0)) end
    for i = -2, count + 2 do points[#points + 1] = {i * width / count, heights[i % count], isJagged} end
    points[#points + 1] = {width * 2, bottom, true}
    points[#points + 1] = {-width, bottom, true}
    return points
end

-- Things in the sky and in the distance.

local function cloud(colour)
    fade("-110,0! -96,24 -62,30! -42,60 -2,62! 30,74 62,38! 96,30 116,0!", colour, colour, 0.95, 0.45)
end

local function peak(colour, cap, haze)
    local outline = poly"-230,-60 -120,96 -84,112 0,250 52,176 84,164 230,-60"
    fade(outline, colour, haze)
    within(outline, function()
        if cap then flat(poly"-90,150 -44,160 -26,132 4,166 34,136 52,156 100,140 0,270", cap, 0.92) end
        fade(poly"0,250 -16,160 14,96 -24,20 0,-60 -240,-60", dark(colour, 0.5), haze, 0.4, 0)
    end)
end

local function volcano(colour, _, haze)
    glow(0, 220, 170, 0xff7a1e, 0.7)
    fade("-240,-60! -110,80 -38,210! 0,202 40,212! 110,80 240,-60!", colour, haze)
    fade("-38,210! 0,202 40,212! 34,170! 46,96! 16,160! 0,60! -12,164! -44,130!", 0xffd24a, 0xe8401e, 1, 0.7)
end

local function pyramid(colour, _, haze)
    fade(poly"-190,-20 0,190 190,-20", light(colour), haze)
    fade(poly"-190,-20 0,190 -40,-20", dark(colour, 0.25), haze)
end

local function island(colour, _, haze) fade("-150,0! -90,40 -40,110 20,90 70,44 150,0!", colour, mix(colour, haze, 0.6)) end

local function castle(colour, _, haze)
    fade("-240,-60! -110,50 0,70 110,50 240,-60!", colour, haze)
    for _, tower in ipairs{{-56, 130}, {0, 200}, {52, 150}} do
        local x, top = tower[1], tower[2]
        flat(poly{{x - 20, 50}, {x - 20, top}, {x - 28, top}, {x, top + 64}, {x + 28, top}, {x + 20, top}, {x + 20, 50}}, colour)
        flat(oval(x, top - 24, 4, 9), 0xffe27a)
    end
    flat(box(-56, 50, 52, 104), colour)
end

local function floater(colour, cap)
    fade(poly"-90,150 -50,90 -24,96 0,20 34,100 60,104 96,152", colour, dark(colour, 0.4))
    flat(oval(3, 152, 93, 13), cap)
end

local function column(colour, _, haze) fade("-70,-60! -30,120 -22,400 -110,1000! 120,1000! 26,410 34,120 80,-60!", colour, haze) end
local function stalactite(colour) fade(spike(0, 10, 6, -230, 90), dark(colour), light(colour, 0.12)) end

-- Things on the ground: their own colour, and that of the land's wood or stone.

local function tree(colour, trunk)
    shape("-20,0! -11,30 -12,110! 12,110! 11,30 22,0!", trunk)
    for i, bunch in ipairs{{-46, 118, 48}, {48, 122, 46}, {0, 168, 58}, {2, 112, 44}} do
        shape(puff(bunch[1], bunch[2], bunch[3], bunch[3] * 0.84, 9), i > 2 and light(colour, 0.12) or colour)
    end
end

local function pine(colour, trunk, snow)
    shape(box(-9, 0, 9, 40), trunk)
    for i = 0, 3 do
        local y, half = 28 + i * 42, 66 - i * 13
        shape({{-half, y, true}, {-half * 0.4, y + 36}, {0, y + 80, true}, {half * 0.4, y + 36}, {half, y, true}, {0, y - 8}}, colour, function()
            if snow then flat(puff(6, y + 52, half, 34, 7), 0xf6fbff) end
        end)
    end
end
local function snowPine(colour, trunk) pine(colour, trunk, true) end

local function palm(colour, trunk)
    rod("0,4 14,80 8,170", 15, trunk)
    for _, tip in ipairs{{-86, 140, -22}, {100, 138, 22}, {-70, 204, -18}, {84, 206, 18}, {10, 236, 8}} do shape(spike(8, 172, tip[1], tip[2], 30, tip[3]), colour) end
    for x = 0, 16, 16 do shape(oval(x, 164, 9), dark(trunk)) end
end

local function cactus(colour)
    rod("0,50 -32,56 -34,96", 17, colour); rod("0,70 30,76 32,112", 17, colour); rod("0,10 0,136", 26, colour)
    line("2,10 2,136", dark(colour), 2)
end

local function deadTree(_, trunk)
    for _, branch in ipairs{"0,80 -44,120 -52,168", "-38,114 -78,124", "4,110 46,146 76,148", "40,140 44,186", "2,130 -10,176 4,210"} do rod(branch, 8, trunk) end
    shape("-26,0! -10,40 -10,136! 12,136! 12,40 28,0!", trunk)
end

local function willow(colour, trunk)
    deadTree(colour, trunk)
    shape(puff(0, 178, 88, 46, 11), colour)
    for x = -72, 72, 24 do shape(spike(x, 166, x + 4, 70 + x * x % 53, 20, 3), light(colour, 0.08)) end
end

local function crystals(colour)
    glow(0, 60, 130, colour, 0.4)
    crystal(-26, 0, 1.4, 24, dark(colour, 0.15)); crystal(28, 0, 1.6, -20, dark(colour, 0.1)); crystal(0, -4, 2.5, 2, colour)
end

local function spire(colour, stone)
    shape(poly"-46,0 -30,90 -14,104 -2,196 22,120 34,104 48,0", stone, function() line(poly"4,150 -6,96 12,62 0,10", colour, 4) end)
end

local function bush(colour) shape("-46,0! -42,24 -22,30! -6,48 20,34! 42,26 48,0!", colour) end
local function boulder(_, _, stone) shape("-36,0! -30,26 -4,40 26,30 38,0!", stone) end
local function grave(_, _, stone) shape(sym"0,66 20,58 24,36 24,0!", stone, function() line("0,52 0,22", dark(stone, 0.5), 4); line("-10,42 10,42", dark(stone, 0.5), 4) end) end
local function ruin(_, _, stone) shape(poly"-22,0 -22,12 -16,14 -16,88 -4,78 4,96 16,84 16,14 22,12 22,0", stone, function() for x = -8, 8, 8 do line({{x, 14}, {x, 80}}, dark(stone), 1.6) end end) end

local function fence(_, trunk)
    rod("-50,16 50,18", 6, light(trunk)); rod("-50,34 50,34", 6, light(trunk))
    for x = -36, 36, 36 do rod({{x, 2}, {x, 48}}, 8, light(trunk)) end
end

local function toadstool(colour)
    rod("0,2 0,24", 11, 0xf3e3bf)
    shape(sym"0,48 20,40 27,22! 0,20", mix(colour, 0xe0302a, 0.7), function() flat(oval(-9, 34, 5), 0xffffff); flat(oval(11, 37, 4), 0xffffff) end)
end

local function tuft(colour) for i = -2, 2 do flat(spike(i * 4, 0, i * 10, 26 - i * i * 3, 6, -i), colour) end end
local function pebble(colour) flat(oval(0, 0, 11, 5), dark(colour, 0.22)); flat(oval(1, 2, 9, 4), light(colour, 0.22)) end
local function flower(colour) flat(star(0, 6, 7, 6, 5, 0.55, true), colour); flat(oval(0, 6, 2), 0xffc93a) end
local function spark(colour) glow(0, 0, 14, colour, 0.8); flat(oval(0, 0, 2), light(colour, 0.7)) end
local function shell(colour) flat(star(0, 0, 11, 8, 5, 0.45), colour) end
local function crack(colour) line(poly"-34,0 -12,5 0,-4 16,3 36,-2", colour, 7, 0.25); line(poly"-34,0 -12,5 0,-4 16,3 36,-2", light(colour), 2) end
local function puddle(colour) flat(oval(0, 0, 40, 9), colour, 0.7); line("-14,2 12,2", 0xffffff, 2, 0.4) end

local lands = {
    {sky = {0x3f9be8, 0xcdeefc}, sun = 0xfff6c8, clouds = 0xffffff, far = {peak, 0x7f9fd0, 0xffffff}, hills = 0x7fc070,
     grass = 0x7cc24a, road = 0xdcb878, plant = 0x4fa83c, trunk = 0x8a5a34, stone = 0xa8adb5, tall = tree, low = {bush, fence, boulder}, litter = {flower, 0xffffff}},
    {sky = {0xf0a050, 0xffeebb}, sun = 0xffffff, clouds = 0xfff2d8, far = {peak, 0xc08a78}, hills = 0xd08a48, dense = true,
     grass = 0xb0a03c, road = 0xc9965a, plant = 0xe07a26, trunk = 0x6a432c, stone = 0x9a9088, tall = tree, low = {toadstool, bush}, litter = {shell, 0xd9541e}},
    {sky = {0x28a8f0, 0xdcf8ff}, sun = 0xfffbe0, clouds = 0xffffff, far = {island, 0x4fa890}, sea = 0x1fa8d8,
     grass = 0xf3dfa4, road = 0xe6c88a, plant = 0x38a858, trunk = 0xb0804a, stone = 0x9aa4ac, tall = palm, low = {boulder}, litter = {shell, 0xff8a70}},
    {sky = {0x58a8d8, 0xffe6b0}, sun = 0xffffff, far = {pyramid, 0xe0a858}, hills = 0xeab868, bare = true,
     grass = 0xeec474, road = 0xd9a45c, plant = 0x58a050, trunk = 0xa87848, stone = 0xe0c898, tall = cactus, low = {ruin, boulder}, litter = {pebble, 0xc08a50}},
    {sky = {0x3c6a68, 0xc4dca0}, sun = 0xeaffc8, clouds = 0xb0cca8, far = {island, 0x4f7a68}, hills = 0x4f7f58, dense = true, motes = 0xe8ff7a,
     grass = 0x5a8440, road = 0x7d7448, plant = 0x3f7a48, trunk = 0x4f3f30, stone = 0x74806c, tall = willow, low = {toadstool, bush}, litter = {puddle, 0x3f8a80}},
    {sky = {0x6a94d0, 0xeaf4ff}, sun = 0xffffff, clouds = 0xffffff, far = {peak, 0x7f98c8, 0xffffff}, hills = 0xcfe0f4, motes = 0xffffff,
     grass = 0xeaf3fc, road = 0xb9d0e8, plant = 0x2f7068, trunk = 0x5c4434, stone = 0xa4b8d0, tall = snowPine, low = {boulder, fence}, litter = {puddle, 0x9fdcff}},
    {sky = {0x120f30, 0x3a4c96}, far = {column, 0x1f2050}, hills = 0x2c3470, motes = 0x7fe8ff, bare = true, stars = 0x7fe8ff,
     grass = 0x3c4278, road = 0x5c6098, plant = 0x62d8f5, trunk = 0x3a3f68, stone = 0x6a70a4, tall = crystals, low = {boulder}, litter = {spark, 0xe08fff}},
    {sky = {0x141838, 0x5a5c9c}, sun = 0xf0f4ff, stars = 0xffffff, clouds = 0x6a6ca4, far = {castle, 0x262850}, hills = 0x34406a, motes = 0x9fffd0,
     grass = 0x3c5c60, road = 0x6c6a80, plant = 0x2f5058, trunk = 0x3a3044, stone = 0x9498b0, tall = deadTree, low = {grave, grave, fence}, litter = {pebble, 0x8a88a0}},
    {sky = {0x381420, 0xf0782e}, clouds = 0x5a2c30, far = {volcano, 0x40222c}, hills = 0x5c2c2c, motes = 0xffa030, bare = true,
     grass = 0x4c3436, road = 0x74524a, plant = 0xff7a1e, trunk = 0x3c2a30, stone = 0x5c464a, tall = spire, low = {boulder}, litter = {crack, 0xff6a1e}},
    {sky = {0x1c0c3c, 0xc04c9c}, sun = 0xffc0e8, stars = 0xffd8ff, far = {floater, 0x4a2c74, 0x9a64c8}, hills = 0x562c7c, motes = 0xff8fe0, bare = true,
     grass = 0x43285f, road = 0x6f4c8e, plant = 0xff5ab0, trunk = 0x30204c, stone = 0x9480b8, tall = spire, low = {ruin, boulder}, litter = {crack, 0xd05aff}},
}

local layers = {}

layers[1] = function(land, height)
    fade(box(0, height - 560, width, height), land.sky[1], land.sky[2])
    flat(box(0, 0, width, height - 559), land.sky[2])
    if land.stars then scatter(70, height - 460, height, 0.25, 0.8, spark, land.stars) end
    if land.sun then
        glow(520, height - 270, 250, land.sun, 0.65)
        flat(oval(520, height - 270, 50), land.sun)
    end
    if land.clouds then scatter(5, height - 400, height - 130, 0.6, 1.3, cloud, land.clouds) end
end

-- On a screen of height 1280, the horizon is 640 below the top, and on tall ones up to 1000. So this layer must look good down to there.
layers[2] = function(land, height)
    local haze, foot = land.sky[2], height - 540
    local draw, colour, cap = table.unpack(land.far)
    if not land.sea and draw ~= floater then scatter(5, foot, foot + 20, 0.55, 0.8, draw == column and column or peak, mix(colour, haze, 0.55), nil, haze) end
    scatter(3, foot - 10, foot + (draw == floater and 150 or 0), 0.8, 1.15, draw, colour, cap, haze)
    if draw == column then scatter(13, height, height, 0.7, 1.6, stalactite, colour) end
    if land.sea then
        fade(box(0, 0, width, foot), light(land.sea, 0.3), dark(land.sea, 0.1))
        scatter(90, 0, foot - 8, 0.4, 1.2, line, "-22,0 0,2 22,0", 0xffffff, 3, 0.5)
        return
    end
    for i = 0, 3 do
        local y, tone = foot - 10 - i * 95, mix(land.hills, haze, 0.5 - i * 0.15)
        if not land.bare then
            scatter(26, y - 16, y + 6, 0.5 + i * 0.12, 0.8 + i * 0.15, flat, land.tall == snowPine and poly"-20,-30 0,64 20,-30" or puff(0, 8, 26, 36, 7),
                    mix(land.plant, haze, 0.62 - i * 0.12))
        end
        fade(ridge(y, 26, 6, y - 200), tone, mix(tone, haze, 0.4))
    end
end

layers[3] = function(land)
    local haze = land.sky[2]
    ink, edge = dark(mix(land.trunk, haze, 0.15), 0.45), 1.5
    if not land.sea then scatter(land.dense and 9 or 5, horizon - 6, horizon, 0.6, 0.85, land.tall, mix(land.plant, haze, 0.35), mix(land.trunk, haze, 0.35)) end
    if land.sea then flat(ridge(horizon + 16, 8, 12, 0), 0xffffff, 0.85) end
    fade(ridge(horizon + 4, 8, 8, 0), light(land.grass, 0.14), dark(land.grass, 0.34))

    local road = ridge(585, 12, 14, 260)
    flat(road, dark(land.road, 0.2))
    at(0, -7, 1, 0, fade, road, light(land.road, 0.14), dark(land.road, 0.06))
    scatter(16, 300, 550, 0.6, 1.5, flat, oval(0, 0, 70, 10), dark(land.road, 0.4), 0.09)
    scatter(26, 290, 560, 0.4, 1, pebble, land.road)
    fade(ridge(272, 12, 14, 0), dark(land.grass, 0.08), dark(land.grass, 0.4))
    scatter(9, 300, 560, 0.7, 1.1, table.unpack(land.litter))
    scatter(20, 20, 250, 0.9, 1.5, table.unpack(land.litter))
    if not land.bare and not land.sea then
        scatter(44, 580, 630, 0.5, 0.9, tuft, dark(land.grass, 0.16))
        scatter(50, 30, 275, 0.8, 1.3, tuft, light(land.grass, 0.06))
    end

    scatter(land.dense and 5 or 3, 612, 630, 1, 1.3, land.tall, land.plant, land.trunk)
    for _, thing in ipairs(land.low) do scatter(3, 594, 612, 0.7, 1.1, thing, land.plant, land.trunk, land.stone) end
    if land.motes then scatter(26, 560, 930, 0.5, 1.1, spark, land.motes) end
end

layers[4] = function(land)
    ink, edge = dark(land.trunk, 0.65), 1.4
    local plant, stone = dark(land.bare and land.stone or land.plant, 0.3), dark(land.stone, 0.3)
    scatter(3, 150, 190, 1.2, 1.7, boulder, plant, land.trunk, stone)
    local isOvergrown = not land.bare and not land.sea
    if isOvergrown then scatter(4, 140, 180, 1.3, 1.9, bush, plant) end
    fade(ridge(172, 16, 8, 0), dark(land.grass, 0.36), dark(land.grass, 0.62))
    if isOvergrown then scatter(18, 130, 170, 1.6, 2.6, tuft, dark(land.grass, 0.36)) end
end

local function drawLayer(number, layer, height)
    random = chance(number * 10 + layer)
    layers[layer](lands[number], height)
end

local pictures = {}

function pictures.layer(layer, number)
    canvas.translate(-width / 2, -height / 2)
    drawLayer(tonumber(number), tonumber(layer), height)
end

-- All layers in one picture, for fights that don't scroll.
function pictures.whole(number)
    canvas.translate(-width / 2, -height / 2)
    for layer = 1, 4 do at(0, layer <= 2 and height - 1040 or 0, 1, 0, drawLayer, tonumber(number), layer, 1040) end
end

-- What tall phones show around the play area: more of the sky, and a section of the ground with things buried in it. Most phones
-- show only the half next to the play area, behind a wooden beam.

local function beam(y)
    fade(box(0, y - 9, width, y + 9), 0x8a5a34, 0x54341c)
    for _, side in ipairs{-9, 6} do flat(box(0, y + side, width, y + side + 3), 0xd9a441) end
    for x = 45, width, 90 do gem(x, y, 4, gold) end
end

local function bird(colour) line("-20,6 -9,12 0,2! 9,12 20,6", colour, 3.5) end
local function bat(colour) flat("0,4! 5,12! 8,5 24,14! 34,-2! 24,0 18,-8! 10,-3 0,-12 -10,-3 -18,-8! -24,0 -34,-2! -24,14! -8,5 -5,12!", colour) end
local function blown(colour) at(0, 0, 1, random(0, 360), flat, spike(-11, 0, 11, 0, 11, 3), colour) end
local function bank(colour)
    fade("-150,-260! -150,10 -112,22! -96,52 -52,48! -20,84 26,60! 62,72 82,36! 124,40 150,-260!", light(colour, 0.35), colour)
end

local guests = {{bird, 0x2f5f9a}, {blown, 0xd9541e}, {bird, 0xffffff}, {bird, 0x8a6a50}, {spark, 0xe8ff7a},
                {spark, 0xffffff}, {crystals, 0x62d8f5}, {bat, 0x0c0e24}, {spark, 0xffa030}, {floater, 0x4a2c74, 0x9a64c8}}

function pictures.above(name)
    canvas.translate(-width / 2, -height / 2)
    local number = tonumber(name)
    local land, guest = lands[number], guests[number]
    random = chance(number * 10 + 5)
    fade(box(0, 0, width, height), dark(land.sky[1], 0.4), mix(land.sky[1], land.sky[2], 0.25))
    if land.stars then scatter(60, 20, height, 0.3, 0.9, spark, land.stars) end
    local isLarge = guest[1] == floater or guest[1] == crystals
    local haze = land.clouds or mix(land.sky[1], land.sky[2], 0.6)
    scatter(6, 60, 110, 0.7, 0.95, bank, mix(haze, land.sky[1], 0.55))
    if isLarge then scatter(5, 10, 60, 0.4, 0.6, table.unpack(guest)) else scatter(9, 70, 160, 0.6, 1.2, table.unpack(guest)) end
    scatter(7, 0, 24, 0.75, 0.95, bank, mix(haze, land.sky[1], 0.2))
    beam(9)
end

local finds = {{"🗝️", "🏺", "👟"}, {"🦷", "🧰", "🪓"}, {"🐚", "🧰", "🔱"}, {"💀", "🏺", "💍"}, {"🛡️", "💀", "🔔"},
               {"🗡️", "🦷", "💣"}, {"💎", "⛏️", "🏮"}, {"💀", "👑", "🛡️"}, {"💎", "🗡️", "🪖"}, {"🔮", "👑", "🗝️"}}

function pictures.below(name)
    canvas.translate(-width / 2, -height / 2)
    local number = tonumber(name)
    local land = lands[number]
    random = chance(number * 10 + 6)
    local soil = mix(land.road, land.trunk, 0.45)
    for layer = 0, 4 do
        local tone = dark(soil, 0.12 + 0.13 * layer)
        fade(ridge(height - 62 - 44 * layer + (layer == 0 and 90 or 0), 9, 9, 0), light(tone, 0.07), tone)
    end
    scatter(34, 0, height - 50, 0.5, 1.5, pebble, dark(land.stone, 0.25))
    local signs = require "signs"
    ink, edge = dark(land.trunk, 0.65), 2.6
    scatter(8, height - 150, height - 80, 0.6, 1.3, shape, "-26,2 -16,14 4,17 22,10 27,-4 12,-15 -14,-14", dark(land.stone, 0.2))
    for i, sign in ipairs(finds[number]) do
        at(240 * i - 120 + random(-60, 60), height - random(88, 118), 0.56, random(-50, 50), signs[sign])
    end
    fade(ridge(height - 34, 7, 16, height), light(land.grass, 0.05), dark(land.grass, 0.3))
    for x = 10, width, 21 do flat(spike(x, height - 30, x + random(-5, 5), height - random(42, 62), 9, random(-3, 3)), dark(land.grass, 0.25)) end
    beam(height - 9)
end

return pictures
