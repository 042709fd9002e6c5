-- The signs of icons, buttons and slots: each is drawn for the emoji that stands for it in a recipe, in a square of about 100 around
-- the origin. What it means in this world counts, not what a phone shows for it.
edge = math.min(4.4, math.max(2.6, 170 / math.min(width, height)))   -- small pictures need a bolder outline

local signs = {}
local function add(family)
    for sign, draw in pairs(family) do signs[sign] = draw end
end
add(require "signs/gear")
add(require "signs/treasure")
add(require "signs/nature")
add(require "signs/marks")
return signs
