# The bag: a package is used, a piece is put on, spare ones are built up and extracted; client and server agree after each.
player mid
dismiss
tap btn_side_inventory
wait "60/300"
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
wait "59/300"
expect agreed

tap tab_4
wait 0.2
shot bag_jewels.png
tap btn_auto_buildup
tap PopupBasicNotice/"OK"
wait no "59/300"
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
wait "38/300"
expect agreed
back
wait PopupUserInventory
tap PopupUserInventory/btn_close

tap btn_menu_hero
tap hero_10100501
tap node_btn_3/"Equipment"
tap equipment_1
wait PopupEquipmentInfo
wait 0.4
shot bag_piece_worn.png
tap btn_change
wait PopupItemList
wait 0.4
shot bag_choice.png
tap PopupItemList/slot_0
tap btn_puton
wait "The piece has been put on."
wait 0.5
shot bag_put_on.png
expect agreed
