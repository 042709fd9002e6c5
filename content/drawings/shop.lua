-- What the shop sells: heaps of rubies, and chests.
local pictures = {}

local function ruby(x, y, size, turn)
    at(x, y, size, turn, shape, poly"-13,13 13,13 22,2 0,-21 -22,2", 0xe0283c, function()
        flat(poly"-13,13 13,13 8,2 -8,2", 0xff8f96, 0.9)
        flat(poly"-8,2 8,2 0,-21", 0xff4f5e, 0.9)
        flat(poly"8,2 22,2 0,-21", 0x9c1430, 0.8)
        shine(-6, 8, 4, 2, 15)
    end)
end

local function heap(y, rows, size)
    for row = rows, 1, -1 do
        local count = rows - row + 1
        for i = 1, count do ruby((i - (count + 1) / 2) * 32 * size, y + (row - 1) * 22 * size, size, (i * 37 + row * 53) % 44 - 22) end
    end
end

local woods = {wood = 0x96602f, blue = 0x3468c0, purple = 0x7a3cb4}

local function trunk(colour)
    shape(box(-54, -56, 54, -4), colour, function() line("-54,-30 54,-30", dark(colour, 0.5), 2) end)
    both(function() shape(box(34, -58, 46, -2), 0xf0bc3c) end)
    shape(poly"-11,-2 11,-2 11,-22 0,-30 -11,-22", 0xf0bc3c)
    flat(oval(0, -14, 3.5, 5), 0x402410)
end

function pictures.lid(wood)
    shape("-56,-4! -52,24 -34,38 34,38 52,24 56,-4!", light(woods[wood], 0.15))
    both(function() shape("34,-5! 33,22 26,39! 38,37! 45,22 46,-5!", 0xf0bc3c) end)
    gem(0, 16, 10, 0xe0283c)
end

function pictures.trunk(wood) trunk(woods[wood]) end

function pictures.chest(wood)
    glow(0, 0, 70, 0xffd86a, 0.5)
    pictures.lid(wood)
    pictures.trunk(wood)
end

function pictures.rubies(size)
    size = tonumber(size)
    glow(0, 0, 70, 0xff6a6a, 0.45)
    if size <= 3 then return heap(({0, -18, -28})[size], size, ({2, 1.5, 1.15})[size]) end
    heap(2, size == 4 and 2 or 3, 1.05)
    trunk(({woods.wood, woods.blue, woods.purple})[size - 3])
end

return pictures
