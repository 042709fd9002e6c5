# Ten pieces are crafted; one of them is put on, built up and graded up. Then the bag: a package is used, spare pieces are
# built up and the rest extracted. Client and server agree after each step. A saved player always has the same random numbers.
player mid
dismiss
tap UIBlackSmith
tap cost_30410101
tap btn_count
tap btn_count
wait 0.3
shot bag_craft.png
tap "Craft x10"
tap btn_turn
wait lbl_tap_hint
expect "Woodland Mask"
shot bag_crafted.png
back
expect "Bronzesmith"
expect "70/300"
expect agreed
tap PopupBlackSmith/btn_close

# Among equal pieces, the newest one is last.
tap btn_menu_hero
tap hero_10100501
tap node_btn_3/"Equipment"
tap equipment_3
tap btn_change
wait PopupItemList
wait 0.4
shot bag_choice.png
expect no PopupItemList/slot_7
tap PopupItemList/slot_6
tap btn_puton
wait "Equipped!"
expect no lbl_power_total
wait 0.5
shot bag_put_on.png
expect agreed

tap equipment_3
wait PopupEquipmentInfo/"Woodland Mask"
wait 0.4
shot bag_piece_worn.png
tap btn_buildup
wait "Next level"
wait 0.4
shot bag_buildup.png
tap material
tap PopupItemList/slot_1
wait no PopupItemList
tap btn_action
wait PopupGradeup/"Woodland Mask  Lv.2"
tap btn_action
wait PopupGradeup/"Woodland Mask  Lv.3"
tap btn_action
wait "Next grade"
expect agreed
wait 0.4
shot bag_gradeup.png
tap btn_action
wait PopupItemUpgrade
wait 0.5
shot bag_graded_up.png
back
wait PopupGradeup/"Tidal Mask  Lv.1"
expect agreed
back
wait no PopupGradeup
back
wait 0.5
back

tap btn_side_inventory
wait "67/300"
wait 0.4
shot bag_items.png
tap slot_1
wait "Holds 20 rubies."
wait 0.4
shot bag_package.png
tap "Use"
wait reward_30100003
wait 0.5
shot bag_package_used.png
back
wait no PopupRewardItem
expect agreed
tap tab_5
wait 0.2
shot bag_hero_stones.png
tap btn_extract_stones
tap PopupHeroExtractAll/btn_confirm
wait PopupRewardItem
wait 0.5
back
wait no PopupRewardItem
expect no PopupUserInventory/slot_5/"120"
expect agreed
tap slot_0
wait PopupHeroExtract
shot bag_stones_of_one.png
tap PopupHeroExtract/btn_extract
wait PopupHeroExtractDetail
wait 0.4
back
wait no PopupHeroExtractDetail
back

tap tab_1
tap slot_0
wait PopupEquipmentInfo
wait 0.4
shot bag_piece.png
tap PopupEquipmentInfo/btn_extract
tap PopupBasicNotice/"OK"
wait PopupRewardItem
wait 0.5
back
wait "66/300"
expect agreed

tap tab_4
wait 0.2
shot bag_jewels.png
tap btn_auto_buildup
tap PopupBasicNotice/"OK"
wait PopupAutoBuildupResult
wait 0.4
shot bag_built_up.png
back
expect no "66/300"
expect agreed

tap btn_extraction
tap tab_class_2
tap btn_select_all
wait 0.3
shot bag_extraction.png
tap btn_extract
wait PopupRewardItem
wait 0.5
shot bag_extracted.png
back
expect "46/300"
expect agreed
back
wait PopupUserInventory
