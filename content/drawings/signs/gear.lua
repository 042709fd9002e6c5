-- Weapons and tools, which point up and ahead; clothes, and things that make a noise.
local signs = {}

local function hammer()
    rod("0,-50 0,20", 9, wood)
    shape(box(-30, 14, 30, 42), steel, function() flat(box(-30, 32, 30, 44), 0xffffff, 0.3) end)
    both(function() shape(box(22, 10, 34, 46), dark(steel, 0.2)) end)
end

local function pick()
    rod("0,-50 0,36", 9, wood)
    shape("-46,10! -26,36 0,44 26,36 46,10! 22,24 0,29 -22,24", steel)
    shape(box(-9, 22, 9, 48), dark(steel, 0.2))
end

local function axe()
    rod("-6,-50 -6,46", 9, wood)
    shape("-8,40! 16,36! 40,48! 46,22 40,-6! 16,8! -8,6!", steel, function() line("37,44 42,22 37,-2", 0xffffff, 6, 0.7) end)
    shape(poly"-10,36 -26,30 -26,16 -10,10", dark(steel, 0.15))
end

local function cross() flat(box(-7, -60, 7, 60), paper, 0.9); flat(box(-60, -2, 60, 12), paper, 0.9) end

signs["🗡️"] = function() at(0, 0, 1, -45, sword) end
signs["⚔️"] = function() both(function() at(-2, -2, 1.04, 42, sword) end) end
signs["🔨"] = function() at(0, 0, 1, -38, hammer) end
signs["⛏️"] = function() at(0, 0, 1, -35, pick) end
signs["⚒️"] = function() at(0, 0, 1, 42, pick); at(0, 0, 1, -42, hammer) end
signs["🪓"] = function() at(0, 0, 1, -32, axe) end
signs["🛡️"] = function() shield(blue, cross) end

signs["🏹"] = function()
    at(0, 0, 1, 45, function()
        line(poly"-6,-48 -24,0 -6,48", 0xfff4dc, 3)
        rod("-6,-48 14,-32 24,0 14,32 -6,48", 8, wood)
        rod("-30,0 42,0", 4.5, 0xd9a066)
        shape(poly"38,-10 58,0 38,10", steel)
        shape(poly"-44,0 -50,10 -30,10 -20,0 -30,-10 -50,-10", red)
    end)
end

signs["🔱"] = function()
    at(0, 0, 1, -28, function()
        rod("0,-54 0,16", 9, wood)
        both(function() shape("0,8! 26,14 30,34! 34,58! 16,42! 18,28 0,22!", gold) end)
        shape(poly"-7,8 -7,42 0,62 7,42 7,8", gold)
    end)
end

signs["💣"] = function()
    line("18,26 30,40 40,34", 0xd9b27a, 5)
    at(14, 22, 1, -35, shape, box(-12, -6, 12, 12), 0x5e6570)
    shape(oval(-4, -8, 36), 0x3a3f52, function() shine(-16, 8, 10, 6, 40) end)
    glow(42, 34, 22, orange)
    flat(star(42, 34, 15, 15, 4, 0.35), 0xfff2a8)
end

signs["🪄"] = function()
    rod("-38,-38 12,12", 8, wood)
    shape(star(22, 22, 26, 26, 5, 0.48), gold)
end

signs["🪖"] = helmet

-- A breastplate, and a dress coat.
signs["🎽"] = function()
    shape(sym"0,-22! 26,-22! 32,-42! 0,-46!", leather)
    shape(sym"0,30 14,42! 30,36! 31,4 24,-24! 0,-26!", steel, function() line("0,30 0,-24", ink, 2, 0.4) end)
    shape(box(-27, -28, 27, -18), gold)
    both(function() shape("18,42! 40,40 48,14! 26,14!", steel) end)
end

signs["👗"] = function()
    both(function() shape("14,36! 34,28 46,-4! 32,-12! 20,8!", purple) end)
    shape(sym"0,28! 14,40! 22,26! 17,2 34,-46! 0,-48!", purple, function()
        flat(poly"0,30 10,-50 -10,-50", light(purple, 0.55))
        both(function() line("2,26 11,-46", gold, 3.5) end)
    end)
    shape(box(-19, -6, 19, 4), gold)
end

signs["👟"] = function()
    for i = 0, 2 do shape(spike(-12, 14 - 10 * i, -46 + 6 * i, 34 - 16 * i, 15, 4), 0xf6f3ee) end
    shape("-18,42! 16,42! 14,4 28,-8 44,-18 46,-34! -20,-34!", leather, function() flat(box(-30, 28, 30, 46), light(leather, 0.4)) end)
    shape(box(-22, -42, 48, -32), dark(leather, 0.4))
end

signs["🎒"] = function()
    shape(oval(0, 38, 32, 11), red, function() for x = -16, 16, 32 do flat(box(x - 4, 20, x + 4, 60), dark(leather, 0.4)) end end)
    both(function() shape(box(28, -34, 42, -4), dark(leather, 0.15)) end)
    shape(sym"0,32 24,30 33,16 35,-38! 20,-44 0,-45", leather)
    shape(sym"0,32 26,30 35,10! 34,0! 16,-8 0,-10", light(leather, 0.15))
    shape(box(-7, -20, 7, 2), gold, function() flat(box(-3, -15, 3, -3), dark(leather, 0.5)) end)
end

signs["🥁"] = function()
    shape(sym"0,14 40,14! 36,-34! 18,-44 0,-46", red, function()
        for x = -40, 40, 20 do line({{x, 14, true}, {x + 10, -48, true}, {x + 20, 14, true}}, paper, 3.5) end
        line("-40,-32 -18,-43 0,-45 18,-43 40,-32", gold, 8)
    end)
    shape(oval(0, 14, 40, 14), bone)
    rim(oval(0, 14, 40, 14), gold, 4)
    rod("-40,44 -6,18", 5, wood); rod("36,46 8,20", 5, wood)
    gem(-6, 18, 6, bone); gem(8, 20, 6, bone)
end

signs["🔔"] = function()
    gem(0, -36, 9, dark(gold, 0.3))
    shape(sym"0,42 10,36! 26,20 28,-14 40,-30! 0,-32!", gold, function() flat(box(-50, -22, 50, -17), dark(gold, 0.35)) end)
    hoop(oval(0, 42, 6), gold, 4)
end

signs["📯"] = function()   -- a war horn
    shape("-46,34! -40,42! -20,14 4,8! 24,44! 46,8! 32,-26 -6,-34 -36,-8 -48,20", bone, function()
        line("-16,22 -34,-12", gold, 6); line("4,14 -4,-40", gold, 8)
    end)
    at(25, 26, 1, 31, shape, oval(0, 0, 11, 24), dark(wood, 0.5))
end

signs["🎺"] = function()   -- a herald's, with its banner
    shape("-30,6! 14,26! 10,-26! 2,-20 -8,-28! -20,-20 -28,-30!", red, function() flat(star(-8, -5, 10, 10, 5, 0.45), gold) end)
    rod("-46,-2 20,28", 8, gold)
    shape("14,18! 32,22 40,4! 50,28 30,50! 30,42 10,32!", gold)
    at(40, 27, 1, -65, flat, oval(0, 0, 21, 4), dark(gold, 0.5))
end

return signs
