-- Equipment. Each kind is drawn by one function, about 100 points large. Higher grades have better materials and more ornament.
local grades = {
    -- metal    cloth     trim      stone
    {0xa8a49c, 0x9a7048, 0x6b4a2e},
    {0xc9d2c0, 0x5f9a48, 0x8a5a30, 0xb6f06a},
    {0xcfe6f5, 0x3f86cf, 0xc8d0da, 0x5ae0ff},
    {0xd6c8f2, 0x7a4cc4, 0xd9dcf0, 0xff7af0},
    {0xffe9a0, 0xf4ead0, 0xf2b632, 0xff8a2a},
    {0xffb066, 0xc23a22, 0x5a3030, 0xffe14a},
    {0x6c6480, 0x3a3048, 0xf2b632, 0xff3a48},
    {0xf2ffff, 0x27408f, 0xffe27a, 0x6afff0},
}
local wood = 0x96643a

local function jewel(look, x, y, radius)
    if look.stone then gem(x, y, radius, look.stone) end
end

local function wings(look, x, y, length)
    if look.grade < 5 then return end
    both(function()
        if look.grade >= 7 then shape(spike(x, y - 6, x + length * 0.9, y + length * 0.25, 11, -3), look.trim) end
        shape(spike(x, y, x + length * 0.65, y + length, 13, -5), look.trim)
    end)
end

local function hammer(look)
    rod("0,-52 0,24", 8, look.grade < 3 and wood or look.cloth)
    shape(box(-6, -56, 6, -47), look.trim)
    if look.grade >= 5 then shape(spike(0, 40, 0, 62, 14), look.trim) end
    shape(box(-26, 15, 26, 42), look.metal)
    both(function() shape(box(20, 11, 31, 46), look.grade < 3 and look.metal or look.trim) end)
    jewel(look, 0, 29, 7)
end

local function sword(look)
    local w = 7 + look.grade * 0.7
    shape(poly{{0, 62}, {w, 46}, {w * 0.8, -22}, {-w * 0.8, -22}, {-w, 46}}, look.metal, function() flat(box(0, -22, 20, 62), 0xffffff, 0.3) end)
    rod("0,-26 0,-48", 7, look.cloth)
    wings(look, 12, -23, 20)
    shape(sym"0,-18! 19,-20! 19,-27! 0,-30!", look.trim)
    gem(0, -52, 6, look.trim)
    jewel(look, 0, -24, 5.5)
end

local function bow(look)
    line("-50,-12 50,-12", 0xfff4dc, 2)
    wings(look, 14, 18, 22)
    rod("-52,-14 -40,2 -20,16 0,18 20,16 40,2 52,-14", 7, look.grade < 3 and wood or look.grade == 5 and look.trim or look.cloth)
    rod("0,-24 0,34", 2.5, wood)
    both(function() shape(poly"0,-14 8,-22 8,-33 0,-25", look.grade < 3 and look.cloth or look.trim) end)
    shape(poly"0,50 8,32 -8,32", look.metal)
    jewel(look, 0, 18, 6)
end

local function shield(look)
    local outline = "0,44! 18,38 35,38! 33,-2 20,-30 0,-46!"
    wings(look, 28, 16, 28)
    shape(sym(outline), look.grade < 3 and look.metal or look.trim)
    at(0, 0, 0.78, 0, shape, sym(outline), look.cloth, function()
        flat(box(-6, -50, 6, 50), look.metal)
        flat(box(-40, 2, 40, 14), look.metal)
    end)
    jewel(look, 0, 6, 9)
end

local function cuirass(look)
    wings(look, 28, 26, 20)
    shape(sym"0,-18! 22,-18! 29,-40! 0,-45!", look.cloth)
    shape(sym"0,24 12,37! 28,32! 27,4 21,-22! 0,-24!", look.grade < 3 and look.cloth or look.metal, function() line("0,24 0,-22", ink, 2, 0.3) end)
    shape(box(-23, -26, 23, -17), look.trim)
    both(function() shape("17,37! 36,35 44,14! 25,16!", look.grade < 3 and look.metal or look.trim) end)
    jewel(look, 0, 6, 7)
end

local function cloak(look)
    wings(look, 16, 14, 28)
    shape(sym"0,22! 19,18 31,-10 40,-40! 20,-45 0,-42", look.cloth, function()
        flat(poly"0,14 13,-46 -13,-46", dark(look.cloth, 0.6))
        both(function() line("1,14 13,-46", look.trim, 4) end)
    end)
    shape(sym"0,47! 15,38 21,20 0,9!", look.cloth, function() flat(oval(0, 24, 11, 11), dark(look.cloth, 0.7)) end)
    gem(0, 9, 6, look.stone or look.metal)
end

local function helm(look)
    wings(look, 24, 14, 30)
    if look.grade >= 2 then shape(puff(0, 36, 9, 13, 5), look.cloth) end
    shape(sym"0,32 22,23 30,0 29,-30! 0,-41!", look.metal, function()
        flat(poly"-23,-3 23,-3 21,-11 5,-13 4,-34 -4,-34 -5,-13 -21,-11", ink)
        flat(box(-34, 3, 34, 11), look.trim)
    end)
    jewel(look, 0, 9, 6.5)
end

local function mask(look)
    wings(look, 20, 20, 26)
    both(function() shape(spike(26, 6, 44, -24, 10, 6), look.cloth) end)
    shape(sym"0,34 22,30 31,8 24,-22 0,-41!", look.metal, function()
        flat(box(-34, 15, 34, 23), look.cloth)
        both(function()
            flat("6,-1! 14,7 24,7! 17,-3", ink)
            line("22,-10 12,-16", look.cloth, 3.5)
        end)
        line("-7,-25 7,-25", ink, 2.6)
    end)
    jewel(look, 0, 19, 6)
end

local function hat(look)
    shape(oval(0, -23, 45, 14), look.cloth)
    shape("-25,-18! -16,10 -4,34 24,44! 14,26 18,4 25,-18! 0,-25", look.cloth, function() line("-26,-11 0,-17 26,-11", look.trim, 10) end)
    if look.grade >= 5 then shape(spike(-18, -12, -40, 30, 15, 6), look.stone) end
    jewel(look, 0, -16, 7)
end

local function ring(look)
    hoop(oval(0, -12, 25), look.grade < 5 and look.metal or look.trim, 9)
    wings(look, 10, 16, 24)
    shape(oval(0, 17, 17, 13), look.grade < 5 and look.metal or look.trim)
    jewel(look, 0, 21, 11 + look.grade * 0.5)
end

local function necklace(look)
    for i = 1, 11 do
        local angle = math.pi * (i / 6 - 0.5)
        gem(29 * math.cos(angle), 12 + 27 * math.sin(angle), 6.5, i % 2 == 0 and look.metal or look.cloth)
    end
    wings(look, 8, -28, 20)
    shape(spike(0, -16, 4, -48, 17, -3), look.metal)
    gem(0, -16, 8.5, look.stone or look.trim)
end

local function charm(look)
    hoop(oval(0, 28, 14, 15), look.cloth, 3)
    wings(look, 20, -8, 28)
    shape(star(0, -12, 33, 33, 3 + look.grade // 2 + 1, 0.72), look.grade < 5 and look.metal or look.trim)
    shape(oval(0, -12, 17), look.cloth)
    jewel(look, 0, -12, 10)
end

-- By type and class.
local kinds = {{hammer, sword, bow}, {shield, cuirass, cloak}, {helm, mask, hat}, {ring, necklace, charm}}

-- The name consists of the digits for type, class and grade.
local function piece(name)
    local type, class, grade = tonumber(name:sub(1, 1)), tonumber(name:sub(2, 2)), tonumber(name:sub(3, 3))
    local metal, cloth, trim, stone = table.unpack(grades[grade])
    if grade >= 4 then glow(0, 0, 50, stone, 0.1 * grade) end
    at(0, 0, type == 1 and 0.93 or 1, type == 1 and -45 or 0, kinds[type][class], {grade = grade, metal = metal, cloth = cloth, trim = trim, stone = stone})
    for i = 6, grade do flat(star(({-36, 36, -28})[i - 5], ({32, -30, -8})[i - 5], 8, 8, 4, 0.25), 0xffffff) end
end

local pictures = {}

function pictures.icon(name) at(0, 0, width / 104, 0, piece, tostring(name)) end
function pictures.card(name) at(0, 20, width / 112, 0, piece, tostring(name)) end

return pictures
