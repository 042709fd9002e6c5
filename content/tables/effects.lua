-- The effects that appear where a blow or spell hits. The skeletons of heroes and monsters name these ids in their events.

local effects = {
    -- id, skeleton, bone, animations
    {1001, "slash", "he_point", 2}, {1002, "advantage", "he_point"}, {1003, "blunt", "he_point", 2}, {1004, "pierce", "he_point", 2},
    {1005, "claw", "he_point"}, {1006, "vanish", "he_point"},
    {1011, "hit_fire", "he_point"}, {1012, "hit_water", "he_point"}, {1013, "hit_nature", "he_point"},
    {1021, "fire", "pos_foot"}, {1022, "water", "pos_foot"}, {1023, "nature", "pos_foot"}, {1024, "ice", "pos_foot"},
    {1025, "quake", "pos_foot"},
    {1031, "heal", "pos_foot"}, {1032, "boost", "pos_foot"},
    {4011, "wisp", "he_point"}, {4012, "wisp_fever", "he_point"},
}
for _, effect in ipairs(effects) do
    row("tb_type_effect", {Id = effect[1], Anim = "res/local/spine/effect/hit/" .. effect[2] .. "/", AnimTargetBone = effect[3],
                           AnimNum = effect[4] or 1, EffectResize = 0.7, Sound = "", Etc = ""})
end

for i, name in ipairs{"slash", "blunt", "pierce", "magic", "blast", "heal", "vanish", "drop", "blunt_low", "pierce_low"} do
    row("tb_type_sound", {Id = 5000 + i, TypeVocal = 0, Sound = "sound/battle/" .. name .. ".ogg", Descript = "in a fight: " .. name})
end
