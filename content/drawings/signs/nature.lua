-- Elements and weather, lands, beasts and people.
local signs = {}
local white, skin = 0xfffaf0, 0xf6c9a0

local function heart(colour)
    shape(sym"0,24! 14,40 34,36 42,16 32,-10 0,-42!", colour, function() shine(-22, 18, 9, 6, 40) end)
end

local function burst(outer, inner, points)
    shape(star(0, 0, 47, 47, points or 9, 0.6), outer)
    flat(star(0, 0, 31, 31, points or 9, 0.6), inner)
end

local function sun(face)
    shape(star(0, 0, 48, 48, 12, 0.72), orange)
    shape(oval(0, 0, 29), 0xffd24a)
    if face then
        both(function() flat(oval(10, 4, 3.6, 5.5), ink); flat(oval(17, -6, 5, 3.5), orange, 0.7) end)
        line("-8,-7 0,-12 8,-7", ink, 3)
    end
end

local function moon() shape("16,46! -18,40 -40,10 -32,-26 0,-44 38,-26! 8,-22 -8,2 0,28", 0xffdf8a) end

local function cloud(colour) shape("-44,-6! -46,14 -28,20! -20,42 8,40! 16,32 32,34 36,16! 48,12 46,-6!", colour) end

local function bolt(x, y, size) at(x, y, size, 0, shape, poly"6,48 -26,-6 -4,-6 -14,-48 28,10 6,10 24,48", 0xffd23a) end

local function gust(y, reach, turn)
    local curl = {{-44, y}, {reach - 12, y}, {reach, y + turn * 9}, {reach - 10, y + turn * 18}, {reach - 20, y + turn * 11}}
    line(curl, ink, 13); line(curl, 0xcfeaf6, 7.5)
end

local function head(hair, draw)
    shape(puff(0, 8, 37, 34, 9), hair)
    shape(oval(0, -6, 29, 27), skin)
    both(function() flat(oval(10, -6, 4, 6), ink); flat(oval(18, -15, 5, 3.5), 0xf08a7a, 0.6) end)
    line("-5,-18 0,-20 5,-18", ink, 2.6)
    if draw then draw() end
end

local function bust(x, colour)
    at(x, 0, 1, 0, function()
        shape(sym"0,-6! 20,-10 31,-44! 0,-46!", colour)
        shape(oval(0, 16, 21, 22), light(colour, 0.45))
    end)
end

signs["🔥"] = function() blaze(0xe8451e, 0xffd23a) end
signs["💧"] = function() drop(blue) end
signs["🩸"] = function() drop(red) end
signs["🍃"] = function() leaf(green) end
signs["🍂"] = function() leaf(0xe08a2e) end
signs["❤️"] = function() heart(red) end
signs["💚"] = function() heart(green) end
signs["☀️"] = function() sun() end
signs["🌞"] = function() sun(true) end
signs["🌙"] = moon
signs["⚡"] = function() bolt(0, 0, 1) end
signs["💥"] = function() burst(red, 0xffd23a) end

signs["💖"] = function()
    heart(0xf0709a)
    for _, spot in ipairs{{-34, 34, 13}, {36, 32, 10}, {30, -26, 12}} do at(spot[1], spot[2], 1, 0, shape, star(0, 0, spot[3], spot[3], 4, 0.35), 0xffe27a) end
end
signs["❤️‍🔥"] = function() at(0, 10, 0.98, 0, blaze, orange, 0xffe27a); at(0, -14, 0.74, 0, heart, red) end

signs["🌿"] = function()
    rod("-20,-46 -4,-6 14,44", 5, 0x3f8a3a)
    for _, part in ipairs{{-14, -26, -46, -12}, {-6, -10, 26, -18}, {-4, 2, -36, 18}, {4, 14, 40, 12}, {8, 24, -16, 42}, {12, 36, 38, 40}} do
        shape(spike(part[1], part[2], part[3], part[4], 20), green)
    end
end

signs["❄️"] = function()
    for _, look in ipairs{{15, ink}, {8.5, 0x9fdcf8}, {3, 0xffffff}} do
        for turn = 0, 300, 60 do
            at(0, 0, 1, turn, function() line("0,0 0,44", look[2], look[1]); line(poly"-12,36 0,24 12,36", look[2], look[1]) end)
        end
    end
end

signs["✨"] = function()
    for _, spot in ipairs{{-6, -4, 40}, {32, 32, 16}, {-32, 34, 12}} do
        shape(star(spot[1], spot[2], spot[3], spot[3], 4, 0.34), 0xffd84a)
        flat(star(spot[1], spot[2], spot[3] * 0.5, spot[3] * 0.5, 4, 0.4), 0xfffbe0)
    end
end
signs["⭐"] = function() shape(star(0, 0, 47, 47, 5, 0.5), gold) end
signs["🌟"] = function()
    shape(star(0, -2, 48, 48, 5, 0.52), gold)
    flat(star(0, -2, 24, 24, 5, 0.52), 0xfff6c8)
    for _, spot in ipairs{{-36, 34, 12}, {38, 34, 14}} do shape(star(spot[1], spot[2], spot[3], spot[3], 4, 0.35), 0xffffff) end
end

signs["🌊"] = function()
    shape("-46,-40! -46,-6 -26,30 8,42 36,28 42,8! 26,18 10,10 12,-8 26,-18 46,-18! 46,-40!", blue, function()
        line("-34,-16 -18,18 8,30 30,22", 0xffffff, 7, 0.85)
        line("-46,-32 -16,-26 14,-32 46,-28", light(blue, 0.5), 5)
    end)
end

signs["🌧️"] = function()
    for i, x in ipairs{-26, 0, 26} do at(x, -30 + i % 2 * 8, 0.32, 0, drop, 0x5cb8f0) end
    at(0, 6, 1, 0, cloud, 0xd6e6f0)
end
signs["🌩️"] = function() bolt(2, -22, 0.62); at(0, 8, 1, 0, cloud, 0x8a8fb0) end

signs["☄️"] = function()
    shape("46,46! 4,24 -18,16! -40,-6 -38,-36 -8,-42 14,-24! 26,4", orange, function()
        flat("40,40! 0,16 -24,2 -22,-28 4,-24 18,4", 0xffd84a)
    end)
    shape(puff(-16, -18, 19, 19, 7), 0x6a4a4a, function() flat(oval(-20, -14, 5), 0x4a3038); flat(oval(-8, -24, 4), 0x4a3038) end)
end

signs["🌀"] = function()   -- the three elements, each chasing the next
    for i, colour in ipairs{0xe8451e, blue, green} do
        at(0, 0, 1, i * 120, shape, "4,8! 16,36 42,30! 46,2 30,-18! 30,6 18,12", colour)
    end
    gem(0, 0, 10, white)
end

signs["💨"] = function() gust(16, 26, 1); gust(-2, 44, 1); gust(-20, 18, -1) end

signs["🪨"] = function()
    shape(poly"-42,-34 -38,4 -18,32 14,36 38,12 44,-34", stone, function()
        flat(poly"-18,32 14,36 4,12 -20,8", 0xffffff, 0.3)
        flat(poly"4,12 38,12 44,-34 16,-34", dark(stone, 0.35), 0.6)
    end)
end

signs["🌼"] = function()
    for turn = 0, 315, 45 do at(0, 0, 1, turn, shape, oval(0, 29, 13, 18), 0xfff4e0) end
    shape(oval(0, 0, 17), gold)
end

signs["🐚"] = function()
    shape(sym"0,42 22,38 42,18 36,-10! 14,-38! 0,-40", 0xffb8a0, function()
        for _, x in ipairs{-30, -15, 0, 15, 30} do line({{x * 0.3, -38}, {x, 12}, {x * 1.1, 38}}, dark(0xffb8a0, 0.25), 3.5) end
    end)
    shape(box(-14, -46, 14, -34), 0xf59a84)
end

signs["🏜️"] = function()
    shape(poly"-46,-30 -2,38 42,-30", 0xf0c070, function() flat(poly"-2,40 12,-34 50,-34", dark(0xf0c070, 0.3)) end)
    shape("-48,-26! -20,-18 10,-28 48,-20! 48,-44! -48,-44!", 0xe0a050)
    gem(30, 32, 11, 0xffe27a)
end

signs["🪦"] = function()
    shape(sym"0,44 22,38 30,18 30,-36! 0,-36!", stone, function()
        line("0,28 0,-10", dark(stone, 0.5), 7); line("-14,14 14,14", dark(stone, 0.5), 7)
    end)
    shape("-46,-46! -42,-32 -28,-36! -18,-24 -6,-36! 10,-28 20,-36! 34,-26 44,-46!", 0x5f8a4a)
end

signs["🌋"] = function()
    shape("-10,24! -14,48 4,40! 16,50 12,24!", 0xffb03a)
    shape("-48,-44! -26,-8 -14,26! 0,20 14,26! 26,-8 48,-44!", 0x6a4a58, function()
        flat("-14,28! 14,28! 12,4! 5,-14 2,6! -3,-26 -8,6!", orange)
        flat("-8,28! 8,28! 4,10 -4,8", 0xffe27a)
    end)
end

signs["🪵"] = function()
    at(0, 0, 1, 24, function()
        shape(box(-34, -20, 34, 20), wood, function() for y = -10, 10, 10 do line({{-30, y}, {34, y + 2}}, dark(wood, 0.35), 2.5) end end)
        shape(oval(-34, 0, 12, 21), 0xe3b878)
        rim(oval(-34, 0, 6.5, 12), wood, 2.5)
        shape(spike(14, 18, 26, 38, 12), wood)
    end)
end

signs["⚜️"] = function()
    both(function() shape("5,-14! 16,8 30,16 40,4 34,-10! 46,-2 44,26 24,30 8,14", gold) end)
    shape(sym"0,48! 13,22 8,-12! 0,-16!", gold)
    shape(sym"0,-20! 8,-20! 12,-40 0,-48!", gold)
    shape(box(-20, -21, 20, -11), red)
end

-- Beasts and monsters.

signs["🐢"] = function()
    shape(oval(36, -4, 13, 12), 0x8fc860, function() end); flat(oval(40, -1, 2.6, 3.6), ink)
    for _, x in ipairs{-24, 20} do shape(oval(x, -26, 11, 10), 0x8fc860) end
    shape("-42,-18! -36,20 0,38 28,22 34,-18!", 0x4f8a4a, function()
        for _, x in ipairs{-26, -2, 20} do shape(star(x, 2, 11, 11, 3, 1), 0x86b84a) end
    end)
    rod("-42,-18 34,-18", 7, bone)
end

signs["🐸"] = function()
    both(function() shape(oval(21, 26, 15), green); flat(oval(21, 27, 9), 0xffffff); flat(oval(20, 27, 5, 6.5), ink) end)
    shape(oval(0, -8, 43, 31), green, function() flat(oval(0, -26, 30, 14), light(green, 0.5)) end)
    line("-26,-8 0,-18 26,-8", ink, 3.5)
end

signs["🐎"] = function()
    shape("-30,-46! -24,-6 -16,22 4,38! 10,50! 16,36! 34,10 42,-8! 34,-20 22,-14! 6,-8 14,-26 22,-46!", 0xa8683a, function()
        line("30,-10 24,-4", ink, 2.5)
    end)
    shape("4,44! -24,34 -36,4 -40,-40! -28,-30! -26,-6 -14,22", 0x4a2f1b)
    flat(oval(15, 16, 3.6, 5), ink)
end

signs["🐉"] = function()
    both(function() shape(spike(14, 26, 40, 48, 16, 6), bone); shape(spike(32, 6, 48, 22, 16), 0xc83a30) end)
    shape(sym"0,34 24,30 36,8 26,-16! 20,-40 0,-44", 0xd8402f, function() flat(oval(0, -34, 22, 18), light(red, 0.35)) end)
    both(function() flat(poly"8,6 26,16 22,0", 0xffe27a); flat(oval(18, 6, 2.4, 4.5), ink); flat(oval(8, -24, 3, 4), ink) end)
    shape(spike(0, 24, 0, 50, 14), 0xffb03a)
end

signs["👹"] = function()   -- a boss
    both(function() shape(spike(20, 22, 42, 50, 20, 8), bone) end)
    shape(sym"0,34 28,28 38,0 26,-34 0,-42", 0xc8453c)
    both(function()
        flat(poly"5,4 28,17 25,0 12,-3", 0xffe27a); flat(oval(17, 5, 3.4), ink)
        line("4,6 30,20", ink, 5)
    end)
    flat("-22,-14! 22,-14! 14,-32 -14,-32", ink)
    both(function() flat(poly"8,-14 17,-14 13,-25", white); flat(poly"4,-31 12,-29 8,-21", white) end)
end

signs["👾"] = function()   -- any monster
    shape(sym"0,40 24,30 40,-8 38,-34! 20,-42 0,-40", 0x6fc03a, function() shine(-18, 18, 10, 7, 40) end)
    both(function() flat(oval(14, -2, 6, 9), ink); flat(oval(15, 1, 2.5), 0xffffff) end)
    flat("-12,-18! 12,-18! 0,-30", 0x5a1a2c)
end

signs["💀"] = function()
    shape(box(-19, -46, 19, -16), bone, function() for x = -9, 9, 9 do line({{x, -46}, {x, -30}}, ink, 3) end end)
    shape(sym"0,44 28,36 38,10 30,-16! 16,-24 0,-24", bone)
    both(function() flat(oval(15, 4, 10, 11), ink) end)
    flat(poly"0,-4 6,-15 -6,-15", ink)
end

signs["🦷"] = function()   -- a beast's fang on a cord
    line("-40,44 -18,28 0,24 18,28 40,44", ink, 9); line("-40,44 -18,28 0,24 18,28 40,44", leather, 4.5)
    shape("-18,22! 18,22! 20,-4 -4,-48! -14,-20", bone, function() line("-8,14 -6,-14", 0xffffff, 5) end)
    shape(box(-20, 14, 20, 27), gold)
end

signs["🐗"] = function()
    both(function() shape(spike(22, 24, 36, 46, 20), 0x7a5238) end)
    shape(oval(0, -2, 42, 36), 0x8a5f42)
    both(function() flat(oval(18, 8, 4.5, 6.5), ink); shape(spike(18, -22, 30, -2, 9, -3), white) end)
    shape(oval(0, -16, 18, 13), 0xf0a090); both(function() flat(oval(7, -16, 3, 5), ink) end)
end

signs["🦇"] = function()
    both(function()
        shape("10,4! 22,28 48,30! 46,4! 36,-6 32,-18! 22,-12 12,-22!", 0x5a4a78)
        shape(spike(9, 18, 15, 38, 12), 0x6a588a)
    end)
    shape(oval(0, 0, 20, 23), 0x6a588a)
    both(function() flat(oval(8, 4, 4, 5), 0xffe27a); flat(poly"3,-9 8,-9 5,-16", white) end)
end

-- People, and things that belong to them.

signs["🧔"] = function()
    head(0x7a4a28, function() shape(sym"0,-14! 14,-16 30,-4! 28,-30 0,-48!", 0x7a4a28); line("-6,-25 6,-25", ink, 3) end)
end
signs["🧝"] = function()
    both(function() shape(spike(26, -2, 48, 14, 16), skin) end)
    head(0xe8b83a, function() shape("-30,8! -24,32 0,38 24,32 30,8! 10,22", 0xe8b83a) end)
end
signs["🧙"] = function()
    head(0x8a4a2a, function()
        shape("-46,8! 0,0 46,8! 24,20! 12,48 20,50! -6,50 -24,20!", purple, function() line("-24,19 0,13 24,19", gold, 7) end)
    end)
end

signs["👤"] = function() bust(0, blue) end
signs["👥"] = function() at(0, 6, 0.86, 0, bust, 22, green); at(0, -2, 1, 0, bust, -14, blue) end

signs["😇"] = function()
    both(function() shape("12,-8! 22,22 48,28! 46,8! 44,-8! 36,-22! 14,-26!", white) end)
    shape(sym"0,-2 18,-10 22,-46! 0,-46!", 0xcfe0f6)
    shape(oval(0, 10, 17), skin)
    hoop(oval(0, 40, 18, 6), gold, 4)
end

signs["💪"] = function()
    shape("-46,-30! -30,-40 4,-44 34,-34 44,-10 38,18 28,28! 2,24! 8,6 6,-4! -4,8 -22,10 -46,0!", skin, function()
        line("8,-6 18,-14 18,-24", dark(skin, 0.35), 3.5)
    end)
    shape("0,22! -8,38 2,50 24,50 34,38 30,22!", skin, function() for x = 6, 22, 8 do line({{x, 50}, {x - 2, 38}}, dark(skin, 0.35), 3) end end)
    shape(poly"0,18 32,20 31,30 0,28", red)
    shape(poly"-48,4 -36,6 -36,-38 -48,-32", red)
end

signs["👁️"] = function()
    shape("-48,0! -24,26 0,32 24,26 48,0! 24,-26 0,-32 -24,-26", white)
    shape(oval(0, 0, 20), 0x4aa8d8); flat(oval(0, 0, 10), ink); flat(oval(6, 8, 5), 0xffffff)
end

signs["👆"] = function()   -- a gloved hand that taps
    shape(box(-20, -48, 24, -28), gold)
    shape("-22,-30! -30,-10 -42,4! -34,14 -20,4! -18,40 -10,48 -2,40! 0,12! 12,14 14,8! 24,10 26,2! 36,2 36,-12! 26,-30!", white, function()
        for _, x in ipairs{-1, 12, 24} do line({{x, 8}, {x + 1, -8}}, dark(paper, 0.45), 3) end
    end)
end

return signs
