-- Monsters and bosses. Each stands on the origin and looks to the right; the rig turns it round.
-- The layers, from back to front: back (tail, wings), far and near (legs), body, head, limb (the one that strikes). A layer is
-- {x, y, draw}, where x and y are its joint. `crown` is where a king wears his crown.

local bone, gold, wood, steel, white, blood = 0xf1e8d0, 0xf6bb35, 0x96602f, 0xb4bfcc, 0xf8f6f0, 0x6e1a2c

-- Two, with angry brows.
local function eyes(x, y, size, colour)
    at(x, y, size, 0, both, function()
        shape(oval(15, 0, 9, 10), colour or white)
        line("26,13 6,6", ink, 4.5)
    end)
    for side = -1, 1, 2 do
        flat(oval(x + (side * 15 + 2.5) * size, y - 1.5 * size, 4 * size, 5.2 * size), ink)
        flat(oval(x + (side * 15 + 4) * size, y + 0.5 * size, 1.5 * size), 0xffffff)
    end
end

local function glare(x, y, size, colour)
    at(x, y, size, 0, both, function()
        flat("4,0! 26,11! 24,-5 12,-8", ink)
        glow(16, 0, 18, colour, 0.7)
        flat("9,-1! 22,6! 20,-3 14,-4", light(colour, 0.5))
    end)
end

local function maw(x, y, size)
    at(x, y, size, 0, function()
        local mouth = sym"0,3 20,6! 13,-9 0,-13"
        flat(mouth, blood)
        within(mouth, function()
            flat(oval(0, -14, 10, 6), 0xe8607a)
            both(function() flat(poly"6,6 16,7 11,-4", white) end)
        end)
        rim(mouth, ink, 2.2)
    end)
end

local function legs(colour, thickness, top, ...)
    local places = {...}
    return {(places[1] + places[#places]) / 2, top, function()
        for _, x in ipairs(places) do
            rod({{x, top}, {x - 2, thickness * 0.6}}, thickness, colour)
            at(x, 0, thickness / 14, 0, shape, "-10,1! -8,10 4,11 14,6 14,1!", dark(colour, 0.2))
        end
    end}
end

local function crawlers(colour, ...)
    local places = {...}
    return {0, 36, function()
        for _, x in ipairs(places) do rod({{x * 0.6, 38}, {x * 1.1, 30}, {x * 1.3, 4}}, 7, colour) end
    end}
end

local function batWing(colour, ribs)
    shape("0,0! 26,42 62,58! 96,20! 74,22 66,-2! 48,6 34,-18! 20,-8", colour, function()
        for _, tip in ipairs{"96,20", "66,-2", "34,-18"} do line("62,58 " .. tip, ribs, 3) end
    end)
    rod("0,0 26,42 62,58", 5, ribs)
end

local function skull(x, y, size, colour)
    at(x, y, size, 0, function()
        shape(sym"0,36 30,26 37,-2 22,-20! 20,-34! 0,-36", bone)
        glare(3, -2, 1.05, colour)
        flat(poly"3,-12 7,-20 -1,-20", ink)
        for tooth = -11, 15, 8.5 do line({{tooth, -26}, {tooth, -35}}, ink, 2) end
    end)
end

local function claw(x, y, size, turn, colour)
    at(x, y, size, turn, shape, "-14,0 -8,22 14,30 38,14! 12,10! 32,-6! 12,-18 -6,-14", colour)
end

local function fist(x, y, radius, colour, nails)
    if nails then for i = -1, 1 do shape(spike(x + i * radius * 0.55, y - radius * 0.6, x + i * radius * 0.7 + 6, y - radius * 1.6, radius * 0.45), nails) end end
    shape(oval(x, y, radius), colour)
end

local m = {}

m.slime = {crown = {4, 96},
    body = {0, 0, function()
        shape("0,1 48,4 62,26 46,68 14,92 -6,116! -16,90 -48,64 -62,24 -48,4", 0x6fd648, function()
            flat(oval(-28, 28, 8), 0xffffff, 0.25); flat(oval(-40, 44, 4), 0xffffff, 0.25); shine(24, 74, 12, 5, -40)
        end)
        eyes(16, 48, 1); maw(18, 24, 0.7)
    end}}

m.boar = {crown = {34, 104},
    back = {-54, 62, function() rod("-54,62 -70,70 -72,82 -64,80", 4, 0x8a5a3a) end},
    far = legs(0x6a432c, 15, 36, -22, 36), near = legs(0x8a5a3a, 16, 36, -38, 18),
    body = {0, 50, function()
        shape(poly"-48,80 -44,106 -28,94 -18,118 -4,100 10,120 20,98 34,108 30,70", 0x46291e)
        shape(oval(-8, 60, 54, 40), 0x8a5a3a, function() for x = -40, -8, 16 do line({{x, 92}, {x - 5, 66}}, 0xc79a68, 5) end end)
    end},
    head = {24, 62, function()
        shape(spike(20, 88, 6, 118, 22), 0x8a5a3a)
        shape("8,62 20,94 52,96 76,66 76,38 40,28", 0x9c6844)
        shape(oval(76, 50, 14, 16), 0xf0a096); flat(oval(73, 50, 2.5, 5), ink); flat(oval(82, 50, 2.5, 5), ink)
        shape(spike(50, 36, 62, 70, 12, -8), bone)
        eyes(48, 76, 0.72)
    end}}

m.shroom = {crown = {0, 136},
    far = legs(0xe0cda4, 13, 24, 16), near = legs(0xf3e3bf, 13, 24, -14),
    body = {0, 20, function() shape(sym"0,90 26,84 34,36 24,16 0,13", 0xf3e3bf); eyes(7, 54, 0.85); line("-2,30 8,35 18,30", ink, 3) end},
    head = {0, 76, function()
        shape(sym"0,142 44,128 70,88 56,72 0,74", 0xdc3b35, function()
            for _, spot in ipairs{{-38, 104, 13}, {4, 122, 12}, {42, 98, 14}, {-4, 88, 7}} do flat(oval(spot[1], spot[2], spot[3], spot[3] * 0.8), white) end
        end)
    end}}

m.wolf = {crown = {40, 122},
    back = {-46, 62, function() shape("-42,52! -74,56 -92,104! -66,86 -42,74!", 0x7f8ca3, function() flat(oval(-92, 104, 22), white) end) end},
    far = legs(0x5d6880, 12, 48, -22, 34), near = legs(0x7f8ca3, 13, 48, -38, 16),
    body = {0, 56, function() shape("-52,58 -34,82 20,90 42,62 22,36 -30,40", 0x7f8ca3); shape(star(26, 66, 26, 32, 7, 0.75), 0xdfe6f0) end},
    head = {28, 80, function()
        shape(spike(50, 110, 58, 146, 22), 0x5d6880); shape(spike(24, 108, 16, 146, 26), 0x7f8ca3)
        shape("4,84! 18,114 48,120 66,100! 92,92 88,74 50,64 22,68", 0x7f8ca3, function() flat(oval(70, 70, 36, 16), 0xdfe6f0) end)
        flat(oval(90, 90, 7, 6), ink); line("86,76 62,76 52,82"); flat(poly"66,76 74,76 70,66", white)
        eyes(46, 99, 0.66, 0xffe066)
    end}}

m.crab = {crown = {0, 80},
    back = {-40, 50, function() rod("-40,50 -62,66", 9, 0xe8583a); claw(-66, 82, 0.85, 100, 0xe8583a) end},
    far = crawlers(0xb8402c, -44, 32), near = crawlers(0xe8583a, -32, 44),
    body = {0, 40, function()
        rod("-8,70 -10,94", 6, 0xe8583a); rod("20,70 22,94", 6, 0xe8583a)
        shape(sym"0,80 38,72 58,50! 40,26 0,20", 0xe8583a, function() flat(oval(4, 22, 40, 16), 0xffdcb0); shine(26, 66, 10, 4, -20) end)
        eyes(6, 98, 1); maw(8, 48, 0.6)
    end},
    limb = {44, 48, function() rod("44,48 64,60", 10, 0xe8583a); claw(72, 74, 1.15, 50, 0xf06a44) end}}

m.jelly = {crown = {0, 138},
    far = {0, 76, function() for x = -22, 30, 26 do rod({{x, 76}, {x - 8, 54}, {x + 4, 36}, {x - 6, 18}}, 6, 0x9a6ae0) end end},
    near = {0, 76, function() for x = -34, 20, 26 do rod({{x, 76}, {x + 6, 56}, {x - 6, 40}, {x + 2, 26}}, 7, 0xf0a0e0) end end},
    body = {0, 90, function()
        shape(sym"0,142 38,128 52,90 54,72! 40,68 28,74! 14,66 0,72!", 0xc58cf5, function() shine(22, 124, 13, 5, -30) end)
        eyes(10, 98, 0.85)
    end}}

m.scorpion = {crown = {32, 72},
    back = {-36, 44, function()
        for i, at in ipairs{{-46, 50}, {-62, 68}, {-66, 92}, {-56, 114}, {-36, 126}} do shape(oval(at[1], at[2], 16 - i), 0xd9902e) end
        shape(spike(-28, 128, 4, 108, 18, 8), 0x8a2a6a)
    end},
    far = crawlers(0x9a5f1e, -34, 0, 26), near = crawlers(0xd9902e, -24, 12),
    body = {0, 40, function() shape(oval(-6, 44, 42, 23), 0xd9902e, function() for x = -30, 6, 14 do line({{x, 68}, {x - 5, 44}, {x, 20}}, 0x8a5218, 2.5) end end) end},
    head = {20, 44, function() shape(oval(32, 50, 27, 24), 0xe8a640); eyes(36, 54, 0.68) end},
    limb = {30, 32, function() rod("30,30 58,22", 8, 0xd9902e); claw(68, 26, 0.85, 10, 0xc9642a) end}}

m.cactus = {crown = {0, 134},
    back = {-24, 62, function() rod("-24,62 -50,66 -54,98", 19, 0x3f9448) end},
    far = legs(0x3f9448, 14, 22, 14), near = legs(0x54b058, 14, 22, -14),
    body = {0, 20, function()
        for y = 30, 120, 18 do both(function() line({{26, y}, {40, y + 6}}, 0xfff2c0, 2.4) end) end
        shape(sym"0,138 24,126 31,80 28,28 0,14", 0x54b058, function() for x = -16, 16, 16 do line({{x, 14}, {x * 1.1, 80}, {x * 0.7, 138}}, 0x2f7a3c, 2) end end)
        shape(star(-18, 132, 15, 15, 6, 0.6, true), 0xff6f9c); flat(oval(-18, 132, 4), gold)
        eyes(5, 96, 0.8); maw(6, 68, 0.65)
    end},
    limb = {26, 54, function() rod("28,52 54,56 60,86", 19, 0x54b058); for x = 52, 70, 9 do line({{x, 96}, {x * 1.3 - 18, 108}}, 0xfff2c0) end end}}

m.frog = {crown = {14, 104},
    far = legs(0x2c8a7a, 12, 30, 44),
    body = {0, 20, function()
        shape(oval(36, 92, 18), 0x3fb59a); shape(oval(0, 92, 19), 0x3fb59a)
        shape("-54,24 -40,70 10,92 56,78 66,48 42,12 -20,6", 0x3fb59a, function()
            flat(oval(34, 20, 36, 28), 0xf3efb0); flat(oval(-26, 62, 8), 0xf0803a); flat(oval(-10, 50, 5), 0xf0803a)
        end)
        eyes(18, 94, 1.15, 0xffe066); line("4,62 30,54 64,60", ink, 3)
        shape("-58,22 -42,46 -16,34 -18,12! 4,2! -46,2", 0x35a088)
    end},
    limb = legs(0x3fb59a, 12, 36, 18)}

m.wasp = {crown = {32, 126},
    back = {0, 104, function()
        for _, wing in ipairs{"0,104! -44,128 -52,160 -18,146", "4,104! -8,146 8,170 20,140"} do flat(wing, 0xdff4ff, 0.75); rim(wing, 0x5a7a96, 2) end
    end},
    body = {0, 84, function()
        shape(spike(-34, 48, -26, 14, 12), steel)
        shape("-2,88 -30,100 -56,76 -38,42 -10,56", 0xffcb2e, function() line("-60,88 -6,66", ink, 9); line("-60,66 -14,48", ink, 9) end)
        for x = 2, 18, 14 do line({{x, 76}, {x + 8, 62}, {x + 2, 52}}, ink, 4) end
        shape(oval(6, 88, 18), 0x5a3a26)
    end},
    head = {16, 94, function() line("28,122 30,142 42,148", ink, 3); line("44,120 54,136 66,136", ink, 3); shape(oval(34, 102, 27, 25), 0xffcb2e); eyes(38, 104, 0.75, 0xff8a70); maw(40, 87, 0.4) end}}

m.snowman = {crown = {2, 160},
    back = {-30, 60, function() rod("-30,60 -64,80", 5, wood); rod("-54,74 -58,92", 4, wood) end},
    body = {0, 10, function() shape(oval(0, 40, 44, 39), 0xeef6ff); for y = 26, 54, 14 do flat(oval(14, y, 4), ink) end end},
    head = {0, 74, function()
        shape(oval(4, 100, 34, 30), 0xeef6ff)
        shape("-28,82 4,74 34,82 30,70 2,64! -14,66! -22,42! -36,48! -28,68", 0xd8362f)
        shape(poly"-28,120 34,126 26,162 -22,158", 0x64748c, function() line("-28,127 34,133", steel, 5) end)
        glare(10, 106, 0.8, 0x4fc0ff); shape(spike(16, 94, 56, 90, 12), 0xff8a2a)
    end},
    limb = {34, 56, function() rod("34,56 64,62", 5, wood); crystal(64, 52, 1, -20, 0x9fe4ff) end}}

m.penguin = {crown = {2, 132},
    far = legs(0xf09a2a, 12, 16, 18), near = legs(0xffae3a, 12, 16, -12),
    body = {0, 14, function()
        shape(sym"0,124 30,112 42,56 32,18 0,10", 0x2f3c5c, function() flat(oval(12, 46, 28, 36), white); flat(oval(12, 90, 26, 18), white) end)
        shape(spike(-30, 74, -56, 36, 20, -6), 0x2f3c5c)
        both(function() shape(spike(26, 114, 48, 146, 13, -8), bone) end)
        shape("-34,104! -22,128 0,134 24,128 35,106!", steel)
        eyes(12, 92, 0.7); shape("12,82! 32,84 48,76! 28,70", 0xffae3a)
    end},
    limb = {34, 66, function() rod("54,16 62,112", 5, wood); shape(spike(62, 108, 65, 142, 16), 0x9fe4ff); shape(spike(32, 68, 66, 54, 18, 4), 0x2f3c5c) end}}

m.bat = {crown = {2, 124},
    back = {-16, 92, function() at(-16, 92, -0.8, 0, batWing, 0xa8487a, 0x4f3470) end},
    body = {0, 90, function()
        both(function() shape(spike(16, 112, 30, 152, 24), 0x65448e); rod("10,64 12,50", 4, 0x4f3470) end)
        shape(puff(0, 92, 36, 36, 10), 0x65448e); eyes(4, 98, 0.78, 0xffe066); maw(5, 77, 0.6)
    end},
    limb = {26, 92, function() at(28, 90, 0.7, 0, batWing, 0xa8487a, 0x4f3470) end}}

m.beetle = {crown = {40, 70},
    far = crawlers(0x25304a, -38, -4, 28), near = crawlers(0x3a486a, -28, 14),
    body = {0, 36, function()
        crystal(-36, 66, 0.7, 30, 0xff8fe0); crystal(8, 76, 0.65, -14, 0x7fe8ff); crystal(-14, 76, 1, 8, 0x7fe8ff)
        shape("-58,30! -46,70 -8,86 28,70 36,28! -10,24", 0x3568b8, function() shine(6, 70, 14, 4, -20); line("-58,34 -10,28 36,32", 0x7fe8ff, 5) end)
    end},
    head = {26, 42, function() shape(spike(56, 52, 82, 108, 18, -14), 0x9fb4d8); shape(oval(42, 46, 25, 23), 0x3a486a); glare(46, 48, 0.7, 0x7fffe0) end}}

m.skeleton = {crown = {4, 152},
    back = {-18, 76, function() rod("-18,76 -32,56", 6, bone); shape(oval(-34, 54, 22, 24), wood, function() rim(oval(-34, 54, 22, 24), 0x6a7280, 8) end); gem(-34, 54, 6, steel) end},
    far = legs(0xd0c6ac, 8, 38, 12), near = legs(bone, 8, 38, -10),
    body = {0, 36, function()
        rod("0,40 0,88", 7, bone)
        for y = 58, 80, 11 do rod({{-17, y + 2}, {0, y - 2}, {17, y + 2}}, 5, bone) end
        shape(poly"-20,46 20,46 24,24 10,30 2,20 -8,30 -24,24", 0x7a2f3a)
    end},
    head = {0, 88, function() skull(3, 120, 0.98, 0xff6a3a) end},
    limb = {18, 76, function()
        rod("18,76 34,62 48,62", 6, bone)
        at(50, 60, 1, -24, function() shape(poly"-6,10 -7,40 -2,45 -7,50 -6,70 0,82 7,70 6,10", 0xa9a296); rod("-12,10 12,10", 4, wood); rod("0,-10 0,8", 5, wood) end)
    end}}

m.ghost = {crown = {6, 144},
    back = {-26, 86, function() shape(spike(-26, 86, -62, 70, 24, -8), 0xc4e4f0) end},
    body = {0, 80, function()
        glow(0, 90, 84, 0x8fe8ff, 0.35)
        shape("6,148 42,128 46,80 34,36! 20,48! 4,26! -10,44! -56,22! -38,64 -34,124", 0xe4f6fb)
        glare(12, 108, 0.95, 0x48d8ff); flat(oval(14, 80, 8, 12), ink)
    end},
    limb = {38, 84, function() shape(spike(36, 84, 74, 80, 22, 8), 0xe4f6fb); line("68,80 68,66"); glow(68, 52, 30, 0x7fffc0); shape(poly"60,66 76,66 79,42 57,42", 0xb8ffd8) end}}

m.imp = {crown = {4, 134},
    back = {-14, 66, function()
        rod("-12,36 -42,28 -58,48", 5, 0xd8402f); shape(spike(-56, 44, -66, 66, 18), 0x5a1c30)
        at(-14, 66, -0.62, 0, batWing, 0x8a2a4a, 0x5a1c30)
    end},
    far = legs(0xa82f26, 11, 32, 12), near = legs(0xd8402f, 11, 32, -10),
    body = {0, 32, function() shape(oval(0, 52, 23, 28), 0xd8402f, function() flat(oval(7, 46, 12, 16), 0xffb070) end) end},
    head = {0, 76, function()
        at(4, 0, 1, 0, both, function() shape(spike(20, 124, 36, 160, 15, -8), 0x3a2430); shape(spike(30, 102, 58, 116, 18), 0xd8402f) end)
        shape(oval(4, 104, 37, 31), 0xe84c36); eyes(9, 108, 0.82, 0xffe066); maw(10, 88, 0.75)
    end},
    limb = {18, 64, function()
        rod("44,14 56,112", 4, 0x3a2430); rod("44,130 45,112 56,106 67,110 71,127", 4, steel); rod("56,108 59,136", 4, steel); rod("18,64 48,56", 9, 0xd8402f)
    end}}

m.ember = {crown = {2, 112},
    body = {0, 30, function()
        glow(0, 70, 86, 0xff7a1e, 0.5)
        at(0, 18, 1.4, 0, flame, 0xf0481e, 0xffc93a)
        at(8, 62, 0.95, 0, both, function() flat("4,0! 26,11! 23,-7 12,-9", 0x5a1408) end)
        maw(8, 40, 0.6)
    end},
    back = {-30, 50, function() at(-58, 40, 0.36, 10, flame, 0xf0481e, 0xffc93a) end},
    limb = {30, 50, function() at(62, 44, 0.42, -10, flame, 0xf0481e, 0xffc93a) end}}

m.eye = {crown = {0, 142},
    back = {0, 110, function()
        for _, stalk in ipairs{{-58, 140}, {-26, 164}, {44, 156}} do
            rod({{stalk[1] * 0.4, 116}, {stalk[1] * 0.9, stalk[2] - 22}, stalk}, 6, 0x7a3fb0); gem(stalk[1], stalk[2], 8, 0xffe066); flat(oval(stalk[1] + 2, stalk[2], 2, 5), ink)
        end
    end},
    near = {0, 64, function() for x = -24, 24, 16 do shape(spike(x, 68, x * 1.3 - 8, 18 + math.abs(x) / 2, 14, 7), 0x7a3fb0) end end},
    body = {0, 96, function()
        shape(oval(0, 98, 46, 45), 0x9350d0)
        shape("-20,102! 10,126 42,104! 12,84", white, function() gem(15, 104, 15, 0x2fd0b0); flat(oval(16, 104, 4, 12), ink) end)
        line("-22,122 10,126 42,116", ink, 5); maw(10, 70, 0.75)
    end}}

m.goblin = {crown = {4, 132},
    back = {-16, 64, function() rod("-16,64 -30,44", 10, 0x7aa838) end},
    far = legs(0x62882c, 11, 30, 12), near = legs(0x7aa838, 11, 30, -11),
    body = {0, 30, function() shape("-20,78! 20,78! 27,24! 12,30! 2,20! -10,30! -26,24!", 0x8a5a34, function() line("-26,44 28,44", 0x46291e, 7) end) end},
    head = {0, 76, function()
        at(4, 0, 1, 0, both, function() shape(spike(28, 102, 72, 124, 26, -4), 0x8fbf42) end)
        shape(oval(4, 102, 37, 31), 0x8fbf42)
        shape("-33,112! -20,134 6,138 30,130 40,114! 4,120", 0xc8382f)
        eyes(10, 105, 0.76, 0xffe066); maw(10, 84, 0.66); shape(spike(12, 96, 34, 92, 10), 0x7aa838)
    end},
    limb = {18, 64, function()
        rod("18,64 44,52", 10, 0x8fbf42)
        at(46, 50, 1, -28, function() shape(spike(8, 50, 26, 54, 8), bone); shape("-4,-10! -12,52 0,70 13,52 4,-10!", wood) end)
        shape(oval(46, 52, 7), 0x8fbf42)
    end}}

-- Bosses, about 200 high before they are enlarged.

m.ogre = {
    back = {-44, 122, function() rod("-44,122 -70,92 -68,66", 26, 0x86a04a); fist(-68, 58, 17, 0x86a04a) end},
    far = legs(0x6f8a3c, 27, 50, 26), near = legs(0x93ad52, 28, 50, -24),
    body = {0, 46, function()
        shape(sym"0,152 44,142 58,100 54,58 0,38", 0x9db858, function() flat(oval(10, 78, 36, 30), 0xd2dc92); line("-46,142 50,66", 0x5a3622, 10); flat(oval(14, 72, 2.5), ink) end)
        shape("-54,62! 0,54 55,62! 52,36! 34,42! 18,22! 0,38! -22,24! -36,42! -54,36!", 0x9a6234); skull(8, 55, 0.3, 0x000000)
        for i = 0, 2 do shape(spike(-56 + i * 13, 140 + i * 4, -72 + i * 17, 166 + i * 6, 11), bone) end
        shape("-70,122! -60,146 -36,154 -22,138!", 0x6a7280)
    end},
    head = {10, 138, function()
        shape(spike(14, 186, 18, 216, 16, -3), bone); shape(spike(-14, 164, -36, 178, 16), 0x9db858)
        shape("-20,146 -14,180 14,192 42,180 52,144 16,126", 0xa9c462); eyes(20, 167, 0.7, 0xffe066); maw(20, 143, 1.05)
        shape(spike(2, 134, -1, 158, 9), bone); shape(spike(38, 134, 42, 158, 9), bone); shape(oval(22, 155, 7, 5), 0x93ad52)
    end},
    limb = {44, 122, function()
        rod("46,120 64,96 80,88", 25, 0x9db858)
        at(84, 86, 1, -12, function()
            for y = 54, 98, 22 do both(function() shape(spike(12, y, 32, y + 5, 10), steel) end) end
            shape("-5,-24! -12,40 -20,92 0,114 20,92 12,40 5,-24!", wood, function() line("-20,44 20,44", 0x555c68, 7) end)
        end)
        fist(84, 86, 16, 0xa9c462)
    end}}

local function leaves(colour, ...)
    for i, bunch in ipairs{...} do shape(puff(bunch[1], bunch[2], bunch[3], bunch[3] * 0.78, 9), i % 2 == 0 and light(colour, 0.18) or colour) end
end

m.treant = {eyes = 136,
    back = {-34, 112, function() rod("-34,112 -66,100 -82,66", 15, 0x6a452a); rod("-74,86 -96,82", 7, 0x6a452a); rod("-78,74 -68,52", 7, 0x6a452a) end},
    far = legs(0x5c3b24, 26, 44, 24), near = legs(0x7d5332, 28, 44, -22),
    body = {0, 40, function()
        shape("-46,170! -38,110 -48,36! -22,42! -4,26! 18,42! 48,34! 40,110 50,170!", 0x85593a, function()
            for x = -30, 36, 16 do line({{x, 170}, {x + 5, 130}, {x - 3, 84}, {x + 3, 30}}, 0x4f321f, 2, 0.6) end
            flat(puff(-34, 56, 24, 18), 0x6aa83c)
        end)
        glare(8, 124, 1.25, 0xffc93a); flat(poly"-18,96 -6,102 2,92 12,103 22,93 34,100 28,72 16,80 8,68 -2,80 -12,72", ink); glow(8, 86, 18, 0xffa030, 0.6)
    end},
    head = {0, 150, function() leaves(0x4f9a3c, {-52, 170, 36}, {54, 172, 36}, {-24, 200, 40}, {28, 202, 38}, {2, 174, 36}) end},
    limb = {38, 112, function()
        for _, twig in ipairs{"84,104 110,116", "84,100 112,92", "80,102 92,76"} do rod(twig, 7, 0x85593a) end
        rod("40,112 62,94 86,102", 16, 0x85593a); leaves(0x4f9a3c, {62, 112, 13})
    end}}

local function tentacle(points, colour)
    local list = path(points)
    for _, pass in ipairs{{ink, 2 * edge}, {dark(colour, 0.2), 0}, {colour, -7}} do
        for i = 1, #list - 1 do line({list[i], list[i + 1]}, pass[1], math.max(2, 27 - i * 3.4 + pass[2])) end
    end
    for i = 2, #list - 1 do flat(oval(list[i][1] + 2, list[i][2] - 2, 5 - i * 0.4), 0xffe0ea) end
end

m.kraken = {eyes = 130,
    back = {-30, 40, function() tentacle("-30,40 -62,42 -84,62 -90,90 -84,114 -92,132 -104,134", 0x9a3f96) end},
    far = {0, 50, function() tentacle("14,50 34,22 58,12 78,14 90,26", 0x8a3688); tentacle("-20,50 -42,20 -66,12 -86,16 -96,28", 0x8a3688) end},
    near = {0, 50, function() tentacle("-12,54 -18,26 -32,12 -48,10", 0xc055b0); tentacle("14,54 14,26 26,12 44,9", 0xc055b0) end},
    body = {0, 56, function()
        shape("-8,198 40,182 56,136 46,92 50,62 4,46 -42,62 -44,94 -62,140 -48,182", 0xc95cb8, function()
            for _, spot in ipairs{{-32, 160, 10}, {-12, 178, 6}, {-42, 134, 6}} do flat(oval(table.unpack(spot)), 0xf5a8e0) end
            shine(28, 166, 14, 5, -50)
        end)
        eyes(10, 104, 1.3, 0xffe066); maw(12, 72, 0.85)
        shape(poly"-28,188 -38,218 -18,206 -6,230 6,206 26,216 18,188", gold); gem(-5, 200, 6, 0x4fd0ff)
    end},
    limb = {40, 56, function() tentacle("40,56 68,56 88,76 92,104 84,128 92,148 106,150", 0xc95cb8) end}}

local function wraps(left, bottom, right, top)
    return function() for y = bottom, top, 11 do line({{left, y + (y % 3) * 4}, {right, y + 8 - (y % 2) * 12}}, 0x8f7f5c, 1.6) end end
end

m.mummy = {
    back = {-30, 116, function() shape("-24,126! -60,70 -70,14! -44,24! -20,12! 10,120!", 0x27479a); rod("-32,116 -54,92 -46,72", 16, 0xd9cba4) end},
    far = legs(0xbfb088, 19, 56, 17), near = legs(0xe4d7b2, 20, 56, -16),
    body = {0, 52, function()
        shape(sym"0,134 36,126 28,84 30,54 0,48", 0xe4d7b2, wraps(-40, 50, 40, 130))
        shape(poly"-31,68 31,68 38,36 -38,36", white); shape(poly"-4,68 16,68 12,26 0,26", 0x27479a); rod("-30,68 30,68", 7, gold)
        shape("-34,128! 0,132 36,128! 24,106 2,98 -22,106", gold, function() line("-28,120 2,106 30,120", 0x2fc0b0, 6) end)
    end},
    head = {2, 132, function()
        at(4, 0, 1, 0, shape, sym"0,206 32,198 54,150 40,118! 26,118! 0,140", gold, function() for y = 124, 200, 15 do line({{-60, y}, {60, y}}, 0x27479a, 7) end end)
        shape(oval(8, 156, 27, 29), 0xe4d7b2, wraps(-24, 130, 40, 184)); flat("-16,166! 34,168! 34,152! -16,150!", ink); glare(10, 158, 0.8, 0x4fffd0)
        rod("-18,180 8,184 34,180", 6, gold); shape("8,182! 16,200 8,212 0,200", 0x2fc0b0)
    end},
    limb = {32, 116, function()
        rod("68,14 76,166", 6, gold); rod("62,164 90,164", 6, gold); glow(77, 184, 32, 0x4fffd0, 0.7); rod("76,166 66,186 77,200 88,186 76,166", 5, gold)
        rod("34,116 52,98 70,100", 16, 0xe4d7b2); fist(72, 100, 10, 0xe4d7b2)
    end}}

m.serpent = {
    back = {-56, 24, function() shape("-50,10! -90,26 -98,84! -78,46 -50,38!", 0x3f9a58); shape(spike(-96, 74, -100, 104, 16), 0xb45ad8) end},
    body = {0, 10, function()
        for _, coil in ipairs{{-4, 22, 72, 22}, {-8, 50, 56, 19}} do
            shape(oval(table.unpack(coil)), 0x48ad62, function() for x = -56, 56, 22 do flat(star(x, coil[2] + 6, 7, 9, 2, 1), 0x25603f) end end)
        end
    end},
    head = {0, 56, function()
        shape("14,200 56,176 62,136 26,92! -14,92! -46,136 -32,180", 0x8a45b8, function() flat(oval(-26, 146, 8, 13), gold); flat(oval(48, 136, 6, 11), gold) end)
        shape("-22,56! -16,96 -10,150! 30,150! 26,100 24,56! 0,50", 0x48ad62, function()
            flat(box(2, 40, 40, 160), 0xf0e6a0); for y = 60, 150, 11 do line({{2, y}, {34, y + 2}}, 0xa89a58, 1.8) end
        end)
        shape("10,156! 66,152! 60,130 30,130", blood); line("40,140 76,134 88,140", 0xff5a7a, 3); line("76,134 86,126", 0xff5a7a, 3)
        shape(spike(62, 156, 60, 134, 8), white); shape(spike(42, 156, 41, 136, 8), white)
        shape("-14,164 2,192 40,194 74,172 70,154 24,152 0,146", 0x54bd6e); eyes(32, 176, 0.8, 0xffe066); flat(oval(66, 166, 2), ink)
    end}}

m.yeti = {
    back = {-46, 128, function() rod("-46,128 -76,96 -76,58", 30, 0xcddcec); fist(-76, 42, 18, 0x6f9fcf, bone) end},
    far = legs(0xb9cbe0, 30, 44, 26), near = legs(0xe6effa, 31, 44, -26),
    body = {0, 44, function()
        crystal(-44, 140, 0.9, 34, 0x9fe4ff); crystal(-24, 152, 0.8, 14, 0x9fe4ff)
        shape(star(0, 98, 68, 70, 15, 0.88), 0xf0f6fd, function() flat(oval(10, 80, 32, 32), 0xa9c8e8) end)
    end},
    head = {12, 132, function()
        at(16, 0, 1, 0, both, function() shape(spike(26, 172, 54, 208, 18, -16), 0x55627e) end)
        shape(star(16, 152, 46, 44, 11, 0.84), 0xf8fbff); shape(oval(20, 148, 29, 27), 0x6f9fcf); eyes(21, 158, 0.7); maw(21, 137, 1)
    end},
    limb = {50, 122, function() rod("52,120 78,96 84,66", 30, 0xf0f6fd); shape(star(84, 66, 23, 14, 7, 0.75), 0xf0f6fd); fist(86, 46, 19, 0x6f9fcf, bone) end}}

local function rock(points, colour, crack)
    shape(poly(points), colour, function() if crack then line(poly(crack), 0x7fe8ff, 6, 0.35); line(poly(crack), 0xd8faff, 2) end end)
end

m.golem = {
    back = {-52, 130, function() rock("-84,120 -56,118 -56,78 -84,76", 0x8f8478); rock("-98,80 -54,84 -48,44 -66,30 -96,40", 0x9c9080) end},
    far = {24, 52, function() rock("8,56 42,56 52,2 8,2", 0x8f8478) end},
    near = {-24, 52, function() rock("-44,56 -8,56 -2,2 -50,2", 0xb0a490, "-30,44 -22,30 -30,18") end},
    body = {0, 50, function()
        crystal(-54, 146, 1.1, 26, 0xd07fff); crystal(-32, 152, 0.8, 6, 0x7fe8ff); crystal(52, 148, 0.85, -24, 0xd07fff)
        rock("-36,76 36,76 32,46 -34,46", 0x8f8478); rock("-60,150 56,152 62,112 36,68 -36,68 -62,110", 0xc4b8a0, "-40,130 -20,112 8,108 28,88 24,72")
        rock("-88,122 -80,152 -46,160 -36,130 -56,112", 0xd6cbb2); glow(8, 108, 38, 0x7fe8ff); shape(star(8, 108, 14, 19, 2, 1), 0xa8f4ff)
    end},
    head = {10, 146, function() crystal(10, 180, 0.55, 0, 0x7fe8ff); rock("-16,142 -18,174 -4,186 30,186 42,172 38,140 12,134", 0xd6cbb2); glare(14, 162, 0.85, 0x7fe8ff) end},
    limb = {54, 130, function()
        rock("58,122 84,124 88,82 62,80", 0xb0a490); rock("44,146 76,154 92,126 54,112", 0xd6cbb2); rock("54,86 98,90 108,50 90,30 56,40", 0xc4b8a0, "70,80 82,62 76,44")
    end}}

m.lich = {
    back = {-28, 128, function() shape(spike(-26, 128, -72, 96, 34, 6), 0x33285c); glow(-76, 116, 34, 0x6fff9a, 0.7); at(-76, 102, 0.4, 0, flame, 0x2fc878, 0xd0ffb0) end},
    body = {0, 100, function()
        glow(0, 40, 70, 0x6fff9a, 0.3)
        shape("-32,142! 32,142! 40,80 52,22! 32,36! 20,10! 2,32! -18,8! -30,34! -60,16! -42,80", 0x453678, function()
            flat(poly"-2,140 16,140 22,10 -6,10", 0x8a2a4a); line("-2,140 -6,10", gold, 2.5); line("16,140 22,10", gold, 2.5)
        end)
        both(function() shape(poly"10,134 46,120 58,150 44,144 46,176 26,152", 0x33285c) end); gem(7, 116, 8, 0x6fff9a)
    end},
    head = {2, 138, function()
        skull(5, 162, 0.8, 0x6fff9a)
        shape("-24,180! -26,208 5,238! 35,208 33,180! 5,184", 0xd8d2e8, function() line("-26,184 5,188 35,184", gold, 8); line("5,188 5,236", gold, 7) end); gem(5, 204, 5, 0x6fff9a)
    end},
    limb = {32, 124, function()
        rod("66,24 76,204", 5, 0x3a2a30); shape("72,206! 104,202 126,162! 100,184 72,188!", 0xc8f0dc); gem(75, 198, 6, 0x6fff9a)
        shape(spike(66, 108, 28, 128, 30, 3), 0x453678); fist(71, 110, 8, bone)
    end}}

m.dragon = {
    back = {-14, 110, function() at(8, 116, -1, -38, batWing, 0xc9702e, 0x6e1c22); at(-16, 108, -1.2, -6, batWing, 0xf0923a, 0x8f2428) end},
    far = legs(0x8f2428, 22, 46, 30), near = legs(0xc8352f, 27, 46, -22),
    body = {0, 50, function()
        shape(spike(-98, 48, -112, 80, 22), 0x3a2430); shape("-30,36! -78,20 -104,54! -74,44 -36,76!", 0xb82f2c)
        for i = 0, 3 do shape(spike(-44 + i * 12, 84 + i * 15, -64 + i * 13, 98 + i * 17, 15), 0x3a2430) end
        shape("-48,60 -30,106 0,150! 36,146! 38,110 48,68 24,34 -24,32", 0xd23c32, function()
            flat("24,150! 14,100 6,60 20,28! 60,40! 60,150!", 0xffd48a); for y = 44, 140, 13 do line({{12 + y / 14, y}, {52, y + 3}}, 0xc08a48, 1.8) end
        end)
    end},
    head = {18, 140, function()
        shape(spike(24, 182, 6, 222, 13, -6), 0xd9cba4); shape(spike(6, 176, -30, 210, 17, -8), bone)
        shape("14,150! 80,150! 76,132 40,128", 0xb82f2c); flat("30,152! 78,152! 72,139 44,138", blood); glow(72, 146, 22, 0xffb030)
        for x = 46, 78, 11 do flat(spike(x, 154, x, 141, 7), white) end
        shape("-8,160 4,186 38,190 56,176! 86,172 88,154 40,151 12,140", 0xe0483a); eyes(34, 172, 0.7, 0xffe066); flat(oval(79, 165, 2.6), ink)
    end},
    limb = {26, 98, function() rod("26,98 48,84 64,90", 14, 0xd23c32); for i = -1, 1 do shape(spike(66, 90 + i * 5, 84, 86 + i * 11, 7, 2), bone) end end}}

m.demon = {
    back = {0, 126, function() both(function() at(20, 124, 1.08, 16, batWing, 0x8a2060, 0x2c1a3c) end) end},
    far = legs(0x2c2040, 22, 58, 22), near = legs(0x40305c, 23, 58, -20),
    body = {0, 54, function()
        rod("-44,126 -62,100 -58,78", 20, 0xb02a3c); fist(-58, 70, 13, 0xb02a3c, ink)
        shape(sym"0,146 48,136 38,96 28,58 0,52", 0xcf3446, function() both(function() line("0,108 18,104 34,114", 0x6e1a2c, 2.4); line("3,84 16,86", 0x6e1a2c, 2.4) end) end)
        shape(poly"-32,70 32,70 38,40 16,46 2,22 -14,46 -38,40", 0x2c2040); gem(2, 62, 7, 0xff4a8a); glow(2, 118, 24, 0xff4a8a); flat(star(2, 118, 9, 13, 4, 0.4), 0xffd0e4)
        both(function() shape(spike(48, 140, 70, 168, 14), bone); shape("26,138! 44,150 64,138 66,120!", 0x2c2040) end)
    end},
    head = {2, 142, function()
        at(4, 178, 0.5, 0, flame, 0xff3a8a, 0xffc0e0)
        at(4, 0, 1, 0, both, function() shape("14,182! 36,190 38,226! 56,192 46,170 22,164!", 0x2c2040) end)
        at(4, 0, 1, 0, shape, sym"0,190 24,182 28,158 14,138 0,132!", 0xdc4450); glare(6, 166, 0.82, 0xffd24a); maw(6, 148, 0.66)
    end},
    limb = {46, 124, function()
        rod("48,122 62,100 78,94", 20, 0xcf3446)
        at(82, 92, 1, -14, function()
            glow(0, 70, 50, 0xff3a8a, 0.4); rod("0,-18 0,12", 6, ink)
            shape(poly"-9,16 -14,50 -8,56 -13,96 0,124 13,96 8,56 14,50 9,16", 0x3a2c50, function() line("0,20 0,106", 0xff6aa8, 4) end); rod("-18,22 0,13 18,22", 6, gold)
        end)
        fist(82, 92, 12, 0xcf3446)
    end}}

local order = {"back", "far", "near", "body", "head", "limb"}
local pictures = {}

local function zoomed(name, draw)
    local isBoss = not m[name].crown
    if isBoss then edge = 1.8 end
    at(0, 0, isBoss and 1.75 or 1.1, 0, draw)
end

function pictures.layer(layer, name)
    local part = m[name][layer]
    if not part then return end
    zoomed(name, function()
        joint(part[1], part[2])
        part[3]()
    end)
end

function pictures.crown(name)
    zoomed(name, function()
        at(m[name].crown[1], m[name].crown[2], 1, 8, function()
            shape(poly"-19,-4 -25,24 -11,12 0,30 11,12 25,24 19,-4", gold)
            gem(0, 6, 4, 0xe23b3b)
        end)
    end)
end

function pictures.nothing() end

-- The party's little spirit, centred on the origin.
function pictures.wisp()
    at(0, 0, (width > 1 and width or 92) / 100, 0, function()
        shape("0,-42 26,-34 36,-8 30,20! 22,10! 14,30 -8,46! -8,26 -18,16! -28,28! -36,-6 -26,-34", 0x5cc8ff, function()
            glow(3, -14, 44, 0xffffff)
        end)
        for x = -8, 18, 26 do
            flat(oval(x, -10, 5, 7.5), ink); flat(oval(x + 1.5, -7, 2), 0xffffff); flat(oval(x * 1.5 - 3, -21, 5, 3), 0xff7fa0, 0.6)
        end
        flat("0,-20! 11,-20! 5.5,-28", blood)
    end)
end

-- Shows all of a monster, or the upper half of a boss, looking to the left.
function pictures.icon(name)
    local isBoss = not m[name].crown
    local size = width / (isBoss and 150 or 180)
    within(oval(0, 0, width / 2 - 2), function()
        fade(box(-width, -height / 2, width, height / 2), 0x7a5468, 0x2c1c34)
        at(isBoss and 14 * size or 0, -size * (isBoss and (m[name].eyes or 164) - 14 or 76), -size, 0, function()
            for _, layer in ipairs(order) do if m[name][layer] then m[name][layer][3]() end end
        end)
    end)
    rim(oval(0, 0, width / 2 - 2), ink, 3)
end

-- A boss in the light of its lair, filling a card of any shape.
local lairLight = {ogre = 0x8fcf5a, kraken = 0x4fb8e8, dragon = 0xff8a3c, lich = 0x9a7be8, golem = 0x6fe0e0, mummy = 0xf0c860,
                   demon = 0xe8506e, yeti = 0x9fd8ff, treant = 0x7fd070, serpent = 0xc070e8}
function pictures.lair(name)
    local size, frame = height / 230, box(-width / 2, -height / 2, width / 2, height / 2)
    within(frame, function()
        fade(frame, dark(lairLight[name], 0.5), 0x1c1226)
        glow(0, height / 8, height * 0.7, lairLight[name], 0.8)
        at(14 * size, -size * ((m[name].eyes or 164) - 34), -size, 0, function()
            for _, layer in ipairs(order) do if m[name][layer] then m[name][layer][3]() end end
        end)
    end)
    rim(frame, ink, 4)
end

return pictures
