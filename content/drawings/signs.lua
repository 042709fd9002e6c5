-- The signs on icons, buttons and slots. Each belongs to the emoji that recipes use for it, and fills a square of about 100 around the
-- origin. It shows what the emoji means in this world, which may not be what a phone shows for it.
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
