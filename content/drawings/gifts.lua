-- Banners of the gift popups, and the box of the time reward.
local pictures = {}

local function banner(top, bottom, draw)
    local w, h = width / 2 - 3, height / 2 - 3
    within(box(-w, -h, w, h), function()
        fade(box(-w, -h, w, h), top, bottom, 1, 1)
        draw(w, h)
    end)
    rim(box(-w, -h, w, h), ink, 6)
    rim(box(-w, -h, w, h), 0xe8b54a, 2.5)
end

local function hills(w, h, colour)
    flat(oval(-w * 0.55, -h, w * 0.8, h * 0.6), dark(colour, 0.25))
    flat(oval(w * 0.5, -h * 1.1, w * 0.9, h * 0.62), colour)
end

local function present(colour, band)
    shape(box(-36, 0, 36, 56), colour, function() flat(box(-7, 0, 7, 56), band) end)
    both(function() shape("0,70! 14,94 34,92 30,74", band) end)
    shape(box(-42, 52, 42, 72), light(colour, 0.15), function() flat(box(-8, 52, 8, 72), band) end)
end

local function pile()
    glow(0, 50, 150, 0xfff2b0, 0.7)
    at(-78, 0, 0.8, 0, present, 0x3f8fd8, 0xfff0c8)
    at(76, 0, 0.7, 0, present, 0x59b04a, 0xd8362f)
    at(0, -6, 1.15, 0, present, 0xd8362f, 0xf5c542)
end

local function stars(w, h, count, colours)
    local random = chance(5)
    for i = 1, count do
        local size = random(3, 8)
        flat(star(random(-w, w), random(-h * 0.3, h), size, size, 4, 0.4), colours[i % #colours + 1], 0.9)
    end
end

function pictures.morning()
    banner(0x5aa9e6, 0xffe3a8, function(w, h)
        stars(w, h, 24, {0xffffff, 0xfff2b0})
        hills(w, h, 0x6cb552)
        at(0, -h + 16, 1, 0, pile)
        for _, x in ipairs{-220, -170, 180, 232} do gem(x, -h + 30 + x % 17, 16, x % 20 == 0 and 0xd8362f or 0x4fc3e8) end
    end)
end

function pictures.festival()
    banner(0x2a1d5c, 0x8a4fa8, function(w, h)
        stars(w, h, 60, {0xffd66e, 0x8fe0ff, 0xff9ac2})
        hills(w, h, 0xcfe6f5)
        at(w - 140, -h + 16, 0.85, 0, pile)
    end)
end

function pictures.camp()
    banner(0x141c40, 0x3c4a86, function(w, h)
        stars(w, h, 40, {0xffffff, 0xfff2b0})
        glow(200, 60, 90, 0xfff6d0, 0.5)
        flat(oval(200, 60, 32), 0xfff6d0)
        hills(w, h, 0x2f5a48)
        shape(poly{{-250, -h + 36}, {-160, 40}, {-70, -h + 36}}, 0xc9763a, function()
            flat(poly{{-190, -h + 36}, {-160, -10}, {-130, -h + 36}}, 0x3a2014)
        end)
        glow(10, -40, 130, 0xffa53c, 0.6)
        rod("-26,-72 46,-58", 11, 0x96602f)
        rod("-26,-58 46,-72", 11, 0x96602f)
        shape("10,20! 38,-34 10,-62 -18,-34", 0xf0762a, function() flat("10,-14! 24,-44 10,-60 -4,-44", 0xffd94a) end)
        for _, log in ipairs{{160, -76}, {196, -76}, {232, -76}, {178, -45}, {214, -45}} do
            shape(oval(log[1], log[2], 17), 0xd9a866, function() rim(oval(log[1], log[2], 8), 0x96602f, 2) end)
        end
    end)
end

local function bands(bottom, top)
    both(function() flat(box(58, bottom, 78, top), 0xf0bd45) end)
end

function pictures.chest()
    shape(box(-100, -50, 100, 50), 0x9a5a2c, function()
        line("-100,0 100,0", 0x5e3418, 3)
        bands(-50, 50)
    end)
    shape("-18,48! 18,48! 18,14 0,2 -18,14", 0xf0bd45)
    gem(0, 28, 9, 0xd8362f)
end

function pictures.lid()
    shape("-104,-34! -98,10 -64,32 64,32 98,10 104,-34!", 0xb06a34, function()
        bands(-40, 40)
        flat(box(-110, -36, 110, -22), 0xf0bd45)
    end)
end

return pictures
