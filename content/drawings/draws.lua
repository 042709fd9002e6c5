-- The back of a card, and the hall in which heroes are summoned.
local pictures = {}
local gold = 0xf2c14e
local tones = {blue = 0x3f7be0, purple = 0x9a4fe0, gold = 0xe0922f, teal = 0x2fb5a5}

function pictures.back(tone)
    local colour, w, h = tones[tone], width / 2 - 3, height / 2 - 3
    shape(box(-w, -h, w, h), tone == "gold" and 0xc8741a or dark(colour, 0.6), function() glow(0, 0, h, tone == "gold" and 0xffe27a or colour, 0.8) end)
    rim(box(-w + 3, -h + 3, w - 3, h - 3), gold, 4)
    rim(box(-w + 12, -h + 12, w - 12, h - 12), gold, 1.5, 0.7)
    rim(poly{{0, h - 20}, {w - 20, 0}, {0, 20 - h}, {20 - w, 0}}, gold, 2, 0.8)
    shape(star(0, 0, 40, 56, 4, 0.35), gold)
    gem(0, 0, 12, light(colour))
    for _, y in ipairs{h - 26, 26 - h} do both(function() flat(star(w - 26, y, 8, 8, 4, 0.4), gold) end) end
end

local function ring(radius, colour, thickness) rim(star(0, 0, radius, radius, 24, 1, true), colour, thickness, 0.9) end

function pictures.circle(tone)
    local colour, r = light(tones[tone], 0.5), width / 2 - 6
    ring(r, colour, 5)
    ring(r * 0.84, colour, 2.5)
    ring(r * 0.42, colour, 2.5)
    for turn = 0, 45, 45 do
        at(0, 0, 1, turn, rim, poly{{0, r * 0.84}, {r * 0.84, 0}, {0, -r * 0.84}, {-r * 0.84, 0}}, colour, 2.5, 0.9)
    end
    for turn = 0, 345, 15 do at(0, 0, 1, turn, flat, star(0, r * 0.92, 5, turn % 30 == 0 and 11 or 6, 4, 0.4), colour) end
end

-- Half as large as the screen.
function pictures.hall(tone)
    local colour, w, h = tones[tone], width / 2, height / 2
    fade(box(-w, -h, w, h), 0x0c0818, dark(colour, 0.7))
    glow(0, 60, 230, colour, 0.55)
    for i = 1, 60 do flat(oval((i * 97) % 360 - 180, (i * i * 37) % 430 - 40, 0.6 + i % 3 * 0.4), 0xffffff, 0.3 + i % 5 * 0.12) end
    fade(box(-w, -h, w, -50), dark(colour, 0.72), 0x0c0818)
    both(function()
        local stone = mix(0x3a3350, colour, 0.15)
        shape(box(w - 34, -60, w - 4, h + 10), stone)
        shape(box(w - 42, -74, w + 6, -52), stone)
        line(string.format("%d,-50 %d,%d", w // 1 - 22, w // 1 - 22, h // 1), dark(stone), 2)
    end)
    glow(0, -30, 120, colour, 0.35)
end

-- The top of an offer's popup.
function pictures.banner(tone)
    local colour, w, h = tones[tone], width / 2, height / 2
    fade(box(-w, -h, w, h), dark(colour, 0.65), dark(colour, 0.3))
    within(box(-w, -h, w, h), function()
        for turn = 0, 340, 20 do at(w * 0.62, 0, 1, turn, flat, poly{{0, 0}, {700, -55}, {700, 55}}, light(colour), 0.12) end
        glow(w * 0.62, 0, h * 1.6, light(colour, 0.6), 0.7)
    end)
    rim(box(-w + 2, -h + 2, w - 2, h - 2), gold, 3)
end

return pictures
