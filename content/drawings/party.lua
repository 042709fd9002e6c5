-- The party's field with its pedestals, and the altars of artifacts.

local p = {}

function p.field()
    fade(box(-345, 90, 345, 165), 0x27405e, 0x6f93a0)
    flat("-345,60! -345,120! -270,138 -170,112 -60,134 60,116 190,142 345,114! 345,60!", 0x3c5f62)
    fade("-345,-165! -345,100! -200,108 0,100 200,110 345,98! 345,-165!", 0x4f7f44, 0x24452c)
    flat(oval(0, -32, 290, 112), 0xd8e8a0, 0.1)
    rim(oval(0, -32, 290, 112), 0xf0e6b0, 2, 0.18)
    for _, tuft in ipairs(path("-310,60 -255,-70 -150,72 -120,-135 150,-138 170,70 300,50 322,-20")) do
        for lean = -7, 7, 7 do flat(spike(tuft[1] + lean / 2, tuft[2], tuft[1] + lean, tuft[2] + 13, 5), 0x7fb35a, 0.55) end
    end
end

function p.pedestal(state)
    local stone = state == "lit" and 0xf6c040 or 0x9a948c
    if state == "lit" then flat(oval(0, -2, 59, 24), 0xffe890, 0.45) end
    shape(oval(0, -5, 49, 15), dark(stone, 0.35))
    shape(oval(0, 2, 49, 15), stone)
    rim(oval(0, 2, 38, 10), dark(stone, 0.25), 1.5)
end

local function hexagon(radius)
    local corners = {}
    for i = 1, 6 do corners[i] = {radius * math.sin(i * math.pi / 3), radius * math.cos(i * math.pi / 3)} end
    return poly(corners)
end

function p.altar(state)
    local isChosen = state == "active"
    shape(hexagon(60), isChosen and 0xf6c040 or 0xa8743c)
    shape(hexagon(51), isChosen and 0x6a3aa8 or 0x2e3560, function() glow(0, 0, 52, isChosen and 0xf0c8ff or 0x8fa8f0, 0.6) end)
end

function p.link(tone) rim(oval(0, 0, 185), tone == "gold" and 0xffc83c or 0xffffff, 12) end

return p
