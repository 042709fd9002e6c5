# A hero is picked from the roster, levelled, refunded, graded up, taught, equipped and dressed, and stones are extracted;
# client and server agree after each.
player mid
dismiss
tap btn_menu_hero
wait hero_10100501
wait 0.6
shot roster.png
tap hero_10100501
wait "Lv.290"
wait 0.6
shot hero_level.png

tap btnLevelup
expect "Lv.291"
tap btn_up_times
tap btnLevelup
expect "Lv.301"
wait lbl_power_change
wait 0.5
shot hero_power.png
expect agreed
wait 1.5

tap attribute_1
wait "Gains a rank"
wait 0.4
shot hero_attribute.png
back
tap btn_lv_clear
wait 0.5
shot hero_refund.png
tap "200"
wait PopupRewardItem
wait 1
back
wait no PopupRewardItem
expect "Lv.1"
expect lbl_zhanli/"113.25K"
expect agreed

tap node_btn_2/"Skills"
wait passive_6
wait 0.5
shot hero_passives.png
tap passive_7
wait 0.5
shot hero_locked_passive.png
back

tap btnGradeup
wait "Next grade"
wait 0.4
shot hero_gradeup.png
tap btn_action
wait PopupHeroUpgrade
wait 0.6
shot hero_graded.png
back
wait no PopupHeroUpgrade
back
expect "Rise to grade 7"
expect agreed

tap passive_6
wait "Skill level 1"
wait 0.4
shot hero_skill.png
tap btn_buildup
wait "Skill level 2"
expect agreed
back

tap btn_decompose
wait PopupHeroExtractList
wait 0.4
shot hero_stones.png
tap PopupHeroExtractList/slot_0
drag 526 466 100 470 0.3
expect no lbQuantity/"120"
drag 200 470 700 470 0.3
tap btn_minus
expect "119"
shot hero_stones_choice.png
tap PopupHeroExtractDetail/btn_extract
wait PopupRewardItem
wait 0.5
back
wait no PopupRewardItem
back
tap btn_extract_all
wait 0.4
shot hero_stones_all.png
tap PopupHeroExtractAll/btn_confirm
wait PopupRewardItem
wait 0.5
back
wait no PopupRewardItem
expect PopupHeroExtractList/lbl_yield/"0"
expect agreed
tap btnClose

tap node_btn_3/"Equipment"
try btn_onekey_putoff
wait 0.5
shot hero_bare.png
expect node_btn_3/dot
tap equipment_2
tap PopupItemList/slot_0
tap btn_puton
wait equipment_2/img_icon
expect agreed
tap btn_onekey_puton
wait equipment_1/img_icon
expect no node_btn_3/dot
wait 2
shot hero_equipment.png
expect agreed
tap equipment_1
wait PopupEquipmentInfo
wait 0.5
back
tap btn_info
wait "Equipment stats"
shot hero_equipment_stats.png
tap close_panel

tap btn_fashion
tap skin_1
wait 0.3
shot hero_skins.png
tap skin_1/btn_wear
expect skin_1/iconEquip
back
wait no bgSkin

tap btn_right
expect no "Aldric"
drag 200 400 500 400 0.3
expect "Aldric"
back
wait hero_10100301
expect agreed

tap hero_10100504
wait "Skills by grade"
wait 0.4
shot hero_unknown.png
tap PopupItemBasicInfo/attribute_1
wait "Gains a rank"
wait 0.4
back
tap PopupItemBasicInfo/passive_1
wait "Moon Cut"
expect no PopupHeroPassiveBuildup
