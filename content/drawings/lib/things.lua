-- Things that several scripts draw, about 100 points large and centred on the origin.

function sword()
    shape(poly"-7,-18 -7,44 0,58 7,44 7,-18", steel, function() flat(box(0, -20, 9, 60), 0xffffff, 0.5) end)
    rod("0,-24 0,-42", 7, wood)
    rod("-16,-21 16,-21", 7, gold)
    gem(0, -47, 5, gold)
end

function shield(colour, sign)
    local outline = sym"0,44! 18,36 36,36! 35,-2 20,-30 0,-46!"
    shape(outline, gold)
    at(0, 0, 0.8, 0, shape, outline, colour, sign)
end

function helmet()
    shape("-4,22! -8,40 10,48 36,40 44,16! 26,28 10,22!", red)
    shape(sym"0,30 24,20 33,-6 33,-36! 12,-46! 0,-46!", steel, function()
        flat(poly"-25,-2 25,-2 23,-15 6,-18 6,-46 -6,-46 -6,-18 -23,-15", ink)
        flat(box(-40, 4, 40, 11), gold)
        flat(box(-4, 4, 4, 34), gold)
    end)
end

function coin(x, y, radius)
    shape(oval(x, y, radius), gold, function()
        rim(oval(x, y, radius * 0.78), dark(gold, 0.2), radius * 0.09)
        flat(star(x, y - radius * 0.03, radius * 0.56, radius * 0.56, 5, 0.5), dark(gold, 0.3))
        flat(star(x, y + radius * 0.03, radius * 0.5, radius * 0.5, 5, 0.5), light(gold, 0.45))
    end)
end

function present(colour, ribbon)
    shape(box(-34, -42, 34, 10), colour, function() flat(box(-7, -42, 7, 10), ribbon) end)
    both(function() shape("0,24! 13,45 32,43 28,27", ribbon) end)
    shape(box(-41, 6, 41, 25), light(colour, 0.15), function() flat(box(-8, 6, 8, 25), ribbon) end)
end

function scroll(seal)
    shape(box(-29, -36, 29, 36), paper, function()
        for y = 18, -18, -12 do line({{-18, y}, {y == -18 and 2 or 18, y}}, wood, 3, 0.7) end
    end)
    for y = -37, 37, 74 do rod({{-32, y}, {32, y}}, 12, 0xe3c48a) end
    if seal then gem(20, -20, 11, seal) end
end

function cards()
    for _, card in ipairs{{-19, -3, 18, purple}, {19, -3, -18, blue}, {0, 2, 0, gold}} do
        at(card[1], card[2], 1, card[3], shape, box(-21, -35, 21, 35), card[4], function()
            rim(box(-16, -30, 16, 30), paper, 1.6, 0.8)
            flat(star(0, 0, 14, 22, 4, 0.35), 0xffffff)
        end)
    end
end

function speech(colour, draw)
    shape("0,36 34,26 44,2 32,-20 0,-28! -30,-44! -24,-22! -44,2 -34,26", colour, draw)
end

function drop(colour)
    shape("0,48! 14,22 32,-4 26,-34 0,-46 -26,-34 -32,-4 -14,22", colour, function() shine(-14, -14, 6, 12, -14) end)
end

function blaze(outer, inner)
    shape("0,-48 28,-36 36,-8 25,20! 17,8! 12,32 -4,52! -8,30 -17,14! -25,26! -36,-10 -28,-36", outer, function()
        at(0, -50, 0.66, 0, flame, mix(outer, inner, 0.5), inner)
    end)
end

function leaf(colour)
    shape("34,42! 40,4 18,-28 -20,-30! -30,2 -8,32", colour, function() line("30,38 4,4 -20,-30", light(colour, 0.5), 4) end)
    rod("-20,-30 -36,-46", 5, dark(colour, 0.2))
end
