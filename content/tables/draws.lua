-- The burst of light in which a rare hero's card appears.
row("tb_type_effect", {Id = 2101, Anim = "res/local/spine/effect/card_highest/", AnimTargetBone = "", AnimNum = 1, EffectResize = 1})
