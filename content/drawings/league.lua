-- The battle league: its tiers' badges, the versus panel, the party's floor and the arena.
local pictures = {}

local metals = {0xc07a3e, 0xc3ccd8, 0xf2bd3a, 0x6fd6c4, 0x7db4ff, 0xc070f0}
local jewels = {0x7a4a28, 0x4f78b8, 0xd8362f, 0x1f8a78, 0xe8f6ff, 0xffd24a}

-- A shield that gains feathers with each grade, and in the end a crown.
function pictures.tier(number)
    local grade = tonumber(number)
    local metal = metals[grade]
    both(function()
        for feather = math.min(grade - 1, 4), 1, -1 do
            shape(spike(26, 18 - 13 * feather, 85 - 5 * feather, 72 - 27 * feather, 24, -5), light(metal, 0.08 * feather))
        end
    end)
    if grade >= 5 then shape(poly"-26,46 -34,74 -14,62 0,80 14,62 34,74 26,46", grade == 6 and 0xf2bd3a or metal) end
    shape(sym"0,58! 24,49 46,48! 45,-6 28,-46 0,-70!", metal)
    shape(sym"0,44! 18,37 34,36! 33,-5 20,-36 0,-54!", dark(metal, 0.5))
    shape(star(0, 0, 27, 27, 5, 0.48), metal)
    gem(0, 0, 7, jewels[grade])
end

function pictures.side(which)
    local colour = which == "left" and 0x3a6cb8 or 0xb8402f
    local half = poly"-334,174 52,174 -64,-174 -334,-174"
    at(0, 0, 1, which == "left" and 0 or 180, function()
        fade(half, dark(colour, 0.15), dark(colour, 0.7))
        within(half, function()
            for x = -380, 40, 60 do flat(poly{{x, 174}, {x + 22, 174}, {x - 94, -174}, {x - 116, -174}}, 0xffffff, 0.035) end
        end)
        rim(half, 0xd9a441, 3)
    end)
end

function pictures.floor()
    local diamond = poly"0,108 222,0 0,-108 -222,0"
    fade(diamond, 0x2a1a14, 0x3c281c, 0.7, 0.7)
    rim(diamond, 0xd9a441, 3, 0.6)
end

function pictures.arena()
    canvas.translate(-width / 2, -height / 2)
    local random, stone, sand, wall = chance(3), 0xb98f6a, 0xe0b878, 690
    fade(box(0, 1000, width, height), 0x2c2a62, 0xf2a066)
    glow(360, 1090, 380, 0xffe0a0, 0.6)

    for row = 5, 0, -1 do   -- the stands, from the back
        local y = wall + 130 + 44 * row
        fade(box(0, y - 10, width, y + 44), dark(stone, 0.3 + 0.05 * row), dark(stone, 0.55))
        for x = row % 2 * 14, width, 28 do
            local shirt = dark(({0x4f78b8, 0xc8503c, 0xe0b040, 0x58a060, 0x9868c0})[math.floor(random(1, 5.99))], 0.25 + 0.06 * row)
            local lift = random(0, 7)
            flat(oval(x, y + 6 + lift, 11, 14), shirt)
            flat(oval(x, y + 24 + lift, 7), dark(0xf0c098, 0.15 + 0.07 * row))
        end
    end
    flat(box(0, wall + 120, width, wall + 394), 0x2a1440, 0.4)

    fade(box(0, wall, width, wall + 132), stone, dark(stone, 0.35))
    shape(box(-10, wall + 122, width + 10, wall + 140), light(stone, 0.15))
    for x = 120, width, 240 do
        at(x, wall, 1, 0, function()
            local gate = sym"0,100 32,86 44,52! 44,0!"
            flat(gate, 0x2a1a24)
            within(gate, function() for bar = -33, 33, 22 do line({{bar, 0}, {bar, 100}}, 0x5a4a50, 4) end end)
            rim(gate, dark(stone, 0.45), 7)
        end)
    end
    for x = 0, width, 240 do
        at(x, wall + 124, 1, 0, function()
            shape(poly"-26,0 26,0 26,-92 0,-72 -26,-92", x < 360 and 0x3a6cb8 or 0xb8402f)
            flat(star(0, -36, 14, 14, 5, 0.45), 0xf2bd3a)
        end)
    end

    fade(box(0, 0, width, wall), dark(sand, 0.12), dark(sand, 0.42))
    fade(box(0, wall - 50, width, wall), 0x2a1440, 0x2a1440, 0.35, 0)
    glow(360, 450, 380, 0xfff0c0, 0.3)
    rim(oval(360, 440, 335, 170), light(sand, 0.5), 6, 0.45)
    rim(oval(360, 440, 90, 44), light(sand, 0.5), 5, 0.35)
    for _ = 1, 70 do flat(oval(random(0, width), random(0, wall - 30), random(3, 9), 2), dark(sand, 0.5), 0.35) end
end

return pictures
