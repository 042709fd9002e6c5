-- Paths and strokes for all drawings. y points up, angles are degrees counter-clockwise, colours are 0xrrggbb.
-- A path is a string of points, "0,0 10,20 30,0!". It runs smoothly through them; "!" makes a corner.

ink = 0x2a1620
edge = 2.6   -- the outline of shapes

-- The colours of common materials.
gold, steel, stone, wood, leather, paper, bone = 0xf6bb35, 0xc3cedb, 0x9a93ab, 0x96602f, 0xa8683a, 0xfbecc8, 0xf1e8d0
red, orange, green, teal, blue, purple, pink = 0xd8362f, 0xf08a2c, 0x59b04a, 0x2f9d8f, 0x3f8fd8, 0x8a55c8, 0xf07a9a

local function channels(colour) return (colour >> 16) / 255, (colour >> 8 & 255) / 255, (colour & 255) / 255 end

function mix(from, to, share)
    local mixed = 0
    for shift = 0, 16, 8 do
        mixed = mixed | math.floor((from >> shift & 255) * (1 - share) + (to >> shift & 255) * share + 0.5) << shift
    end
    return mixed
end
function light(colour, share) return mix(colour, 0xfffbea, share or 0.3) end
function dark(colour, share) return mix(colour, 0x2a1440, share or 0.3) end

-- Paths.

function path(points)
    if type(points) == "table" then return points end
    local list = {}
    for x, y, mark in points:gmatch("(-?[%d.]+),(-?[%d.]+)(!?)") do list[#list + 1] = {tonumber(x), tonumber(y), mark == "!"} end
    return list
end

function poly(points)
    local list = path(points)
    for _, point in ipairs(list) do point[3] = true end
    return list
end

-- A symmetrical path from its right half, which is given from top to bottom.
function sym(half)
    local list = path(half)
    for i = #list, 1, -1 do
        if list[i][1] ~= 0 then list[#list + 1] = {-list[i][1], list[i][2], list[i][3]} end
    end
    return list
end

function box(left, bottom, right, top) return poly{{left, bottom}, {right, bottom}, {right, top}, {left, top}} end

function rounded(left, bottom, right, top, radius)
    local list = {}
    for i, corner in ipairs{{right, top}, {left, top}, {left, bottom}, {right, bottom}} do
        local x, y = corner[1] + (corner[1] == right and -radius or radius), corner[2] + (corner[2] == top and -radius or radius)
        for turn = i * 90 - 90, i * 90, 15 do list[#list + 1] = {x + radius * math.cos(math.rad(turn)), y + radius * math.sin(math.rad(turn))} end
    end
    return poly(list)
end

-- The points are alternately on an oval and on one `inner` times its size.
function star(x, y, rx, ry, points, inner, isSoft)
    local list = {}
    for i = 0, 2 * points - 1 do
        local angle, reach = math.pi * (i / points + 0.5), i % 2 == 0 and 1 or inner
        list[i + 1] = {x + rx * reach * math.cos(angle), y + ry * reach * math.sin(angle), not isSoft or i % 2 == 1 and inner < 1}
    end
    return list
end

function oval(x, y, rx, ry) return star(x, y, rx, ry or rx, 4, 1, true) end
function puff(x, y, rx, ry, bumps) return star(x, y, rx, ry, bumps or 8, 0.86, true) end

-- Runs from a base of the given width to a point; `bend` curves it to its left.
function spike(x, y, tipX, tipY, foot, bend)
    local length = math.sqrt((tipX - x) ^ 2 + (tipY - y) ^ 2)
    local nx, ny = (y - tipY) / length, (tipX - x) / length
    local function side(share, by) return x + (tipX - x) * share + nx * by, y + (tipY - y) * share + ny * by end
    local function point(share, by, isCorner)
        local px, py = side(share, by)
        return {px, py, isCorner}
    end
    bend = bend or 0
    return {point(0, foot / 2, true), point(0.5, bend + foot * 0.34), point(1, 0, true), point(0.5, bend - foot * 0.34), point(0, -foot / 2, true)}
end

local function trace(points, isOpen)
    local list = path(points)
    local count = #list
    local function direction(i)
        if list[i][3] or isOpen and (i == 1 or i == count) then return 0, 0 end
        local before, after = list[(i - 2) % count + 1], list[i % count + 1]
        local dx, dy = after[1] - before[1], after[2] - before[2]
        local length = math.max(1e-6, math.sqrt(dx * dx + dy * dy))
        return dx / length, dy / length
    end
    canvas.moveTo(list[1][1], list[1][2])
    for i = 1, isOpen and count - 1 or count do
        local from, to = list[i], list[i % count + 1]
        local reach = 0.347 * math.sqrt((to[1] - from[1]) ^ 2 + (to[2] - from[2]) ^ 2)
        local ax, ay = direction(i)
        local bx, by = direction(i % count + 1)
        canvas.curveTo(from[1] + ax * reach, from[2] + ay * reach, to[1] - bx * reach, to[2] - by * reach, to[1], to[2])
    end
    if not isOpen then canvas.close() end
end

local function bounds(list)
    local left, bottom, right, top = math.huge, math.huge, -math.huge, -math.huge
    for _, point in ipairs(list) do
        left, right = math.min(left, point[1]), math.max(right, point[1])
        bottom, top = math.min(bottom, point[2]), math.max(top, point[2])
    end
    return left, bottom, right, top
end

-- Places.

function at(x, y, size, turn, draw, ...)
    canvas.save()
    canvas.translate(x, y)
    canvas.rotate(math.rad(turn))
    canvas.scale(size, math.abs(size))   -- a negative size mirrors
    draw(...)
    canvas.restore()
end

function both(draw)
    at(0, 0, -1, 0, draw)
    draw()
end

function within(points, draw)
    canvas.save()
    trace(points)
    canvas.clip()
    draw()
    canvas.restore()
end

joint = canvas.joint   -- where a layer of a skeleton turns

-- Strokes.

local function use(colour, alpha)
    local red, green, blue = channels(colour)
    canvas.colour(red, green, blue, alpha or 1)
end

local function stops(list)
    local numbers = {}
    for _, stop in ipairs(list) do
        local red, green, blue = channels(stop[2])
        table.move({stop[1], red, green, blue, stop[3] or 1}, 1, 5, #numbers + 1, numbers)
    end
    return table.unpack(numbers)
end

function flat(points, colour, alpha)
    use(colour, alpha)
    trace(points)
    canvas.fill()
end

-- From its top to its bottom.
function fade(points, top, bottom, topAlpha, bottomAlpha)
    local list = path(points)
    local _, low, _, high = bounds(list)
    canvas.linear(0, high, 0, low, stops{{0, top, topAlpha}, {1, bottom, bottomAlpha}})
    trace(list)
    canvas.fill()
end

function glow(x, y, radius, colour, alpha)
    alpha = alpha or 1
    canvas.radial(x, y, radius, stops{{0, colour, alpha}, {0.35, colour, alpha * 0.55}, {0.7, colour, alpha * 0.14}, {1, colour, 0}})
    trace(oval(x, y, radius))
    canvas.fill()
end

local function stroke(points, colour, thickness, alpha, isOpen)
    use(colour, alpha)
    canvas.width(thickness)
    trace(points, isOpen)
    canvas.stroke()
end
function line(points, colour, thickness, alpha) stroke(points, colour or ink, thickness or 2.4, alpha, true) end
function rim(points, colour, thickness, alpha) stroke(points, colour, thickness, alpha, false) end

-- A solid thing, outlined and lit from above and ahead. `inside` draws on it, but not over its edge.
function shape(points, colour, inside, shadow)
    local list = path(points)
    local left, bottom, right, top = bounds(list)
    local depth = math.min(math.min(right - left, top - bottom) * 0.15, 11)
    rim(list, mix(ink, colour, 0.12), 2 * edge)
    flat(list, shadow or dark(colour, 0.3))
    within(list, function()
        at(depth * 0.6, depth, 1, 0, fade, list, light(colour, 0.25), colour)
        if inside then inside() end
    end)
end

-- A limb or a staff.
function rod(points, thickness, colour)
    line(points, mix(ink, colour, 0.12), thickness + 2 * edge)
    line(points, dark(colour, 0.28), thickness)
    at(thickness * 0.09, thickness * 0.12, 1, 0, line, points, light(colour, 0.08), thickness * 0.68)
end

-- A closed band: a ring, a link.
function hoop(points, colour, thickness)
    rim(points, ink, thickness + 2 * edge)
    rim(points, dark(colour, 0.2), thickness)
    rim(points, light(colour, 0.2), thickness * 0.5)
end

function shine(x, y, rx, ry, turn) at(x, y, 1, turn or 0, flat, oval(0, 0, rx, ry), 0xffffff, 0.6) end

function gem(x, y, radius, colour)
    shape(oval(x, y, radius), colour)
    shine(x + radius * 0.3, y + radius * 0.35, radius * 0.32, radius * 0.26)
end

function crystal(x, y, size, turn, colour)
    at(x, y, size, turn, shape, poly"-9,0 -13,42 0,62 13,42 9,0", colour, function()
        flat(poly"0,0 2,42 0,62 13,42 9,0", 0xffffff, 0.4)
    end)
end

-- About 100 high, on the origin.
function flame(outer, inner)
    local tongue = "0,0 26,10 34,38 24,66! 17,54! 12,78 -4,104! -8,78 -17,60! -25,72! -34,36 -25,10"
    fade(tongue, outer, light(outer, 0.15))
    at(0, 2, 0.68, 0, fade, tongue, mix(outer, inner, 0.6), inner)
    at(0, 4, 0.36, 0, flat, tongue, light(inner, 0.75))
end

-- Gives the same numbers for the same seed on every machine.
function chance(seed)
    local state = seed * 7919 + 17
    return function(low, high)
        state = (state * 1103515245 + 12345) % 2147483648
        return low + (high - low) * (state >> 8) / 8388608
    end
end
