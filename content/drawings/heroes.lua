-- The heroes. Each stands on the origin, about 200 high, and looks to the right; all share the joints of one rig.
-- Each hero has two sets of colours, one for each skin, and draws some of the layers. The portraits are made of the same layers.

local steel, gold, wood, leather, white = 0xc3cedb, 0xf6bb35, 0x96602f, 0x74452a, 0xf6f3ee
local fair, tanned, brown = 0xffd9b8, 0xf0b98a, 0xb87a50
local fire, water, nature = 0xe8562a, 0x2f8fe0, 0x56ad3c

-- Heads.

local function face(c)
    shape("-44,140 -40,108 -16,90 14,88 42,102 52,132 44,166 4,180 -32,170", c.skin, nil, mix(c.skin, 0xc8584a, 0.25))
    shape(oval(-41, 122, 7, 10), c.skin)
    flat(oval(-15, 108, 9, 5), 0xff6f61, 0.35)
    flat(oval(40, 109, 6, 4.5), 0xff6f61, 0.35)
    if c.mouth == "grin" then
        flat("6,105! 26,106! 22,98 14,96", ink)
        flat(poly"9,104 23,105 22,101.5 11,101", white)
    else
        line(c.mouth == "stern" and "10,101 16,102 22,101" or "9,103 16,99.5 23,103")
    end
end

local function eyes(c)
    for _, eye in ipairs{{-4, 1}, {32, -0.86}} do
        at(eye[1], 124, eye[2], 0, function()
            flat(oval(0, 0, 10, 12), white)
            local x = eye[2] > 0 and 1.5 or -1.5
            fade(oval(x, -0.5, 8, 11), dark(c.eyes, 0.7), light(c.eyes, 0.2))
            flat(oval(x, 0.5, 4, 6), ink)
            flat(oval(x * 3, 4.5, 3), 0xffffff)
            line(c.fierce and "-11,8 -3,12.5 10,7" or "-10.5,5 -2,12 9.5,8", ink, 3.6)
            if c.lashes then line("-9,7 -14,11", ink, 3) end
        end)
    end
end

local function hair(points, c)
    shape(points, c.hair, function() line("-30,172 -6,182 22,180", light(c.hair, 0.6), 4, 0.7) end)
end
local fringe = "-48,112! -56,150 -36,184 6,194 46,180 59,148 54,126! 44,152! 35,140! 23,157! 9,139! -2,156! -18,139! -25,150! -31,120! -39,136!"
local parted = "-44,96! -57,146 -38,183 6,194 46,181 59,148 53,104! 46,140 20,166! -4,148 -26,138! -30,116"
local spiky = "-48,114! -66,132! -54,146! -70,170! -44,174! -46,204! -18,190! -2,216! 14,192! 44,204! 42,180! 68,168! 54,154! 56,130! " ..
              "42,151! 30,139! 20,157! 4,138! -6,155! -22,138! -30,146! -36,124!"

local function longHair(c, low)
    shape({{-40, 176}, {-64, 130}, {-70, low + 26}, {-76, low, true}, {-54, low + 10, true}, {-42, low - 8, true}, {-20, low + 12, true},
           {40, low + 14, true}, {56, low + 8, true}, {56, 120}, {40, 170}}, dark(c.hair, 0.15))
end

-- Leaves the face free.
local function hood(colour, trim)
    shape("-30,86! -58,112 -62,156 -38,190 8,200 50,182 63,144 54,104! 50,140 34,160 4,164 -24,150 -33,120", colour,
          function() line("-30,86 -33,120 -24,150 4,164 34,160 50,140 54,104", trim, 9) end)
end

local function helmet(colour, trim)
    shape("-48,100! -57,146 -38,184 6,196 46,182 59,146! 16,142! -24,146! -27,106!", colour, function()
        line("-24,149 16,145! 60,149", trim, 8)
        shine(22, 178, 14, 5, -20)
    end)
end

local function beard(points, c)
    shape(points, c.hair)
    shape("15,112! 32,112 46,100! 28,100 15,105! 2,100 -16,100! -2,112", light(c.hair, 0.15))
    shape(oval(16, 114, 7, 6), mix(c.skin, 0xff6f61, 0.25))
end

local function flower(x, y, colour)
    shape(star(x, y, 13, 13, 5, 0.6, true), colour)
    flat(oval(x, y, 4), gold)
end

-- Bodies.

local function belt(c, y)
    flat(box(-40, y - 5, 40, y + 5), c.belt or leather)
    shape(box(3, y - 5, 14, y + 5), gold)
end

local function tunic(c, inside)
    shape("-23,94! 23,94! 28,60 33,28! 0,23 -32,28! -28,60", c.cloth, function()
        line("-32,29 0,24 33,29", c.trim, 9)
        if inside then inside() end
        belt(c, 47)
    end)
end

local function robe(c)
    shape("-21,94! 21,94! 26,56 42,9! 0,4 -42,9! -26,56", c.cloth, function()
        flat(poly"2,60 12,60 24,0 -8,0", c.second or light(c.cloth, 0.5))
        line("-42,10 0,5 42,10", c.trim, 10)
        line("-30,58 30,58", c.trim, 7)
    end)
    gem(7, 58, 5, c.magic)
end

local function armour(c)
    tunic(c)
    shape("-25,94! 25,94! 31,72 24,54! 5,50 -23,54! -29,72", c.metal, function() shine(16, 76, 4, 9) end)
    gem(6, 71, 5, c.magic)
end

local function cape(colour)
    shape("-18,96! 14,96! 10,22! -20,14! -40,22! -64,14! -52,58", colour, function() line("-26,80 -36,50 -40,22", dark(colour), 3) end)
end

local function scarf(colour)
    shape("-16,96! -50,102 -88,92! -74,84! -84,70! -48,82 -16,82!", colour)
end

local function collar(colour) shape("-27,96 0,92 28,96 26,83 2,77 -25,82", colour) end

local function leg(c, x)
    rod({{x, 36}, {x, 14}}, 14, c.legs or dark(c.cloth, 0.5))
    at(x, 0, 1, 0, shape, "-9,20! 8,20! 9,12 17,7 16,1! -10,1!", c.boots or leather)
end

local function pauldron(c, x)
    if c.metal then at(x, 82, 1, 0, shape, "-15,-6! -12,8 0,13 12,8 15,-6! 0,-8", c.metal, function() line("-15,-6 0,-8 15,-6", c.trim, 6) end) end
end

-- Weapons: the hand is at the origin, and they point up.

local function blade(points, colour, c)
    rod("0,-13 0,12", 6, leather)
    shape(points, colour, function() flat(box(0, 0, 30, 140), 0xffffff, 0.35) end)
    rod("-14,13 14,13", 6, c.guard or gold)
end

local function staff(top, colour) rod({{0, -48}, {0, top}}, 6, colour or wood) end

local function kite(c, sign)
    at(-16, 54, 1, 4, function()
        local outline = sym"0,38! 29,30! 27,-6 0,-42!"
        shape(outline, c.shield, function() rim(outline, c.trim, 10) end)
        sign()
    end)
end

local function buckler(colour, trim, sign)
    at(-16, 54, 1, 0, function()
        shape(oval(0, 0, 30, 33), colour, function()
            for x = -16, 16, 11 do line({{x, -34}, {x, 34}}, dark(colour), 1.6) end
            rim(oval(0, 0, 30, 33), trim, 10)
        end)
        sign()
    end)
end

local heroes = {}

heroes.bram = {
    a = {element = nature, skin = tanned, hair = 0x7a4a26, eyes = 0x5b7a2a, cloth = 0x4f9a3a, trim = 0xe8d9a0, metal = steel, shield = wood},
    b = {cloth = 0x3b55b5, trim = gold, metal = 0xf0d27a, shield = 0x3b55b5, plume = 0xe23b3b},
    torso = function(c) tunic(c, function() flat(box(-2, 20, 14, 96), c.trim) end) end,
    head = function(c)
        face(c)
        hair(fringe, c)
        shape("15,110! 30,111 40,101! 26,101 15,105! 4,101 -10,101! 0,111", c.hair)
        if c.plume then shape("2,200! 0,228 -26,236 -52,214! -26,216 -12,200!", c.plume) end
        shape("-46,156! -36,192 4,208 42,192 52,156!", c.metal, function() line("4,208 8,160", dark(c.metal), 5); shine(26, 188, 9, 4, -35) end)
        shape("-74,146! -46,164 4,168 52,164 80,148! 4,146", c.metal)
    end,
    weapon = function(c)
        rod("0,-16 0,60", 7, wood)
        shape(star(0, 68, 25, 25, 7, 0.62), dark(c.metal, 0.2))
        gem(0, 68, 14, c.metal)
    end,
    shield = function(c) buckler(c.shield, c.metal, function() gem(2, 0, 9, c.metal) end) end,
}

heroes.pip = {
    a = {element = water, skin = tanned, hair = 0xf0952e, eyes = 0x2f8fe0, cloth = white, trim = 0x2d6fc4, hat = 0x24407e, belt = 0xd8362f, mouth = "grin"},
    b = {skin = 0xbfeee0, hair = 0xe8f6f2, eyes = 0x25c9a0, cloth = 0x39424f, trim = 0x4fe0b8, hat = 0x23262e, belt = 0x7b4bc4},
    back = function(c) shape("-14,92! -30,60 -46,26! -20,30! 10,30! 10,92!", c.hat) end,
    torso = function(c) tunic(c, function() for y = 60, 84, 12 do line({{-30, y}, {30, y}}, c.trim, 5) end end) end,
    head = function(c)
        face(c)
        hair(fringe, c)
        rim(oval(-43, 108, 5), gold, 3)
        local hat = "-78,160! -56,186 -36,192! -20,216 8,222 34,214 46,192! 64,188 84,164! 44,160 6,152! -34,158"
        shape(hat, c.hat, function() rim(hat, gold, 7) end)
        line("-6,174 22,194", white, 4); line("22,174 -6,194", white, 4)
        flat(oval(8, 189, 10, 9), white); flat(oval(4, 189, 2.5), c.hat); flat(oval(12, 189, 2.5), c.hat)
    end,
    weapon = function(c) blade("-5,14! -6,52 -18,96! 8,78 13,46 6,14!", steel, c) end,
}

heroes.wren = {
    a = {element = nature, skin = fair, hair = 0xf3cf62, eyes = 0x3c9a48, cloth = 0x8a6a3a, trim = 0xbfe07a, hood = 0x2f7f45, lashes = true},
    b = {hair = 0x6b3a22, cloth = 0x5a3a2a, trim = 0xffd36a, hood = 0xd2602a, eyes = 0xc98a2a},
    tilt = -14,
    back = function(c)
        cape(c.hood)
        for i = 0, 2 do shape(spike(-46 - i * 7, 96 - i * 5, -62 - i * 9, 122 - i * 8, 9), white) end
        rod("-26,56 -52,92", 16, leather)
    end,
    hair = function(c) shape("-30,192! -64,196 -92,172! -70,164 -56,130!", c.hood) end,
    torso = function(c) tunic(c, function() line("-22,92 26,50", leather, 7) end); collar(c.hood) end,
    head = function(c)
        face(c)
        hair(fringe, c)
        hood(c.hood, c.trim)
        for i = 0, 2 do shape(oval(-26 + i * 2, 104 - i * 12, 8 - i, 8), c.hair) end
        shape(spike(-30, 180, -52, 228, 14, 6), 0xe2483b)
    end,
    weapon = function(c)
        line("-6,54 -6,-46", white, 1.8)
        rod("-9,60 -2,52 17,32 10,4 17,-24 -2,-44 -9,-52", 6, wood)
        line("-6,4 40,4", 0xe8d9a0, 3)
        shape(spike(36, 4, 52, 4, 10), steel)
    end,
}

heroes.cinder = {
    a = {element = fire, skin = fair, hair = 0xff7a2e, eyes = 0xe0a020, cloth = 0xc22f3a, trim = gold, second = 0x4a2030, hat = 0x9c2236, magic = 0xff6a1e, lashes = true, mouth = "grin"},
    b = {hair = 0xd9c8ff, eyes = 0x9a5be0, cloth = 0x40307a, hat = 0x2c2458, second = 0xb9a0f0, magic = 0xb05cff},
    tilt = -14,
    hair = function(c) shape(puff(-56, 112, 22, 28, 6), c.hair); shape(puff(54, 110, 15, 22, 6), c.hair) end,
    torso = robe,
    head = function(c)
        face(c)
        hair(fringe, c)
        shape("-84,150! -44,174 4,180 52,176 88,160! 50,154 0,152 -44,146", c.hat)
        shape("-38,170! -26,208 -26,232! -58,222! -30,254 6,246 26,208 42,174! 2,166", c.hat, function() line("-40,178 2,174 44,182", c.trim, 11) end)
        shape(star(-58, 216, 10, 10, 5, 0.5), gold)
    end,
    weapon = function(c)
        staff(66)
        glow(0, 88, 40, c.magic, 0.7)
        at(0, 68, 0.5, 14, flame, c.magic, 0xffe066)
        rod("-13,78 -8,66 8,66 13,78", 4, gold)
    end,
}

heroes.dorn = {
    a = {element = fire, skin = tanned, hair = 0xd9541e, eyes = 0x6a4020, cloth = 0x8a3324, trim = 0xe09a3a, metal = 0x7c8491, shield = 0x555c68, magic = 0xff8a2a, fierce = true},
    b = {hair = 0xeef3f8, cloth = 0x2c5a8a, trim = 0x9fe0ff, metal = 0xa9c6de, shield = 0x3a6a96, magic = 0x6fdcff},
    torso = armour,
    head = function(c)
        face(c)
        beard("-38,124! -44,92 -26,62! -14,68! 12,40! 34,68! 44,64! 56,96 52,120! 36,110 14,112 -16,110", c)
        rod("4,58 20,58", 6, gold)
        shape(spike(44, 166, 74, 212, 20, -12), 0xf3e6c4)
        helmet(c.metal, c.trim)
        shape(spike(-42, 164, -74, 214, 24, 14), 0xf3e6c4)
        for x = -14, 46, 20 do flat(oval(x, 148, 2.4), ink) end
    end,
    weapon = function(c)
        rod("0,-22 0,62", 8, wood)
        shape(poly"-26,56 26,56 30,62 30,88 26,94 -26,94 -30,88 -30,62", c.metal, function()
            for x = -19, 19, 38 do line({{x, 54}, {x, 96}}, c.trim, 5) end
            line(poly"-5,84 4,76 -4,74 5,65", c.magic, 4)
        end)
    end,
    shield = function(c)
        shape(poly"-50,82 -12,82 -6,74 -6,26 -31,14 -56,26 -56,74", c.shield, function() rim(poly"-50,82 -12,82 -6,74 -6,26 -31,14 -56,26 -56,74", c.trim, 8) end)
        at(-31, 32, 0.36, 0, flame, c.magic, 0xffe066)
    end,
}

heroes.fenn = {
    a = {element = nature, skin = fair, hair = 0xe8832c, eyes = 0x58b82e, cloth = 0x3d5a38, trim = 0x9bc85a, scarf = 0x7fc23c, fierce = true, mouth = "grin"},
    b = {hair = 0xf1f4fa, eyes = 0x48a8e8, cloth = 0x4a5876, trim = 0xbfe4ff, scarf = 0xe2483b},
    tilt = -48,
    back = function(c)
        shape("-18,36! -54,26 -88,54 -88,108! -66,84 -44,66 -18,54!", c.hair, function() flat("-110,60! -84,72! -80,62! -68,76! -56,76! -70,120!", white) end)
    end,
    torso = function(c) tunic(c, function() line("24,92 -26,52", leather, 7) end); collar(c.scarf) end,
    head = function(c)
        for _, ear in ipairs{{30, 52}, {-28, -44}} do
            shape(spike(ear[1], 172, ear[2], 238, 42), c.hair, function() flat(spike(ear[1], 176, ear[2], 224, 20), 0xffe9dc); flat(oval(ear[2], 238, 16), 0x4a2a22) end)
        end
        face(c)
        hair(fringe, c)
        for y = 104, 111, 7 do line({{-26, y + 2}, {-14, y}}, 0xb5402a, 2) end
    end,
    weapon = function(c) blade("-6,14! -8,42 2,72! 10,40 6,14!", steel, c) end,
    shield = function(c) at(-29, 52, 0.85, -150, blade, "-6,14! -8,42 2,72! 10,40 6,14!", steel, c) end,
}

heroes.marina = {
    a = {element = water, skin = brown, hair = 0x35d0c4, eyes = 0x1f8fb0, cloth = 0x1c5f9e, trim = 0xfbe9b8, metal = 0x62b6dc, shield = 0xf7d9cf, magic = white, fin = 0x2f6fe0, lashes = true},
    b = {hair = 0xff9ab0, cloth = 0xb83d63, metal = 0xff9a7a, shield = 0xfff2c4, fin = 0xffd04a},
    tilt = -12,
    hair = function(c) longHair(c, 66) end,
    torso = armour,
    head = function(c)
        shape("34,184! 26,226! 10,212! -8,234! -18,210! -44,220! -40,196! -66,190! -46,168!", c.fin)
        face(c)
        hair(fringe, c)
        shape("-52,150! -38,184 6,197 46,183 58,152! 34,160 16,148! -6,160", c.metal, function() shine(24, 180, 12, 4, -20) end)
        shape("-36,126! -70,122! -60,136! -80,150! -60,152! -68,174! -36,152!", c.fin)
        gem(16, 166, 6, white)
    end,
    weapon = function(c)
        staff(104, gold)
        rod("-17,104 -16,82 0,74 16,82 17,104", 5, gold)
        for x = -17, 17, 17 do shape(spike(x, 100, x, x == 0 and 130 or 120, 11), light(c.metal, 0.5)) end
    end,
    shield = function(c)
        at(-16, 52, 1, 0, shape, sym"0,36 12,31! 23,27 28,15! 35,2 14,-24! 16,-32! 0,-33", c.shield, function()
            for x = -30, 30, 15 do line({{0, -32}, {x, 34 - math.abs(x) / 2}}, dark(c.shield, 0.35), 2) end
        end)
    end,
}

heroes.kaja = {
    a = {element = fire, skin = tanned, hair = 0xd92b2b, eyes = 0x3aa0d0, cloth = 0x7a4630, trim = 0xe9dcc3, paint = 0x2d6fc4, fierce = true, lashes = true, mouth = "grin"},
    b = {hair = 0xffe27a, cloth = 0x37475f, trim = 0x9aa8bb, paint = 0xd92b2b},
    hair = function(c) shape("-20,188! -44,224 -84,214! -72,204! -104,176! -84,172! -102,130! -80,136! -80,92! -56,130", c.hair) end,
    torso = function(c) tunic(c); shape(puff(0, 86, 36, 14, 9), c.trim) end,
    head = function(c)
        face(c)
        for x = -24, -14, 10 do line({{x, 114}, {x + 3, 101}}, c.paint, 4) end
        hair(spiky, c)
        rod("-50,154 0,164 54,158", 7, leather)
        shape(spike(14, 158, 14, 180, 12), white)
    end,
    weapon = function(c)
        rod("0,-28 0,98", 7, wood)
        both(function() shape("4,86! 20,92 30,108! 44,76 30,44! 20,60 4,66!", steel, function() line("30,108 44,76 30,44", 0xffffff, 10, 0.7) end) end)
        gem(0, 76, 7, c.hair)
    end,
}

heroes.lumi = {
    a = {element = water, skin = fair, hair = 0x8fc8ff, eyes = 0x3a78e0, cloth = white, trim = 0x4aa8f0, second = 0xbfe4ff, magic = 0x4fd0ff, lashes = true},
    b = {hair = 0x8a5238, eyes = 0x4fa848, cloth = 0xffe4ec, trim = 0xf2709c, second = 0xbfe8a0, magic = 0xff8fc0, flowers = true},
    tilt = -14,
    hair = function(c) shape("-30,186 -62,150 -74,84! -40,72! 52,78! 62,130 40,180", dark(c.cloth, 0.08), function() line("-74,86 -40,74! 52,80", c.trim, 9) end) end,
    torso = robe,
    head = function(c)
        face(c)
        hair(parted, c)
        shape("-50,158! -48,196 4,228! 52,196 56,160! 4,172", c.cloth, function() line("-50,162 4,176 56,164", c.trim, 11) end)
        shape("6,212! 15,194 6,185 -3,194", c.magic)
        if c.flowers then flower(-46, 158, 0xff9ac0); flower(52, 162, white) end
    end,
    weapon = function(c)
        staff(64, white)
        glow(0, 86, 38, c.magic, 0.6)
        rod("-12,104 -20,84 0,64 20,84 12,104", 5, gold)
        shape("0,106! 10,84 0,75 -10,84", c.magic)
    end,
}

heroes.aldric = {
    a = {element = fire, skin = fair, hair = 0xf7c948, eyes = 0x2f7fe0, cloth = 0xb82a2e, trim = gold, metal = 0xdbe3ee, magic = 0xff5a1e, boots = steel, fierce = true},
    b = {hair = 0xe9edf5, eyes = 0xe03a3a, cloth = 0x3d2a66, trim = 0xb784ff, metal = 0x4b4f63, magic = 0x8f5cff, boots = 0x4b4f63},
    back = function(c) cape(light(c.cloth, 0.08)) end,
    torso = function(c) armour(c); collar(c.cloth) end,
    head = function(c)
        face(c)
        hair(spiky, c)
        rod("-48,152 -10,160 16,156! 54,160", 5, c.cloth)
        shape(star(16, 160, 9, 12, 2, 1), c.magic)
    end,
    weapon = function(c)
        glow(0, 70, 52, c.magic, 0.4)
        for i = 0, 3 do at(i % 2 * 8 - 4, 22 + i * 23, 0.52 - i * 0.03, 14, flame, c.magic, 0xffd24a) end
        blade(poly"-9,14 -10,96 0,116 10,96 9,14", 0xffe9c0, c)
        gem(0, 14, 5, c.magic)
    end,
}

heroes.isolde = {
    a = {element = water, skin = 0xffe8dc, hair = 0xeaf2ff, eyes = 0x38b8e8, cloth = 0x3563c9, trim = 0xdff4ff, second = 0x9fdcff, magic = 0x8fe6ff, lashes = true, fierce = true, mouth = "stern"},
    b = {hair = 0x3a2f6e, eyes = 0x38e0a8, cloth = 0x1f8f86, second = 0xe0a0ff, magic = 0x9dffcf},
    tilt = -12,
    back = function(c) cape(c.second) end,
    hair = function(c) longHair(c, 44) end,
    torso = function(c) robe(c); shape(puff(0, 87, 32, 11, 9), white) end,
    head = function(c)
        for _, point in ipairs{{-30, 0.6, 26}, {42, 0.6, -26}, {-12, 0.8, 12}, {24, 0.8, -12}, {6, 1.05, 0}} do
            crystal(point[1], 178, point[2], point[3], c.magic)
        end
        face(c)
        hair(parted, c)
        rod("-38,178 6,184 46,178", 5, steel)
        gem(6, 184, 6, c.cloth)
    end,
    weapon = function(c)
        staff(76, steel)
        glow(0, 96, 44, c.magic, 0.7)
        shape(star(0, 96, 26, 26, 6, 0.4), c.magic)
        gem(0, 96, 7, white)
    end,
}

heroes.rowan = {
    a = {element = nature, skin = brown, hair = 0xe4ead8, eyes = 0x8fd83a, cloth = 0x3f6e34, trim = 0xb5d86a, metal = 0x8a5c34, shield = 0x7a5030, magic = 0x9cf04a, leaves = 0x56ad3c},
    b = {hair = 0x6a4630, eyes = 0xf0a030, cloth = 0x8a3222, trim = 0xffc45a, magic = 0xffb030, leaves = 0xe2562a},
    tilt = -14,
    back = function(c) shape(puff(-24, 60, 40, 44, 9), c.leaves) end,
    torso = armour,
    head = function(c)
        at(4, 0, 1, 0, both, function()
            for _, tine in ipairs{"44,204 38,232", "60,214 86,216", "26,178 44,204 64,218 70,246"} do rod(tine, 8, 0xe6cfa0) end
        end)
        face(c)
        beard("-36,120! -34,88 -8,66 14,50! 36,72 52,98 51,118! 36,108 14,110 -16,108", c)
        hair(parted, c)
        for i = 0, 6 do shape(spike(-46 + i * 16, 164 + 10 * math.sin(i / 2), -62 + i * 20, 184 + 14 * math.sin(i / 2), 18, 3), i % 2 == 0 and c.leaves or light(c.leaves)) end
    end,
    weapon = function(c)
        rod("0,-46 2,20 -3,60 12,84 6,104 -10,98", 9, wood)
        glow(-2, 84, 30, c.magic, 0.8)
        gem(-3, 84, 8, c.magic)
        shape(spike(10, 96, 32, 112, 14, 3), c.leaves)
    end,
    shield = function(c)
        at(-20, 50, 1, 0, shape, oval(0, 0, 29, 33), 0xdcb47a, function()
            for r = 7, 21, 7 do rim(oval(1, 0, r, r * 1.15), c.shield, 1.8) end
            rim(oval(0, 0, 29, 33), c.shield, 11)
        end)
    end,
}

heroes.kage = {
    a = {element = water, skin = fair, hair = 0x252a44, eyes = 0x48d8ff, cloth = 0x2a3562, trim = 0x7fb8ff, scarf = 0x38a0f0, hat = 0xd9b56a, belt = white, boots = 0x252a44, fierce = true},
    b = {hair = 0xf0f0f6, eyes = 0xf04848, cloth = 0xeeeae2, trim = 0xd8362f, scarf = 0xd8362f, hat = 0x34343f, belt = 0x252a44},
    tilt = -34,
    back = function(c) scarf(c.scarf) end,
    hair = function(c) shape("-40,156! -70,140 -80,100! -62,112! -58,90! -40,120!", c.hair) end,
    torso = function(c) tunic(c, function() line("-16,94 14,54", c.trim, 5); line("22,94 6,68", c.trim, 5) end) end,
    head = function(c)
        face(c)
        shape("-40,114! -10,108 16,114! 50,111! 42,94 12,82 -24,86", c.scarf)
        hair(fringe, c)
        shape("-86,150! -36,182 4,212! 46,182 92,152! 4,150", c.hat, function()
            for x = -60, 70, 26 do line({{4, 212}, {x, 148}}, dark(c.hat), 1.6) end
        end)
    end,
    weapon = function(c)
        line("1,20 0,70 -12,122", 0x8fe0ff, 20, 0.25)
        rod("0,-22 0,0", 6, c.hair)
        blade("-4,14! -5,70 -14,126! 0,106 5,66 4,14!", 0xdff0ff, c)
    end,
}

heroes.solenne = {
    a = {element = fire, skin = tanned, hair = 0xfff0c0, eyes = 0xe88a1e, cloth = white, trim = 0xe8562a, metal = 0xf8c840, shield = white, magic = 0xff6a2a, boots = 0xf8c840, wings = white, lashes = true},
    b = {hair = 0xc23a4a, cloth = 0x2a2438, trim = 0xffb030, metal = 0x5a5470, shield = 0x2a2438, boots = 0x5a5470, wings = 0x3a3350},
    tilt = -16,
    back = function(c) cape(c.trim) end,
    hair = function(c)
        glow(2, 164, 86, 0xffd24a, 0.6)
        flat(star(2, 164, 78, 78, 14, 0.8), 0xffc93a)
        flat(oval(2, 164, 60), 0xfff0a8)
        longHair(c, 76)
    end,
    torso = armour,
    head = function(c)
        face(c)
        hair(fringe, c)
        shape("-54,146! -38,184 6,197 46,183 59,150! 34,158 16,146! -8,158", c.metal, function() shine(26, 180, 12, 4, -20) end)
        shape("-36,140! -62,142 -78,162! -66,162! -86,186! -70,184! -80,214! -48,186 -34,160", c.wings)
        gem(16, 168, 7, c.magic)
    end,
    weapon = function(c)
        staff(80, white)
        shape("0,134! 12,98 0,80! -12,98", 0xfff0c0)
        rod("-13,80 13,80", 5, gold)
        shape("3,74! 38,66! 26,58! 36,46! 3,52!", c.trim)
    end,
    shield = function(c) kite(c, function() flat(star(0, 3, 20, 20, 8, 0.55), gold); gem(0, 3, 7, c.magic) end) end,
}

-- Layers, from back to front.

local function own(name) return function(hero, c) if hero[name] then hero[name](c) end end end

local layers = {
    {"back", 0, 90, own"back"},
    {"hair", 0, 150, own"hair"},
    {"far_leg", 12, 36, function(_, c) leg(c, 12) end},
    {"near_leg", -12, 36, function(_, c) leg(c, -13) end},
    {"torso", 0, 36, own"torso"},
    {"near_arm", -22, 80, function(hero, c)
        rod("-22,80 -29,66 -29,56", 13, c.cloth)
        pauldron(c, -25)
        own"shield"(hero, c)
        if not c.shield then shape(oval(-29, 52, 8), c.skin) end
    end},
    {"head", 2, 94, own"head"},
    {"eyes", 14, 122, function(_, c) eyes(c) end},
    {"arm", 22, 78, function(hero, c)
        rod("26,76 38,64 50,60", 13, c.cloth)
        at(54, 60, 1, hero.tilt or -24, hero.weapon, c)
        shape(oval(54, 60, 8.5), c.skin)
    end},
}

-- "wren" or "wren_b".
local function find(look)
    local name, isSecond = look:gsub("_b$", "")
    local hero = heroes[name]
    return hero, isSecond > 0 and setmetatable(hero.b, {__index = hero.a}) or hero.a
end

local function figure(look, only)
    for _, layer in ipairs(layers) do
        if not only or only:find(layer[1], 1, true) then layer[4](find(look)) end
    end
end

local function backdrop(look, x, y)
    local tone = select(2, find(look)).element
    fade(box(-width, -height / 2, width, height / 2), dark(tone, 0.15), dark(tone, 0.65))
    for turn = 0, 359, 30 do at(x, y, 1, turn, flat, poly"0,0 500,-60 500,60", 0xffffff, 0.07) end
    glow(x, y, math.min(width, height) * 0.8, light(tone, 0.6), 0.8)
end

local bust = "hair torso head eyes"
local pictures = {}

function pictures.layer(name, look)
    for _, layer in ipairs(layers) do
        if layer[1] == name then
            joint(layer[2], layer[3])
            layer[4](find(look))
        end
    end
end

-- Keeps the chin above the lowest third, where a card has its stars and its name.
function pictures.card(look)
    backdrop(look, 0, 20)
    at(-4, -92, 0.76, 0, figure, look)
end

-- A card to hold in the hand, in a golden frame.
function pictures.framed(look)
    local border = rounded(3 - width / 2, 3 - height / 2, width / 2 - 3, height / 2 - 3, 12)
    within(border, function()
        backdrop(look, 0, 20)
        at(-4, -height / 2, height / 245, 0, figure, look)
    end)
    rim(border, ink, 6); rim(border, gold, 3.5)
end

function pictures.icon(look)
    local r, bend = width / 2 - 2, width / 2 - 14
    local frame = {{-bend, r}, {bend, r}, {r, bend}, {r, -bend}, {bend, -r}, {-bend, -r}, {-r, -bend}, {-r, bend}}
    within(poly(frame), function()
        backdrop(look, 0, 0)
        at(-3, -width * 0.92, width / 154, 0, figure, look, bust)
    end)
    rim(frame, ink, 3)
end

function pictures.stone(look)
    local tone, r = select(2, find(look)).element, width / 2 - 4
    local cut = star(0, 0, r, r, 3, 1)
    shape(cut, tone, function()
        glow(0, 0, r * 1.2, light(tone, 0.8))
        at(-2, -width * 0.66, width / 215, 0, figure, look, bust)
        rim(cut, light(tone, 0.4), 9)
        flat(poly{{-r, r}, {r * 0.4, r}, {-r, -r * 0.1}}, 0xffffff, 0.2)
    end)
end

-- The stones of all heroes, with a part for each element.
function pictures.stones()
    local r = width / 2 - 4
    local cut = star(0, 0, r, r, 3, 1)
    shape(cut, 0xd8382e, function()
        flat(poly{{0, 0}, {0, r}, {-r, r}, {-r, -r / 2}}, 0x3f8fd8)
        flat(poly{{0, 0}, {-r, -r / 2}, {-r, -r}, {r, -r}, {r, -r / 2}}, 0x59b04a)
        glow(0, 0, r * 1.1, 0xffffff, 0.6)
        rim(cut, 0xfff0d0, 7)
        flat(poly{{-r, r}, {r * 0.4, r}, {-r, -r * 0.1}}, 0xffffff, 0.2)
    end)
    shape(star(0, 0, r * 0.56, r * 0.56, 5, 0.5), gold)
end

function pictures.banner(look)
    backdrop(look, 40, 0)
    at(40, -104, 0.74, 0, figure, look)
end

-- Slides in from the left edge when the hero uses a skill.
function pictures.cut(look)
    local w, h = width / 2, height / 2
    local band = poly{{-w - 9, h - 36}, {w - 6, h - 8}, {w - 70, -h + 30}, {-w - 9, -h + 6}}
    within(band, function()
        backdrop(look, -30, 0)
        local random = chance(3)
        for _ = 1, 14 do
            local x, y = random(-w, w), random(-h, h)
            line({{x, y}, {x + 110, y + 8}}, 0xffffff, random(1, 4), 0.35)
        end
        at(-50, -148, 1.04, 0, figure, look)
    end)
    rim(band, ink, 9)
    rim(band, gold, 4)
end

return pictures
