-- The partner's prize wheel: a sector for each of the server's six prizes, the first around 18 degrees.

local sectors, first, radius = 6, 18, 300

local function onCircle(degrees, reach) return reach * math.cos(math.rad(degrees)), reach * math.sin(math.rad(degrees)) end

local function arc(from, to, reach, list)
    for degrees = from, to, 3 do list[#list + 1] = {onCircle(degrees, reach)} end
    return poly(list)
end

local pictures = {}

function pictures.disc()
    shape(arc(0, 357, radius + 22, {}), 0xe0a52c)
    for i = 0, sectors - 1 do
        local from = first + (i - 0.5) * 360 / sectors
        local sector = arc(from, from + 360 / sectors, radius, {{0, 0}})
        flat(sector, i % 2 == 0 and 0xfbe9c0 or 0xf0b877)
        rim(sector, 0x8a4a1c, 3)
    end
    for degrees = first, first + 359, 15 do
        local x, y = onCircle(degrees, radius + 11)
        gem(x, y, 5, 0xfff6d8)
    end
    shape(star(0, 0, 70, 70, 12, 0.84), 0xe0a52c)
    gem(0, 0, 38, 0xd8362f)
end

function pictures.pointer()
    shape("0,-38! 22,8 16,32 0,38 -16,32 -22,8", 0xd8362f)
    gem(0, 16, 8, 0xffe08a)
end

return pictures
