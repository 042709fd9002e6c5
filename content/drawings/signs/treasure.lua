-- Things to win, keep, open and read.
local signs = {}

local function crown(colour, jewel)
    shape(poly"-36,-34 -46,26 -22,4 0,40 22,4 46,26 36,-34", colour, function() flat(box(-50, -40, 50, -22), dark(colour, 0.25)) end)
    for _, tip in ipairs{{-45, 28}, {0, 42}, {45, 28}} do gem(tip[1], tip[2], 7, jewel) end
    gem(0, -12, 8, jewel); gem(-22, -14, 5, blue); gem(22, -14, 5, blue)
end

local function ticket(colour, sign)
    at(0, 0, 1, 14, function()
        shape("-46,26! 46,26! 46,9! 37,0 46,-9! 46,-26! -46,-26! -46,-9! -37,0 -46,9!", colour, function()
            rim(box(-34, -18, 34, 18), dark(colour, 0.35), 2.5)
        end)
        if sign then sign() else flat(star(0, 0, 15, 15, 5, 0.48), dark(colour, 0.5)) end
    end)
end

local function sack(filled)
    if filled then for i, x in ipairs{-14, 10, -2} do coin(x, 28 + i * 3, 11) end end
    shape(sym"0,20! 13,20 10,8! 34,-8 42,-34 30,-46 0,-47", 0xc08a4a, function() line("-30,-20 -22,-4", 0xffffff, 5, 0.35) end)
    if not filled then shape(sym"0,26! 10,38! 20,32! 12,14! 0,12!", 0xc08a4a) end
    rod("-12,12 0,9 12,12", 6, red)
    shape(star(0, -20, 14, 14, 5, 0.5), gold)
end

local function cup(colour)
    both(function() line("24,30 44,30 40,6 18,-2", ink, 12); line("24,30 44,30 40,6 18,-2", dark(colour, 0.15), 6.5) end)
    shape(box(-6, -32, 6, -6), dark(colour, 0.15))
    shape(sym"0,44! 29,44! 27,10 14,-9 0,-14", colour, function() flat(star(0, 20, 13, 13, 5, 0.48), light(colour, 0.75)) end)
    shape(poly"-22,-46 22,-46 17,-30 -17,-30", wood)
end

local function medal(metal, ribbon, number)
    both(function() shape(poly"4,8 20,8 34,48 14,48", ribbon) end)
    shape(star(0, -14, 33, 33, 12, 0.88), metal)
    rim(oval(0, -14, 22), dark(metal, 0.35), 3)
    if not number then return flat(star(0, -14, 17, 17, 5, 0.48), light(metal, 0.8)) end
    for i = 1, number do
        local x = (i - (number + 1) / 2) * 9
        line({{x, -5}, {x, -23}}, dark(metal, 0.75), 5)
    end
end

local function padlock(isOpen)
    local shackle = isOpen and "-18,4 -18,30 0,48 18,30 18,22" or "-18,-2 -18,22 0,38 18,22 18,-2"
    line(shackle, ink, 16); line(shackle, steel, 9); line(shackle, light(steel, 0.6), 3.5)
    shape("-31,6! 31,6! 33,-38! 0,-43 -33,-38!", gold, function() flat(box(-40, -44, 40, -32), dark(gold, 0.2)) end)
    flat(oval(0, -12, 7), ink)
    flat(poly"-4,-12 4,-12 6,-30 -6,-30", ink)
end

local function key(colour, turn)
    at(0, 0, 1, turn, function()
        rod("0,6 0,-48", 12, colour)
        shape(box(4, -50, 25, -38), colour); shape(box(4, -30, 20, -18), colour)
        shape(oval(0, 24, 27, 25), colour)
        flat(oval(0, 26, 11, 10), ink)
    end)
end

local function hourglass()
    shape("-24,34! 24,34! 20,14 4,0 20,-14 24,-34! -24,-34! -20,-14 -4,0 -20,14", 0xd6eef8, function()
        flat("-17,14! 17,14! 2,0! 1,-20 14,-34! -14,-34! -1,-20 -2,0!", 0xf0b85a)
        line("-16,24 -15,14", 0xffffff, 4, 0.8)
    end)
    both(function() rod("29,34 29,-34", 4, gold) end)
    for y = -40, 40, 80 do shape(box(-36, y - 6, 36, y + 6), wood) end
end

local function dial(radius)
    shape(oval(0, -4, radius), gold)
    shape(oval(0, -4, radius * 0.78), paper)
    for turn = 0, 330, 30 do
        at(0, -4, 1, turn, line, {{0, radius * 0.68}, {0, radius * (turn % 90 == 0 and 0.54 or 0.62)}}, wood, 3)
    end
    line({{0, radius * 0.42}, {0, -4}, {radius * 0.36, -14}}, ink, 5)
end

local function banner(colour, sign)
    rod("-30,-48 -30,46", 7, wood)
    gem(-30, 46, 7, gold)
    shape("-26,38! 4,42 26,34 46,38! 34,18! 46,-4! 24,-8 4,0 -26,-6!", colour, sign)
end

local function book(colour)
    shape("0,24! 24,34 46,28! 46,-32! 24,-28 0,-38! -24,-28 -46,-32! -46,28! -24,34", colour)
    shape("0,28! 22,36 40,30! 40,-24! 22,-20 0,-30! -22,-20 -40,-24! -40,30! -22,36", paper, function()
        line("0,30 0,-30", dark(paper, 0.5), 3)
        both(function() for y = 20, -10, -10 do line({{9, y - 2}, {32, y + 2}}, wood, 2.8, 0.6) end end)
    end)
end

signs["🎁"] = function() present(red, gold) end
signs["💰"] = function() sack(true) end
signs["👑"] = function() crown(gold, red) end
signs["🏆"] = function() cup(gold) end
signs["🎫"] = function() ticket(gold) end
signs["🎟️"] = function() at(-2, 8, 0.9, 14, ticket, purple); at(4, -8, 0.9, -4, ticket, 0x6fc0e8) end
signs["🪙"] = function() coin(0, 0, 42) end
signs["🎖️"] = function() medal(gold, purple) end
signs["🏅"] = function() medal(gold, red) end
signs["🥇"] = function() medal(gold, red, 1) end
signs["🥈"] = function() medal(0xc9d2de, blue, 2) end
signs["🥉"] = function() medal(0xd08a50, green, 3) end
signs["🔒"] = function() padlock() end
signs["🔓"] = function() padlock(true) end
signs["🔑"] = function() key(gold, -38) end
signs["🗝️"] = function() key(0x9a7bd0, 38) end
signs["⏳"] = hourglass
signs["🕐"] = function() dial(42) end
signs["🚩"] = function() banner(red, function() flat(star(8, 17, 12, 12, 5, 0.48), gold) end) end
signs["🏳️"] = function() banner(0xf2ece0) end
signs["📜"] = function() scroll(red) end
signs["📋"] = function() scroll() end
signs["📖"] = function() book(purple) end
signs["🃏"] = cards

signs["⏱️"] = function()
    shape(box(-7, 34, 7, 48), steel); at(30, 28, 1, -42, shape, box(-5, -4, 5, 9), steel)
    dial(38)
end

signs["⏰"] = function()
    both(function() shape(oval(24, 32, 15, 13), red); rod("22,-32 30,-44", 8, wood) end)
    dial(38)
end

local function brilliant(body)
    shape(poly"-26,34 26,34 46,10 0,-44 -46,10", body, function()
        flat(poly"-16,34 16,34 20,10 -20,10", 0xffffff, 0.75)
        flat(poly"-46,10 -20,10 0,-44", 0xffffff, 0.35)
        flat(poly"46,10 20,10 0,-44", dark(body, 0.3))
        flat(poly"-20,10 20,10 0,-44", light(body, 0.2))
    end)
end
signs["💎"] = function() brilliant(0x6fc8f0) end
signs["♦️"] = function() brilliant(0xe0283c) end   -- a ruby

signs["💍"] = function()
    hoop(oval(0, -14, 28), gold, 10)
    shape(poly"-16,46 16,46 26,32 0,8 -26,32", 0x6fc8f0, function() flat(poly"-10,46 10,46 12,32 -12,32", 0xffffff, 0.7) end)
end

signs["🧰"] = function()
    shape(box(-42, -40, 42, 4), wood, function() for x = -24, 24, 48 do flat(box(x - 5, -44, x + 5, 8), gold) end end)
    shape(sym"0,42 30,38 43,20 43,2! 0,2!", 0xb5793c, function() for x = -24, 24, 48 do flat(box(x - 5, 0, x + 5, 50), gold) end end)
    rod("-42,3 42,3", 5, gold)
    shape(sym"0,14! 10,14! 9,-10 0,-16", gold, function() flat(oval(0, 0, 3.5, 5), ink) end)
end

signs["📦"] = function()
    shape(box(-40, -42, 40, 22), 0xc08a4a, function() for y = -26, 6, 16 do line({{-40, y}, {40, y}}, dark(wood, 0.2), 2.5) end end)
    shape(poly"-40,22 -24,42 44,42 40,22", 0xd9a566)
    both(function() shape(box(30, -44, 42, 22), wood) end)
    line("-26,-34 26,14", ink, 14); line("-26,-34 26,14", wood, 9)
end

signs["🗺️"] = function()
    shape("-46,30! -16,38! 16,30! 46,38! 46,-30! 16,-38! -16,-30! -46,-38!", paper, function()
        flat("-46,-4 -30,6 -14,-8 -6,-40! -46,-40!", 0x8cc8c0)
        flat("18,38! 20,20 34,12 48,16! 48,40!", 0xa9c86a)
        for _, x in ipairs{-16, 16} do line({{x, 40}, {x, -40}}, wood, 2, 0.5) end
        for _, step in ipairs{{-30, 18}, {-18, 14}, {-7, 6}, {2, -4}, {12, -10}} do flat(oval(step[1], step[2], 3.6), red) end
        line("20,-6 34,-22", red, 7); line("34,-6 20,-22", red, 7)
    end)
end

signs["✉️"] = function()
    shape(box(-44, -30, 44, 30), paper, function()
        line("-44,-30 -8,2", dark(paper, 0.3), 3); line("44,-30 8,2", dark(paper, 0.3), 3)
    end)
    shape("-44,30! 44,30! 6,-6 -6,-6", light(paper, 0.3))
    gem(0, -4, 10, red)
end

signs["📊"] = function()   -- the damage of each fighter
    for i, bar in ipairs{{-28, 20, blue}, {0, 44, red}, {28, 0, green}} do shape(box(bar[1] - 12, -36, bar[1] + 12, bar[2]), bar[3]) end
    rod("-44,-40 44,-40", 8, wood)
end

signs["📌"] = function()
    shape(spike(-8, -8, -34, -42, 10), steel)
    shape(oval(8, 10, 30), red, function() shine(18, 22, 9, 6, -40) end)
end

signs["🏺"] = function()
    both(function() line("14,30 36,26 30,4", ink, 10); line("14,30 36,26 30,4", 0xc8703a, 5) end)
    shape(sym"0,40! 15,40! 11,26 30,8 28,-18 14,-40! 0,-42!", 0xc8703a, function()
        flat(box(-40, -6, 40, 6), paper)
        for x = -30, 30, 12 do flat(poly{{x - 5, -5}, {x + 5, -5}, {x, 5}}, 0x7a3a1c) end
        flat(box(-40, -24, 40, -19), 0x7a3a1c)
    end)
    shape(box(-20, 36, 20, 45), 0xdc8a50)
end

signs["🔮"] = function()
    shape(sym"0,-20! 24,-22! 32,-46! 0,-46!", gold)
    shape(oval(0, 8, 36), purple, function()
        glow(4, 0, 34, 0xf0b0ff)
        flat(star(6, 2, 14, 18, 4, 0.3), 0xffffff)
        shine(-14, 24, 9, 6, 35)
    end)
end

signs["⚖️"] = function()
    rod("0,-36 0,34", 7, gold)
    shape(poly"-20,-46 20,-46 12,-34 -12,-34", gold)
    both(function()
        line("34,24 22,-8", wood, 3); line("34,24 46,-8", wood, 3)
        shape("18,-8! 50,-8! 44,-20 24,-20", gold)
    end)
    rod("-36,26 0,30 36,26", 7, gold)
    gem(0, 38, 8, red)
end

signs["🏮"] = function()
    hoop(oval(0, 38, 10, 9), steel, 4)
    shape(sym"0,18! 20,14! 26,-30! 0,-30!", 0xffd86a, function() at(0, -30, 0.42, 0, flame, orange, 0xffe27a) end)
    both(function() rod("23,14 27,-30", 4, wood) end)
    shape(sym"0,34! 10,32! 28,14! 0,12!", wood); shape(box(-31, -42, 31, -29), wood)
end

signs["🪶"] = function()
    at(0, 0, 1, -30, function()
        shape("0,52! 18,34 16,-4 4,-26! -4,-26! -18,-2 -14,32", 0x5fb6d8, function()
            for y = -14, 34, 12 do line({{0, y}, {16, y + 14}}, 0xffffff, 2.5, 0.5); line({{0, y}, {-16, y + 14}}, 0xffffff, 2.5, 0.5) end
        end)
        rod("0,34 0,-50", 3.5, bone)
    end)
end

-- A puppet stage, for the stories between fights.
signs["🎭"] = function()
    shape(box(-40, -44, 40, 24), 0x3a2450, function()
        glow(0, -20, 40, 0xffe08a)
        flat(star(0, -12, 15, 15, 5, 0.48), gold)
        both(function() fade("16,26! 44,26! 44,-46! 26,-46! 32,-12", red, dark(red, 0.4)) end)
    end)
    shape(box(-46, -48, 46, -34), wood)
    shape("-46,18! -34,8 -23,18! -11,8 0,18! 11,8 23,18! 34,8 46,18! 46,30! 0,46 -46,30!", red, function() line("-46,26 0,38 46,26", gold, 4) end)
end

signs["🛍️"] = function()
    hoop(oval(-12, 24, 12, 16), wood, 4)
    shape(poly"-42,-44 14,-44 18,24 -40,24", red, function() flat(star(-12, -10, 14, 14, 5, 0.48), gold) end)
    hoop(oval(22, 4, 10, 14), wood, 4)
    shape(poly"0,-46 46,-46 44,4 4,4", teal, function() flat(oval(23, -20, 9), paper) end)
end

signs["🎲"] = function()
    shape(poly"-36,20 0,38 36,20 0,2", 0xfffaf0)
    shape(poly"-36,20 0,2 0,-44 -36,-24", paper)
    shape(poly"36,20 0,2 0,-44 36,-24", dark(paper, 0.2))
    flat(oval(0, 20, 7, 4.5), red)
    for _, dot in ipairs{{-25, 2}, {-11, -28}} do flat(oval(dot[1], dot[2], 4, 5.5), ink) end
    for _, dot in ipairs{{25, 2}, {18, -12}, {11, -28}} do flat(oval(dot[1], dot[2], 4, 5.5), ink) end
end

signs["🎡"] = function()
    shape(oval(0, 0, 42), gold)
    for i = 0, 7 do
        local a, b = math.rad(i * 45), math.rad(i * 45 + 45)
        flat(poly{{0, 0}, {35 * math.cos(a), 35 * math.sin(a)}, {35 * math.cos(b), 35 * math.sin(b)}}, i % 2 == 0 and paper or red)
    end
    gem(0, 0, 10, gold)
    shape(poly"-9,50 9,50 0,26", blue)
end

signs["🧭"] = function()
    shape(oval(0, 0, 43), gold)
    shape(oval(0, 0, 33), paper)
    at(0, 0, 1, -35, function()
        flat(poly"-8,0 8,0 0,30", red); flat(poly"-8,0 8,0 0,-30", 0x4a5a78)
        flat(oval(0, 0, 4), gold)
    end)
end

signs["🛞"] = function()
    for turn = 0, 150, 30 do at(0, 0, 1, turn, rod, "0,-36 0,36", 5, light(wood, 0.15)) end
    hoop(oval(0, 0, 36), wood, 12)
    gem(0, 0, 11, gold)
end

signs["🔗"] = function()
    at(0, 0, 1, 40, function()
        hoop("-42,0 -34,15 -6,15 2,0 -6,-15 -34,-15", steel, 8)
        hoop("42,0 34,15 6,15 -2,0 6,-15 34,-15", gold, 8)
        line("-30,15 -8,15", ink, 8 + 2 * edge); line("-30,15 -8,15", steel, 8)
    end)
end

signs["🔍"] = function()
    rod("14,-14 38,-38", 12, wood)
    hoop(oval(-8, 10, 28), gold, 8)
    flat(oval(-8, 10, 24), 0xbfe8f8, 0.75); shine(-16, 20, 9, 5, 40)
end

signs["🗑️"] = function()   -- a barrel for rubbish
    shape(sym"0,24! 30,24! 34,-10 27,-44! 0,-44!", wood, function()
        for x = -18, 18, 12 do line({{x, 26}, {x * 1.1, -10}, {x, -46}}, dark(wood, 0.4), 2.5) end
        for _, y in ipairs{8, -28} do line({{-40, y}, {40, y}}, steel, 7) end
    end)
    shape(oval(0, 26, 33, 9), dark(wood, 0.5))
    at(6, 40, 1, 14, shape, oval(0, 0, 33, 8), light(wood, 0.15))
end

signs["⚗️"] = function()   -- pieces melted down
    shape(sym"0,14! 38,14! 40,-20 20,-40 0,-42", 0x4a4e60, function() shine(-24, -8, 5, 12, 10) end)
    shape(oval(0, 14, 41, 11), 0x5e6478)
    flat(oval(0, 13, 33, 7), orange); flat(oval(4, 14, 20, 4), 0xffe27a)
    both(function() rod("24,-38 30,-48", 8, 0x4a4e60) end)
    gem(-14, 32, 6, 0xffc24a); gem(6, 42, 5, 0xffc24a); gem(18, 28, 4.5, 0xffc24a)
end

signs["🔋"] = function()
    shape(box(-8, 34, 8, 46), steel)
    shape(sym"0,36! 24,36! 24,-44! 0,-44!", 0x4a4e60, function() flat(box(-16, -36, 16, 10), green) end)
end

signs["⚙️"] = function()
    local teeth = {}
    for i = 0, 7 do
        for _, tooth in ipairs{{-15, 32}, {-10, 45}, {10, 45}, {15, 32}} do
            local angle = math.rad(i * 45 + tooth[1])
            teeth[#teeth + 1] = {tooth[2] * math.cos(angle), tooth[2] * math.sin(angle)}
        end
    end
    shape(poly(teeth), steel)
    shape(oval(0, 0, 19), gold)
    flat(oval(0, 0, 9), ink)
end

signs["🎛️"] = function()
    for i, x in ipairs{-28, 0, 28} do
        rod({{x, -38}, {x, 38}}, 7, wood)
        gem(x, ({-14, 18, -2})[i], 13, ({red, gold, green})[i])
    end
end

signs["🏰"] = function()
    for _, x in ipairs{-30, 30} do
        shape(box(x - 14, -44, x + 14, 14), stone)
        shape(poly{{x - 19, 14}, {x + 19, 14}, {x, 40}}, x < 0 and red or blue)
    end
    shape(poly"-20,-44 -20,26 -10,26 -10,18 -4,18 -4,26 4,26 4,18 10,18 10,26 20,26 20,-44", light(stone, 0.2))
    shape(sym"0,-12 9,-20 10,-44! 0,-44!", 0x4a2f1b)
    rod("0,26 0,46", 3, wood); shape(poly"0,48 18,42 0,34", gold)
end

signs["🏛️"] = function()   -- the altar of the artifacts
    crystal(0, -2, 0.84, 0, 0x6fc8f0)
    shape(sym"0,0! 34,0! 30,-12! 0,-12!", light(stone, 0.25))
    shape(box(-22, -34, 22, -10), stone, function() flat(star(0, -22, 9, 9, 4, 0.35), gold) end)
    shape(box(-40, -46, 40, -33), light(stone, 0.15))
end

signs["🚪"] = function()
    shape(sym"0,46 26,38 32,16 32,-46! 0,-46!", stone)
    shape(sym"0,36 18,30 23,12 23,-46! 0,-46!", wood, function()
        for x = -8, 8, 16 do line({{x, 40}, {x, -46}}, dark(wood, 0.4), 2.5) end
        for _, y in ipairs{14, -26} do flat(box(-30, y - 4, 30, y + 4), steel) end
    end)
    gem(13, -6, 5, gold)
end

signs["🧱"] = function()
    for row = 0, 3 do
        for x = -45 + row % 2 * 15, 44, 30 do
            shape(box(math.max(-45, x), 20 - row * 20, math.min(45, x + 30), 40 - row * 20), row % 2 == 0 and 0xc8704a or 0xb8603e)
        end
        if row % 2 == 1 then shape(box(-45, 20 - row * 20, -30, 40 - row * 20), 0xb8603e) end
    end
end

signs["🧿"] = function()
    hoop(oval(0, 36, 8), gold, 4)
    shape(oval(0, -6, 36), blue)
    flat(oval(0, -6, 24), 0xffffff); flat(oval(0, -6, 16), 0x7fd0f0); flat(oval(0, -6, 8), ink)
end

return signs
