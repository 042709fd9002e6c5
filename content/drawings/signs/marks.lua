-- Signs that stand for a word.
local signs = {}

local function arrow(turn) return function() at(0, 0, 1, turn, shape, poly"-40,13 2,13 2,36 44,0 2,-36 2,-13 -40,-13", paper) end end
local function twoWays(turn)
    return function() at(0, 0, 1, turn, shape, poly"-48,0 -16,32 -16,12 16,12 16,32 48,0 16,-32 16,-12 -16,-12 -16,-32", paper) end
end
local function double(size)
    return function()
        at(0, 0, size, 0, function() for x = -2, -42, -40 do shape({{x, 34, true}, {x + 44, 0, true}, {x, -34, true}}, 0xffd84a) end end)
    end
end

local function question(colour)
    local hook = "-18,18 -12,38 8,42 22,28 14,8 0,-2 0,-14"
    for _, look in ipairs{{24, ink}, {15, colour}} do line(hook, look[2], look[1]); line("0,-37 0,-36.9", look[2], look[1] * 1.1) end
end

signs["➡️"], signs["⬆️"], signs["⬇️"] = arrow(0), arrow(90), arrow(-90)
signs["↔️"], signs["↕️"] = twoWays(0), twoWays(90)
signs["⏩"], signs["⏪"] = double(1), double(-1)
signs["❔"] = function() question(paper) end
signs["❓"] = function() question(gold) end

signs["🎯"] = function()
    for i, colour in ipairs{red, paper, red, paper} do shape(oval(-2, -2, 52 - 10 * i), colour) end
    rod("-2,-2 40,40", 5, wood)
    shape(poly"28,36 36,50 48,48 50,36 36,28", gold)
end

signs["⚠️"] = function()
    shape("0,46! 47,-38! 0,-42 -47,-38!", gold)
    line("0,20 0,-8", ink, 11); flat(oval(0, -26, 7), ink)
end

signs["💢"] = function()
    for turn = 0, 270, 90 do
        local bend = "10,40 12,12 40,10"
        at(0, 0, 1, turn, function() line(bend, ink, 18); line(bend, 0xe8382f, 11) end)
    end
end

signs["💤"] = function()
    for _, letter in ipairs{{-16, -16, 1}, {26, 28, 0.55}} do
        at(letter[1], letter[2], letter[3], 0, function()
            local sign = poly"-20,22 20,22 -20,-22 20,-22"
            line(sign, ink, 20); line(sign, 0x9fd0ff, 12)
        end)
    end
end

signs["💬"] = function()
    speech(0x7fc8f0, function() for x = -20, 20, 20 do flat(oval(x, 4, 6), 0x1c3a5a) end end)
end

signs["🌐"] = function()   -- languages
    at(12, 12, -0.82, 0, speech, 0x7fc8f0)
    at(-10, -8, 0.86, 0, speech, paper, function()
        line(poly"-16,-14 0,22 16,-14", ink, 6); line("-9,0 9,0", ink, 5)
    end)
end

signs["📺"] = function()   -- an ad
    shape(rounded(-48, -36, 48, 36, 12), paper)
    flat(rounded(-39, -27, 39, 27, 6), 0x2d4a7c)
    shape(poly"-13,-20 -13,20 21,0", 0xffd84a)
end

signs["🔁"] = function()
    for turn = 0, 180, 180 do
        at(0, 0, 1, turn, function()
            local bow = "-32,-8 -28,20 0,32 20,26"
            line(bow, ink, 20); line(bow, green, 12)
            shape(poly"12,46 44,18 8,6", green)
        end)
    end
end

return signs
