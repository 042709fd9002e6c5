# A grown party fights with the wisp's help; its portraits show skills and buffs, and the settings' switches take effect.
player mid
dismiss
wait TalkBox within 60
wait 1
shot bubble.png
drag 360 600 360 900 0.2
wait portrait_2
tap 500 700
tap 500 700
wait 9
shot portraits.png
tap portrait_2/heroBuffs
wait 0.5
shot lasting_buffs.png
tap portrait_2/heroBuffs
tap portrait_4
wait "Aldric"
tap btn_menu_close

# Manual skills: one waits for a tap, and for a target. Low detail hides the buffs, and the wisp falls silent.
tap btn_option
tap slot_settings
tap btn_auto_skill
tap btn_low_spec
tap btn_tips
dismiss
expect no TalkBox
wait portrait_8
expect no heroBuffs
wait portrait_8/heroSkillSlot/ready within 60
shot skill_ready.png
tap portrait_8
wait 0.8
tap portrait_8
wait 4
tap portrait_8
wait 0.8
tap portrait_8
wait no portrait_8/heroSkillSlot/ready
expect agreed
