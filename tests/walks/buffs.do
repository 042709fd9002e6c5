# Buffs show their icons and times above the portraits, explain themselves, run one after the other and end while the player is away.
player late
dismiss
drag 360 600 360 900 0.2
wait buff_1_3/"30m"
expect buff_2_1
expect buff_10_1
shot buffs.png
tap buff_1_3
wait PopupSystemBuff/buff_1_2
expect no PopupSystemBuff/buff_1_1
wait 0.5
shot buff_levels.png
tap PopupSystemBuff/buff_1_2
wait "Haste II"
wait 0.5
shot buff_tip.png
dismiss

away 1900
dismiss
wait buff_1_2
expect no buff_1_3
expect agreed

# A mode shows its rules there instead.
drag 360 750 360 450 0.2
tap btn_menu_dungeon
tap btn_dungeon_tower
tap btn_enter
try "OK"
wait scene tower
wait buff_23_1
expect buff_22_1
expect no buff_1_2
tap buff_22_1
wait "Double Speed"
shot tower_rules.png
back
tap UIModeExit
try "OK"
wait scene stage
wait 3
dismiss
try btn_menu_close

# The power-save screen also shows them.
tap btn_option
tap slot_settings
tap btn_power_save
wait UIEcoMode/buff_1_2
wait 2
shot power_save.png
