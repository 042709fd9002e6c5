-- The pieces of blows and spells. Each is centred on the origin or stands on it; a tone is an element or one of the others below.

local tones = {
    fire = {0xf0481e, 0xffd24a}, water = {0x2f8fe0, 0xb8f0ff}, nature = {0x3fa83a, 0xd8ff8a}, ice = {0x6fc8f5, 0xffffff},
    white = {0xb8d4f0, 0xffffff}, gold = {0xf6a81e, 0xfff6c0}, blood = {0xd8283a, 0xffb0a0}, heal = {0x38d878, 0xe8ffd8},
    shade = {0x9a4ae0, 0xf0c8ff}, dust = {0xb8a488, 0xf6efe0},
}
local function colours(tone) return table.unpack(tones[tone]) end

local e = {}

function e.glow(tone)
    local outer, inner = colours(tone)
    glow(0, 0, 64, outer, 0.9)
    glow(0, 0, 36, inner)
end

function e.flash(tone)
    local outer, inner = colours(tone)
    glow(0, 0, 60, outer, 0.6)
    flat(star(0, 0, 62, 62, 8, 0.36), outer)
    at(0, 0, 1, 22, flat, star(0, 0, 44, 44, 8, 0.42), inner)
    flat(oval(0, 0, 14), 0xffffff)
end

-- The arc of a blade, which bulges to the right.
function e.arc(tone)
    local outer, inner = colours(tone)
    local sweep = "-34,92! 34,66 66,0 38,-62 -24,-88! 20,-48 34,0 16,52"
    rim(sweep, outer, 12, 0.25)
    fade(sweep, outer, outer, 0.5, 1)
    flat("-10,82! 36,60 63,0 36,-58 -14,-82! 32,-46 50,0 30,52", inner)
end

function e.streak(tone)
    local outer, inner = colours(tone)
    flat("-90,0! 20,11 90,0! 20,-11", outer, 0.8)
    flat("-70,0! 20,5 84,0! 20,-5", inner)
end

function e.scratches(tone)
    for i = -1, 1 do at(i * 22, -i * 8, 0.75, 58, e.streak, tone) end
end

function e.ring(tone)
    local outer, inner = colours(tone)
    rim(oval(0, 0, 60), outer, 11, 0.55)
    rim(oval(0, 0, 60), inner, 4)
end

-- On the ground.
function e.circle(tone)
    local outer, inner = colours(tone)
    canvas.scale(1, 0.34)
    glow(0, 0, 104, outer, 0.7)
    rim(oval(0, 0, 84), outer, 12, 0.7)
    rim(oval(0, 0, 84), inner, 5)
    rim(star(0, 0, 78, 78, 6, 0.58), inner, 3.5)
end

function e.beam(tone)
    local outer, inner = colours(tone)
    for i, half in ipairs{62, 48, 30, 14} do
        fade({{-half, 250, true}, {half, 250, true}, {half, 0, true}, {0, -half / 3}, {-half, 0, true}}, outer, i > 2 and inner or outer, 0, 0.3)
    end
end

-- Flying bits.
function e.bit(tone)
    local outer, inner = colours(tone)
    if tone == "fire" then
        at(0, -14, 0.36, 0, flame, outer, inner)
    elseif tone == "water" then
        fade("0,20! 11,-4 0,-14 -11,-4", inner, outer)
    elseif tone == "nature" then
        fade("-16,-12! -8,8 18,14! 10,-8", inner, outer)
        line("-16,-12 10,8", dark(outer), 1.5)
    elseif tone == "heal" then
        for _, stroke in ipairs{{outer, 12}, {inner, 6}} do line("-11,0 11,0", table.unpack(stroke)); line("0,-11 0,11", table.unpack(stroke)) end
    elseif tone == "dust" then
        fade(puff(0, 0, 28, 24, 6), inner, outer)
    else
        glow(0, 0, 18, outer, 0.8)
        flat(star(0, 0, 17, 17, 4, 0.28), inner)
    end
end

-- Pillars that great spells raise from the ground, about 200 high.
function e.pillar(tone)
    local outer, inner = colours(tone)
    if tone == "fire" then
        at(0, -6, 2.1, 0, flame, outer, inner)
    elseif tone == "water" then
        fade("-70,0! -62,80 -30,160 24,190 70,160 66,118! 46,140 20,120 24,60 66,0! 0,-12", light(outer, 0.3), dark(outer, 0.1), 1, 0.8)
        line("-40,10 -34,90 -6,150", inner, 6, 0.7); line("-6,6 -8,60 0,104", inner, 4, 0.5)
        for _, foam in ipairs{{-24, 164, 18}, {4, 184, 22}, {38, 182, 22}, {64, 156, 18}, {66, 128, 11}} do flat(puff(foam[1], foam[2], foam[3], foam[3], 6), 0xffffff) end
    elseif tone == "nature" then
        for _, thorn in ipairs{{-12, 86, -48, 112}, {6, 120, 44, 150}, {0, 46, 44, 72}} do shape(spike(thorn[1], thorn[2], thorn[3], thorn[4], 20, 5), inner) end
        shape("-24,0! -10,50 -22,104 -2,160 -10,206! 18,160 6,104 20,50 22,0! 0,-6", outer)
    elseif tone == "ice" then
        edge = 0.7
        crystal(0, -4, 3.1, 0, outer)
    else
        shape(poly"-40,0 -28,84 -8,100 4,150 28,96 42,0 0,-8", 0x9a8064, function() flat(poly"4,150 28,96 42,0 8,0", 0xffffff, 0.2) end)
    end
end

function e.chevron(tone)
    local outer, inner = colours(tone)
    line(poly"-18,-9 0,9 18,-9", outer, 13)
    line(poly"-18,-9 0,9 18,-9", inner, 6)
end

-- A ranger's missiles, which fly to the right.
function e.missile(tone)
    local outer, inner = colours(tone)
    if tone == "nature" then
        at(-30, 0, 0.7, 0, e.streak, tone)
        rod("-36,0 26,0", 3, 0xe8d9a0)
        shape(spike(22, 0, 44, 0, 13), 0xdfe8f0)
    elseif tone == "ice" then
        glow(0, 0, 40, outer, 0.7)
        crystal(-30, 0, 1, -90, outer)
    else
        glow(0, 0, 44, outer, 0.7)
        at(22, 0, 0.72, 90, flame, outer, inner)
    end
end

function e.bubble(tone)
    local outer, inner = colours(tone)
    flat(oval(0, 0, 104, 122), outer, 0.14)
    for i = 1, 4 do rim(oval(0, 0, 104 - i * 3, 122 - i * 3), outer, i * 6, 0.1) end
    rim(oval(0, 0, 104, 122), inner, 3, 0.9)
    line("30,100 62,78 82,44", 0xffffff, 7, 0.6)
end

function e.wings()
    both(function()
        local wing = "24,90! 56,150 130,196! 122,160! 136,150! 114,126! 122,110! 94,98! 96,80! 58,76"
        rim(wing, 0xffd24a, 9, 0.35)
        fade(wing, 0xffffff, 0xffe9a0, 0.9, 0.45)
    end)
    rim(oval(0, 236, 36, 9), 0xffe27a, 6)
end

function e.tombstone()
    shape(sym"0,104 30,94 38,62 38,4! 0,2", 0x9aa0ac, function() line("0,82 0,36", 0x565a68, 7); line("-16,66 16,66", 0x565a68, 7) end)
    shape(puff(0, 6, 52, 12, 9), 0x6aa83c)
end

return e
