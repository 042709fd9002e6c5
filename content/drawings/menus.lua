-- Icons of the main screen's buttons, the wall around the screens, and the announcements' pictures.
local pictures = {}

-- Icons fill a square of 100 around the origin.
local icons = {helmet = helmet, cards = cards}

function icons.shields()
    at(-25, 10, 0.62, 12, shield, green)
    at(25, 10, 0.62, -12, shield, red)
    at(0, -8, 0.82, 0, shield, blue, function() flat(star(0, 2, 24, 24, 5, 0.45), paper) end)
end

function icons.gate()
    shape(poly"-44,-42 -44,42 -26,42 -26,30 -9,30 -9,42 9,42 9,30 26,30 26,42 44,42 44,-42", 0x9a93ab, function()
        for y = -24, 14, 19 do line({{-44, y}, {44, y}}, 0x5d5670, 2) end
    end)
    shape(sym"0,18 18,10 25,-10 25,-42!", 0x2a1440, function()
        glow(0, -40, 50, 0xff8a3c)
        for x = -13, 13, 13 do line({{x, 20}, {x, -22}}, steel, 3.5) end
        line("-26,-8 26,-8", steel, 3.5)
    end)
end

function icons.swords() both(function() at(-2, -2, 1.04, 42, sword) end) end

function icons.stall()
    both(function() rod("34,14 34,-20", 6, wood) end)
    coin(-12, -10, 11)
    gem(13, -10, 10, red)
    shape(box(-41, -43, 41, -17), 0xb5793c, function() line("-41,-30 41,-30", dark(wood), 2) end)
    shape("-34,43! 34,43! 46,16! 37,7 28,14! 18,7 9,14! 0,7 -9,14! -18,7 -28,14! -37,7 -46,16!", paper, function()
        for x = -37, 37, 37 do flat(poly{{x * 0.75 - 7, 44}, {x * 0.75 + 7, 44}, {x + 10, 4}, {x - 10, 4}}, red) end
    end)
end

function icons.calendar()
    shape(box(-38, -42, 38, 34), paper, function()
        flat(box(-40, 12, 40, 36), red)
        line(poly"-18,-14 -5,-28 20,0", dark(green, 0.15), 9)
    end)
    both(function() rod("19,26 19,42", 6, steel) end)
end

function icons.tent()
    shape(poly"0,30 0,48 22,41 2,34", gold)
    shape(poly"-36,0 36,0 41,-43 -41,-43", paper, function()
        both(function() flat(poly"16,0 28,0 32,-44 19,-44", purple) end)
        flat(poly"0,-6 13,-44 -13,-44", ink)
    end)
    shape("0,32! 20,13 45,0! 0,-7 -45,0! -20,13", purple, function() flat(poly"0,34 12,-10 -12,-10", paper) end)
end

function icons.contract()
    at(-4, 0, 1, 0, scroll)
    shape(poly"14,-20 8,-48 22,-41 34,-48 30,-20", red)
    shape(puff(22, -17, 17, 17), red, function() rim(oval(22, -17, 8), light(red, 0.5), 2.5) end)
end

function icons.savings()
    for _, pile in ipairs{{-24, 2}, {22, 5}} do
        for i = 0, pile[2] do
            local x, y = pile[1], -32 + i * 13
            shape({{x - 21, y + 5, true}, {x, y + 11}, {x + 21, y + 5, true}, {x + 21, y - 5, true}, {x, y - 11}, {x - 21, y - 5, true}}, gold)
        end
    end
    shape(poly"-24,46 -42,26 -31,26 -31,12 -17,12 -17,26 -6,26", green)
end

function icons.festival() present(blue, paper) end

function icons.book()
    shape(box(-32, -44, 35, -24), paper)
    shape(box(-35, -30, 35, 43), purple, function()
        flat(box(-36, -32, -23, 44), dark(purple))
        rim(box(-16, -22, 28, 35), gold, 2.5)
        flat(star(6, 6, 16, 21, 4, 0.38), light(gold))
    end)
end

function pictures.icon(name) at(0, 0, math.min(width, height) / 102, 0, icons[name]) end

-- Boards that repeat seamlessly to both sides. They rest on a beam, and fade upwards into the colour of the screen's margin.
function pictures.wall()
    local w, h, board, random = width / 2, height / 2, 90, chance(2)
    for x = -w, w - 1, board do
        flat(box(x, -h, x + board, h), mix(0x4a2f1b, 0x5a3a22, random(0, 1)))
        for _ = 1, 5 do
            local grain, y = x + random(10, board - 10), random(-h, h)
            line({{grain, y - 70}, {grain + random(-4, 4), y}, {grain, y + 70}}, ink, 1.5, 0.22)
        end
        flat(box(x, -h, x + 3, h), ink, 0.8)
        flat(box(x + 3, -h, x + 5, h), paper, 0.08)
    end
    fade(box(-w, -h, w, h), 0x26180f, 0x26180f, 1, 0)
    fade(box(-w, 28 - h, w, 44 - h), ink, ink, 0, 0.6)
    fade(box(-w, -h, w, 28 - h), 0x7a4e2b, 0x54341c)
    for _, y in ipairs{-h, 25 - h} do flat(box(-w, y, w, y + 3), 0xb08034) end
    for x = board / 2 - w, w, board do
        flat(oval(x, 13 - h, 5.5), ink, 0.7)
        fade(oval(x, 14 - h, 4.5), light(gold), dark(gold))
    end
end

-- The disc of an element. Its sign is for players who can't tell the colours apart.
local elements = {fire = {0xd8382e, blaze, 0xffe9b0, 0xffffff}, water = {0x3484dc, drop, 0xd2f0ff}, nature = {0x46a23a, leaf, 0xe6ffb8}}
function pictures.element(name)
    local colour, sign, tone, inner = table.unpack(elements[name])
    local r = width / 2 - 1
    flat(oval(0, 0, r), ink, 0.9); flat(oval(0, 0, r - 1.5), paper)
    fade(oval(0, 0, r - 4), light(colour, 0.2), dark(colour, 0.15))
    edge = 5
    at(0, 0, r / 72, 0, sign, tone, inner)
end

-- Covers a button that is still locked.
function pictures.veil()
    fade(rounded(-width / 2, -height / 2, width / 2, height / 2, 22), 0x140c08, 0x140c08, 0.25, 0.7)
end

-- A dark strip behind a line of text, with soft ends.
function pictures.strip()
    local w, h = width / 2, height / 2
    for x = -w, w - 1 do
        local alpha = math.min(1, (w - math.abs(x + 0.5)) / (w * 0.3))
        flat(box(x, -h, x + 1, h), 0x140c08, alpha)
        for _, y in ipairs{-h, h - 2} do flat(box(x, y, x + 1, y + 2), 0xb08034, alpha * alpha) end
    end
end

-- The announcement's title covers the top quarter.
local function announcement(tone, draw)
    local w, h = width / 2, height / 2
    fade(box(-w, -h, w, h), dark(tone, 0.5), tone)
    for turn = 0, 359, 24 do at(0, -24, 1, turn, flat, poly"0,0 400,-42 400,42", 0xffffff, 0.08) end
    glow(0, -24, 170, light(tone, 0.8), 0.8)
    local random = chance(tone % 97)
    for _ = 1, 22 do
        local size = random(3, 9)
        flat(star(random(-w, w), random(-h, h), size, size, 4, 0.35), paper, 0.8)
    end
    at(0, -24, 1, 0, draw)
    rim(box(-w, -h, w, h), 0xb08034, 6)
end

function pictures.welcome()
    announcement(blue, function()
        both(function() at(0, 0, 1.3, 52, sword) end)
        at(0, 0, 1.25, 0, shield, red, function() flat(star(0, 2, 24, 24, 5, 0.45), paper) end)
        both(function() at(170, -6, 0.85, 0, icons.helmet) end)
    end)
end

function pictures.gift()
    announcement(0xc8506e, function()
        at(-108, -18, 0.8, 8, present, blue, paper)
        at(108, -18, 0.8, -8, present, green, paper)
        at(0, 0, 1.25, 0, present, gold, red)
        both(function() coin(185, -34, 18); coin(218, -12, 13) end)
    end)
end

function pictures.league()
    announcement(purple, function()
        both(function()
            for feather = 4, 1, -1 do shape(spike(34, 20 - 13 * feather, 118 - 6 * feather, 84 - 32 * feather, 28, -5), light(gold, 0.1 * feather)) end
        end)
        both(function() at(0, 4, 1.2, 48, sword) end)
        at(0, -2, 1.1, 0, shield, purple, function() flat(star(0, 2, 24, 24, 5, 0.45), gold) end)
        both(function() gem(176, -8, 15, 0xe8384f); coin(212, -24, 16) end)
    end)
end

function pictures.community()
    announcement(0x2f9a86, function()
        at(-150, 0, -1, 6, speech, paper)
        at(150, 0, 1, 6, speech, light(gold))
        at(0, 4, 1.3, 0, icons.shields)
    end)
end

return pictures
