-- The smithy, and its anvil in the metal of the smith's level.

local p = {}

local function wall()
    fade(box(-332, -350, 332, 350), 0x1d151f, 0x4a2e28)
    for row = 0, 11 do
        for column = -4, 4 do
            local x, y = column * 92 + row % 2 * 46, -170 + row * 44
            flat(box(x - 43, y + 2, x + 43, y + 41), (row * 7 + column * 3) % 5 == 0 and 0x8a6450 or 0x5e463e, 0.3)
        end
    end
    fade(box(-332, -350, 332, -170), 0x4d3524, 0x22160f)
    for x = -400, 400, 100 do line(poly{{x, -170}, {x * 1.5, -350}}, 0x1a100b, 2, 0.5) end
    for _, x in ipairs{-324, 324} do shape(box(x - 14, -176, x + 14, 360), 0x5a3820) end
end

local function hearth()
    shape(box(-42, 120, 42, 200), 0x56505a)
    shape("-92,-80! -92,50! -52,130! 52,130! 92,50! 92,-80!", 0x6a626c)
    shape("-62,-40! -62,20 0,66 62,20 62,-40!", 0x24100c, function()
        glow(0, -30, 100, 0xff7a1e, 0.9)
        for n, height in ipairs{46, 74, 92, 66, 50} do
            local x = (n - 3) * 22
            flat(spike(x, -44, x + 5, height - 44, 34, 6), 0xff7a1e)
            flat(spike(x, -44, x + 2, height * 0.6 - 44, 20, 3), 0xffd860)
        end
    end)
    shape(box(-100, -84, 100, -40), 0x7d747c)
    glow(0, -10, 220, 0xff8a30, 0.28)
end

function p.forge()
    wall()
    at(-205, -100, 1, 0, hearth)
    glow(40, -120, 260, 0xffb050, 0.16)
end

local metals = {iron = 0x707888, bronze = 0xb87840, silver = 0xc8d2e0, gold = 0xf6c040, crystal = 0x70d8f0}

function p.anvil(metal)
    shape("82,-6! 86,26! 154,26! 158,-6!", 0x7a4c28)
    shape("94,24! 108,36 106,48 80,54! 76,72! 150,72! 186,68! 160,54 134,48 132,36 146,24!", metals[metal], function() shine(104, 66, 20, 2) end)
end

function p.ingot() shape(box(92, 72, 138, 81), 0xffa030, function() shine(112, 78, 14, 2) end) end

return p
