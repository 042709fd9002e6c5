-- The stats that artifacts and party passives can give.
Bonus = {ad = 201, hp = 202, as = 203, cr = 204, cd = 205, sc = 206, sd = 207, hd = 211, hr = 212, rd = 214,
         gold = 417, ruby = 418, key = 419, kcoin = 420, offline = 421, wood = 422, stone = 423}

-- How much of each stat is worth as much as 1 of attack.
BonusWeight = {ad = 1, hp = 1, as = 0.1, cr = 0.05, cd = 0.6, sc = 0.1, sd = 0.6, hd = 0.02, hr = 0.3, rd = 0.04,
               gold = 1, ruby = 0.05, key = 0.2, kcoin = 0.3, offline = 0.4, wood = 1, stone = 0.3}

local collectTypes = {[417] = 1, [418] = 2, [419] = 3, [420] = 4, [421] = 5, [422] = 6, [423] = 10}

-- Screens show an income bonus from its stat row, but it is paid from tb_stat_collect. This writes both, so that they agree.
function bonusGroup(grouping, collectId, itemId, grade, stats)
    statGroup(grouping, stats)
    for _, stat in ipairs(stats) do
        if collectTypes[stat[1]] then
            row("tb_stat_collect", {Id = collectId, ItemId = itemId, Grade = grade, CollectType = collectTypes[stat[1]],
                                    BasicRate = stat.rate or 0, BuildUpRate = stat.ratePerLevel})
            collectId = collectId + 1
        end
    end
end
