-- Functions for all table scripts, which can also use the tool's own row(table, {Column = value, ...}).

function round(x)
    return math.floor(x + 0.5)
end

-- Rounds a price or reward to two leading digits, at least 1, and at most what a Quantity can hold.
function nice(x)
    x = math.max(1, math.min(x, 2e9))
    local step = 10 ^ math.max(0, math.floor(math.log(x, 10)) - 1)
    return round(round(x / step) * step)
end

-- A large number as text: seven digits, and a power of ten if they aren't enough.
function big(x)
    if x < 1e7 then return tostring(round(x)) end
    local first, rest, power = ("%.6e"):format(x):match("(%d)%.(%d+)e%+(%d+)")
    return ("%s%sE+%d"):format(first, rest, tonumber(power) - 6)
end

-- A function through points {x, y}, all above 0 and ordered by x. Between them, and after the last, it grows like a power of x.
function curve(points)
    return function(x)
        local i = 2
        while i < #points and points[i][1] < x do i = i + 1 end
        local from, to = points[i - 1], points[i]
        return from[2] * (to[2] / from[2]) ^ (math.log(x / from[1]) / math.log(to[1] / from[1]))
    end
end

-- Writes the rows of tb_stat and tb_stat_group for one grouping, which is returned. A stat is
-- {type, value = , valuePerLevel = } for a hero's own, {type, rate = , ratePerLevel = } for a bonus; display is its DispType.
function statGroup(grouping, stats)
    for sort, stat in ipairs(stats) do
        local id = grouping * 100 + sort
        row("tb_stat", {Id = id, StatType = stat[1], BasicValue = stat.value or 0, BuildUpValue = stat.valuePerLevel or 0,
                        BasicRate = stat.rate or 0, BuildUpRate = stat.ratePerLevel or 0})
        row("tb_stat_group", {Id = id, GroupingId = grouping, StatId = id, DispType = stat.display or 1, Sort = sort})
    end
    return grouping
end
